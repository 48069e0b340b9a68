/*
 * Shows a portrait in layers and chooses its picture in a fixed order: a preview, then the photo
 * file on disk, then the default picture. Updates change `params_` and call `refresh`, which makes
 * that choice and may start a download when the file can't be loaded. Nodes that need the same
 * file share one download through a waiting list keyed by its path, and when it arrives those
 * still alive refresh themselves. `build` has to run before any update, as it creates the picture
 * they change.
 */
#include "app/gamebase/pvui/custom/CustomPhoto.h"

#include <map>

#include "app/common/langReader.h"
#include "app/gamebase/mvc/OnStage.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/custom/PhotoFiles.h"
#include "app/gamedefine/client/ResType.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/core/Runtime.h"
#include "engine/device/Device.h"
#include "engine/nodes/DrawNode.h"

using namespace pv;

namespace PVUI {
namespace {

using PhotoFiles::Outcome;

// An entry also marks its download as under way: it is made when the first node joins and erased
// when the fetch ends. The pointers are weak, so waiting does not keep a removed node alive.
struct State {
  /// The nodes that wait for a download, by the path of its file.
  std::map<std::string, std::vector<std::weak_ptr<CustomPhoto>>> downloadList;
};

// A node that refreshes several times during a download is still listed once.
void addToUpdateList(const std::string& path, const std::shared_ptr<CustomPhoto>& photo) {
  auto& waiting = moduleState<State>().downloadList[path];
  if (std::ranges::none_of(waiting, [&](const auto& other) { return other.lock() == photo; }))
    waiting.push_back(photo);
}

/// Refreshes the nodes that waited for a file. Each looks up its own picture, since the row of a list may
/// show somebody else by now.
void updateAllPhotos(const std::string& path) {
  // A copy, so that the loop does not depend on the list staying unchanged while nodes refresh.
  const auto waiting = moduleState<State>().downloadList[path];
  for (const auto& each : waiting)
    if (const auto photo = each.lock()) photo->refresh();
}

void tellTesters(Outcome failure) {
  if (agentConfig().getRealAgent() != "test") return;
  const int reason = failure == Outcome::NoConnection  ? 102113
                     : failure == Outcome::NoSuchPhoto ? 102115
                                                       : 102114;
  // the photo failed to load
  MsgManager::showRollTipsMsg(langReader::getString(102112, langReader::getString(reason)));
}

// Small photos load over any network, big ones need Wi-Fi or the player's consent in the settings.
// After a refusal nothing waits for Wi-Fi; the next `refresh` asks again.
bool mayFetch(int size) {
  return size != CustomPhotoConfig::BIG || Device::answers().network == Device::Network::WiFi ||
         Cache::settingCache().server.downloadWithoutWifi;
}

bool hasPicture(const PhotoStyle& style) { return style.src && !style.src->empty(); }

// Fills in only what the caller left unset. From here on width and height have values, which the
// building methods rely on when they dereference them.
std::shared_ptr<CustomPhoto> newPhoto(CustomPhotoParams params, CustomPhoto::Form form, double side,
                                      const PhotoStyle& back, const PhotoStyle& mask) {
  params.width = params.width.value_or(side);
  params.height = params.height.value_or(side);
  params.backStyle = params.backStyle.over(back);
  params.maskStyle = params.maskStyle.over(mask);
  return make<CustomPhoto>(std::move(params), form);
}

}  // namespace

// Merges field by field, so a caller who sets only `src` keeps the default borders and offsets. An
// empty `src` counts as set and therefore hides the picture instead of bringing back the default.
PhotoStyle PhotoStyle::over(const PhotoStyle& defaults) const {
  return {src ? src : defaults.src, scale9Rect ? scale9Rect : defaults.scale9Rect,
          posOffset ? posOffset : defaults.posOffset, sizeOffset ? sizeOffset : defaults.sizeOffset};
}

std::shared_ptr<CustomPhoto> CustomPhoto::createSquare(CustomPhotoParams params) {
  if (params.size != CustomPhotoConfig::BIG)
    return newPhoto(std::move(params), Form::Square, 72,
                    {.src = ResManager::getRes(ResType::PUBLIC, "head_role_1")}, {});
  return newPhoto(std::move(params), Form::Square, 350, {},
                  {.src = ResManager::getRes(ResType::LOOK_INFO, "head_desc"),
                   .scale9Rect = Insets{.left = 42, .right = 42, .top = 50, .bottom = 32},
                   .posOffset = Point{-13, -14},
                   .sizeOffset = Point{26, 24}});
}

std::shared_ptr<CustomPhoto> CustomPhoto::createCircular(CustomPhotoParams params) {
  params.size = CustomPhotoConfig::SMALL;
  return newPhoto(std::move(params), Form::Circular, 76,
                  {.src = ResManager::getRes(ResType::MAIN_UI, "head_back_king")},
                  {.src = ResManager::getRes(ResType::MAIN_UI, "head_mask_king"), .posOffset = Point{-5, 0}});
}

void CustomPhoto::build() {
  place(*this, params_);
  setScale(params_.scale);
  setContentSize({*params_.width, *params_.height});
  if (hasPicture(params_.backStyle)) addChild(back_ = newCentered(params_.backStyle));
  addPicture();
  if (hasPicture(params_.maskStyle)) addFrame();
  if (params_.isKingNode) followUploads();
}

std::shared_ptr<Image> CustomPhoto::newCentered(const PhotoStyle& style) const {
  const Point offset = style.posOffset.value_or(Point{});
  return newImage(
      {.x = *params_.width / 2 + offset.x, .y = *params_.height / 2 + offset.y, .style = {.src = style.src}});
}

void CustomPhoto::addPicture() {
  ImageParams picture{.width = params_.width,
                      .height = params_.height,
                      .anchorPoint = POINT_LEFT_BOTTOM,
                      .style = {.src = params_.defaultSrc}};
  if (form_ == Form::Square) {
    if (params_.onClick)
      picture.onClick = [this] {
        const auto kept = shared_from_this();
        params_.onClick(*this);
      };
    addChild(picture_ = newImage(picture));
    picture_->setTouchEnabled(true);
    picture_->setSwallowTouches(static_cast<bool>(params_.onClick));  // else what is around it is tapped
    return;
  }
  // The disc has half the width as its radius, 38 for the default 76, and cuts off the corners of
  // the picture.
  const auto disc = make<DrawNode>();
  disc->drawDot({*params_.width / 2, *params_.height / 2}, *params_.width / 2, COLOR_BLACK);
  const auto clip = newClippingNode({.anchorPoint = POINT_CENTER, .stencil = disc});
  clip->addChild(picture_ = newImage(picture));
  addChild(clip);
}

void CustomPhoto::addFrame() {
  const PhotoStyle& style = params_.maskStyle;
  // A frame without borders keeps its own size, and its offset counts from the centre of the
  // photo. A stretched one is placed from the lower left corner: the big photo's frame starts at
  // (-13, -14) and measures 376 by 374, so it juts out 13 at each side, 14 below and 10 above.
  if (style.scale9Rect.value_or(Insets{}) == Insets{}) return addChild(newCentered(style));
  const Point corner = style.posOffset.value_or(Point{}), more = style.sizeOffset.value_or(Point{});
  addChild(newImage({.x = corner.x,
                     .y = corner.y,
                     .width = *params_.width + more.x,
                     .height = *params_.height + more.y,
                     .anchorPoint = POINT_LEFT_BOTTOM,
                     .style = {.src = style.src, .scale9Rect = style.scale9Rect}}));
}

// `ownPhoto_` remembers the number last seen in the player cache, so that `entered` can tell
// whether an upload was missed. It is renewed after each successful upload, while a failed one
// changes nothing.
void CustomPhoto::followUploads() {
  ownPhoto_ = Cache::playerCache().getEntityInfo().photo;
  const auto hear = [this](const EventType::CustomPhotoUploadRes& upload) {
    if (!upload.isSuccess) return;
    params_.photo = upload.data;
    ownPhoto_ = Cache::playerCache().getEntityInfo().photo;
    refresh();
  };
  OnStage::listen(*this, EventType::CUSTOM_PHOTO_UPLOAD_RES, hear);
}

void CustomPhoto::entered() {
  // An upload may have ended while it was away.
  if (const auto& player = Cache::playerCache().getEntityInfo();
      params_.isKingNode && player.actorId == params_.actorId && player.photo != ownPhoto_)
    params_.photo = ownPhoto_ = player.photo;
  refresh();
}

// All fields are stored before the one `refresh` at the end, because the file path and the
// download address combine several of them. The level is passed on even when unset, which removes
// the badge.
void CustomPhoto::updateInfo(const Info& data) {
  const auto take = [](auto& value, const auto& given) {
    if (given) value = *given;
  };
  take(params_.actorId, data.actorId);
  take(params_.serverId, data.serverId);
  take(params_.playerName, data.playerName);
  take(params_.photo, data.photo);
  take(params_.defaultSrc, data.defaultSrc);
  take(params_.backStyle, data.backStyle);
  if (data.isVIP) setIsVIP(*data.isVIP);
  if (data.isDiscolored) setDiscolored(*data.isDiscolored);
  setLevel(data.level);
  refresh();
}

void CustomPhoto::setPreviewSrc(const std::string& path) {
  if (path.empty()) return;
  TextureManager::reload(path);  // every picked picture has the same name
  params_.previewSrc = path;
  refresh();
}

void CustomPhoto::refresh() {
  // While a preview is set, no photo is looked up or downloaded.
  if (!params_.previewSrc.empty()) return picture_->setSource(params_.previewSrc);
  // Only changes the picture of a background that `build` created. One that was left out then is
  // not added later, and a new offset has no effect.
  if (back_ && form_ == Form::Square && hasPicture(params_.backStyle))
    back_->setSource(*params_.backStyle.src);

  const auto path = CustomPhotoConfig::getPhotoPath(params_.actorId, params_.size, params_.photo);
  if (auto texture = path ? PhotoFiles::load(*path) : nullptr)
    return picture_->setTexture(std::move(texture));
  // Set before any download, so it also remains when there is no photo, or the fetch is refused or
  // fails.
  picture_->setSource(params_.defaultSrc);
  if (!path) return;
  // Makes room before a new photo is fetched. Files that are on display or still arriving are
  // kept.
  if (!isInDowloadList(path->file())) PhotoFiles::dropUnused(path->folder);
  if (mayFetch(params_.size)) doDownload(*path);
}

bool CustomPhoto::isInDowloadList(const std::string& path) {
  return moduleState<State>().downloadList.contains(path);
}

void CustomPhoto::doDownload(const CustomPhotoConfig::Path& path) {
  const auto self = std::static_pointer_cast<CustomPhoto>(shared_from_this());
  // Must be asked before joining the list, since joining creates the entry: asked afterwards, the
  // answer would be yes each time and no download would start.
  const bool isUnderWay = isInDowloadList(path.file());
  addToUpdateList(path.file(), self);
  if (isUnderWay) return;
  const std::string url = CustomPhotoConfig::getDownloadURL(
      {params_.actorId, params_.serverId, params_.playerName, params_.photo, params_.size});
  // Owns the file name, because `path` is only a reference, and holds the node weakly, so a slow
  // download does not prolong its life.
  PhotoFiles::fetch(url, path, [file = path.file(), first = std::weak_ptr(self)](Outcome outcome) {
    if (outcome == Outcome::Arrived) updateAllPhotos(file);
    // Erased only after the refreshes: a node that still can't load the file then finds the
    // download under way and does not start another at once. Erasing it after a failure too lets a
    // later `refresh` try again.
    moduleState<State>().downloadList.erase(file);
    if (outcome != Outcome::Arrived) return tellTesters(outcome);
    if (const auto photo = first.lock(); photo && photo->params_.isKingNode)
      photo->params_.previewSrc.clear();
  });
}

// The badge is made for the first level; later calls only change its text, such as "Lv.7".
void CustomPhoto::setLevel(std::optional<int> level) {
  if (!level) return removeNode(badge_);
  if (!badge_) {
    badge_ = newImage({.anchorPoint = POINT_LEFT_BOTTOM,
                       .style = {.src = ResManager::getRes(ResType::PUBLIC, "head_role_dec1")}});
    badge_->addChild(level_ = newLabel({.x = 4,
                                        .y = badge_->getContentSize().height / 2 - 1,
                                        .anchorPoint = POINT_LEFT_CENTER,
                                        .style = {.size = 18, .color = COLOR_WHITE, .outline = 1}}));
    addChild(badge_, 1);  // over the VIP mark, whichever came first
  }
  level_->setText("Lv." + std::to_string(*level));
}

// Repeating true keeps the existing mark.
void CustomPhoto::setIsVIP(bool flag) {
  if (!flag) return removeNode(vip_);
  if (!vip_)
    addChild(vip_ = newImage({.x = -4,
                              .y = -4,
                              .anchorPoint = POINT_LEFT_BOTTOM,
                              .style = {.src = ResManager::getRes(ResType::PUBLIC, "head_role_vip")}}));
}

}  // namespace PVUI
