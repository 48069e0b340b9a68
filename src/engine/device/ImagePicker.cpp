#include "engine/device/ImagePicker.h"

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/MainQueue.h"
#include "engine/draw/Artist.h"
#include "engine/files/EngineUtil.h"

namespace pv {

ImagePicker& ImagePicker::getInstance() { return engineState<ImagePicker>(); }

ImagePicker::ImagePicker() {
  Phases::add(Phases::Purge, [this](double) { saved_ = nullptr; });
}

void ImagePicker::pick(const std::string& source, const std::string& saveAs) {
  Log::journal("sdk", source);
  MainQueue::later([this, source, saveAs] {
    Picked picked{.fullpath = EngineUtil::writablePath(saveAs)};
    if (choice_) {
      picked.capOK = EngineUtil::copy(*choice_, saveAs);
    } else if (!picked.fullpath.empty()) {
      EngineUtil::makeFolder(picked.fullpath.substr(0, picked.fullpath.rfind('/')));
      picked.capOK = writePng(Artist::current().photo(source), picked.fullpath);
    }
    if (const auto handler = saved_) handler(picked);
  });
}

}  // namespace pv
