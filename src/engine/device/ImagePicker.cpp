/*
 * Journals a pick at once, but does the file work and calls the handler later, from a `MainQueue`
 * task.
 */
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
    const bool saved = choice_ ? EngineUtil::copy(*choice_, saveAs)
                               : EngineUtil::write(saveAs, encodePng(Artist::current().photo(source)));
    // Read when the task runs, so a handler set after the pick still gets the answer.
    if (const auto handler = saved_) handler({saved, EngineUtil::writablePath(saveAs)});
  });
}

}  // namespace pv
