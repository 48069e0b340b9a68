#include "app/common/CustomPhotoConfig.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Player/Photo/UploadHeadPanel.h"
#include "engine/draw/Artist.h"
#include "engine/files/EngineUtil.h"

/// On a desktop the panel takes the file that lies at the temporary path.
static void provideSamplePhoto() {
  const std::string path = CustomPhotoConfig::getTempPhotoPath();
  if (!pv::EngineUtil::exists(path))
    pv::EngineUtil::write(path, pv::encodePng(pv::Artist::current().photo("album")));
}

FEATURE(HeadPhoto) {
  feature.testRow("更换头像", [] {
    provideSamplePhoto();
    UploadHeadPanel::show();
  });
}
