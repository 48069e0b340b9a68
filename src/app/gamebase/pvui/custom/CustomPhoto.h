// A player's portrait: their uploaded photo, else the picture of their career.
#pragma once

#include "app/common/CustomPhotoConfig.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"

namespace PVUI {

class CustomPhoto;

/// The background or the frame of a photo. Unset fields use the default; `.src = ""` shows no picture.
struct PhotoStyle {
  std::optional<std::string> src = {};
  std::optional<pv::Insets> scale9Rect = {};  // a frame with borders is stretched over the photo
  std::optional<pv::Point> posOffset = {};
  std::optional<pv::Point> sizeOffset = {};  // of a stretched frame

  PhotoStyle over(const PhotoStyle& defaults) const;
};

struct CustomPhotoParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};  // default 72; big 350, circular 76
  pv::Point anchorPoint = POINT_CENTER;
  double scale = 1;
  bool isKingNode = false;              // the player's own photo; follows their uploads
  int size = CustomPhotoConfig::SMALL;  // big ones are downloaded only on Wi-Fi
  std::string defaultSrc = {};          // shown without a photo, and while it loads
  std::string previewSrc = {};          // overrides any photo
  std::int64_t actorId = 0;
  int serverId = 0;
  std::string playerName = {};
  std::int64_t photo = 0;  // 0: none. Each upload has a new number
  PhotoStyle backStyle = {}, maskStyle = {};
  Callback<CustomPhoto&> onClick = {};  // square photos only
};

/// Loads its picture when it enters the stage and after each update. A missing photo is downloaded once,
/// however many nodes show it, and cached on disk.
class CustomPhoto : public pv::Node {
 public:
  static std::shared_ptr<CustomPhoto> createSquare(CustomPhotoParams params = {});
  /// Always uses the small photo, and receives no touches.
  static std::shared_ptr<CustomPhoto> createCircular(CustomPhotoParams params = {});

  /// Unset fields are left unchanged, except `level`.
  struct Info {
    std::optional<std::int64_t> actorId = {};
    std::optional<int> serverId = {};
    std::optional<std::string> playerName = {};
    std::optional<std::int64_t> photo = {};
    std::optional<std::string> defaultSrc = {};
    std::optional<PhotoStyle> backStyle = {};  // square photos only
    std::optional<bool> isVIP = {}, isDiscolored = {};
    std::optional<int> level = {};
  };
  void updateInfo(const Info& data);
  void refresh();
  /// An empty path is ignored.
  void setPreviewSrc(const std::string& path);
  void setLevel(std::optional<int> level);
  void setIsVIP(bool flag);
  /// Greys only the picture, not the frame.
  void setDiscolored(bool flag) override { picture_->setDiscolored(flag); }
  const std::shared_ptr<Image>& getPicture() const { return picture_; }

  static bool isInDowloadList(const std::string& path);

  enum class Form { Square, Circular };
  CustomPhoto(CustomPhotoParams params, Form form) : params_(std::move(params)), form_(form) {}
  void build() override;

 protected:
  void entered() override;

 private:
  std::shared_ptr<Image> newCentered(const PhotoStyle& style) const;
  void addPicture();
  void addFrame();
  void followUploads();
  void doDownload(const CustomPhotoConfig::Path& path);

  CustomPhotoParams params_;
  Form form_;
  std::shared_ptr<Image> back_, picture_, vip_, badge_;
  std::shared_ptr<Label> level_;
  std::int64_t ownPhoto_ = 0;  // the player's photo number at the last refresh
};

}  // namespace PVUI
