/*
 * Lets the player choose a head photo from the gallery, the camera or the default head, preview it
 * in three shapes and send it off. A picked picture passes through onPicked() to choose(), which
 * updates the previews and buttons; confirm() then dispatches the upload request, and
 * onUploadResult() settles the outcome. Three fields carry the state: the saved picture, the
 * current choice and how far that choice has got. Comparing the first two decides whether there is
 * something to confirm or to lose on closing. show() and hide() keep track of one panel through a
 * weak pointer.
 */
#include "app/modules/Player/Photo/UploadHeadPanel.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/custom/CustomPhoto.h"
#include "app/gamebase/pvui/public/Plates.h"
#include "app/managers/AlertManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "engine/core/Runtime.h"
#include "engine/device/Device.h"
#include "engine/device/ImagePicker.h"
#include "engine/files/EngineUtil.h"

namespace UploadHeadPanel {
namespace {

using Cache::playerCache;
using langReader::getString;
using pv::ImagePicker;
using PVUI::CustomPhoto;

constexpr double PREVIEWS_X = 575;  // the middle of the right column

// This path also serves as the mark for the default head: the panel compares a choice with it to
// tell the two cases apart.
std::string systemHead() { return playerCache().getHeadPath(); }

/// The same face for the large preview.
std::string getHeadSrc() {
  // The file name moves into the large folder: "Icon/Head/3.png" becomes "Icon/Head/large/3.png".
  // Without such a texture the normal head is used. The path must contain a slash, or substr()
  // throws.
  const std::string head = systemHead();
  const std::string large = "Icon/Head/large" + head.substr(head.rfind('/'));
  return TextureManager::exists(large) ? large : head;
}

std::string savedPhoto() {
  const auto path = CustomPhotoConfig::getPhotoPath(playerCache().getActorId(), CustomPhotoConfig::BIG,
                                                    playerCache().getPhoto());
  return path ? path->file() : systemHead();
}

// The default head is accepted without a look at the disk; any other path must exist as a file.
bool isAvailable(const std::string& path) { return path == systemHead() || pv::EngineUtil::exists(path); }

// The previews share the player's identity and differ in place, size and the picture that stands
// in by default.
PVUI::CustomPhotoParams ownPhoto(double x, double y, int size, std::string defaultSrc) {
  const PlayerCache& player = playerCache();
  return {.x = x,
          .y = y,
          .isKingNode = true,
          .size = size,
          .defaultSrc = std::move(defaultSrc),
          .actorId = player.getActorId(),
          .serverId = player.getServerId(),
          .playerName = player.getRoleName(),
          .photo = player.getPhoto()};
}

class Panel : public Component {
  enum class Source { gallery, camera };
  // Made is a choice that hasn't been sent, sent one that waits for its result, and none means
  // that neither is the case.
  enum class Choice { none, made, sent };

  void setUp() override {
    setName("head_photo");
    addChild(window_ = PVUI::newWindow({.width = 700,
                                        .height = 520,
                                        .title = getString(102100),  // change the head photo
                                        .titleLayout = PVUI::WinTitleLayout::CENTER,
                                        .blackScreen = true,
                                        .onClose = [this] { askToClose(); }}));
    addPreviews();
    addButtons();
    listen(EventType::CUSTOM_PHOTO_UPLOAD_RES, &Panel::onUploadResult);
  }

  // The picker is shared and outlives the panel, while the handler captures this. It is therefore
  // set on entering and cleared on leaving.
  void entered() override {
    ImagePicker::getInstance().setImageSaved([this](const ImagePicker::Picked& picked) { onPicked(picked); });
  }
  void exited() override { ImagePicker::getInstance().setImageSaved({}); }

  void addPreviews() {
    using CustomPhotoConfig::BIG, CustomPhotoConfig::SMALL;
    window_->addChild(large_ = CustomPhoto::createSquare(ownPhoto(235, 275, BIG, getHeadSrc())));
    window_->addChild(circular_ =
                          CustomPhoto::createCircular(ownPhoto(PREVIEWS_X, 345, SMALL, systemHead())));
    window_->addChild(small_ = CustomPhoto::createSquare(ownPhoto(PREVIEWS_X, 175, SMALL, systemHead())));
    addCaption(102105, 420);  // in the main interface
    addCaption(102106, 250);  // elsewhere
    window_->addChild(UIPublic::newSepLine11({.x = 462, .y = 245, .width = 420}));
  }

  void addCaption(int textId, double y) {
    window_->addChild(PVUI::newLabel({.x = PREVIEWS_X,
                                      .y = y,
                                      .anchorPoint = PVUI::POINT_CENTER,
                                      .text = getString(textId),
                                      .style = {.size = 22, .color = PVUI::getColorType("text_normal1")}}));
  }

  void addButtons() {
    const auto add = [this](double x, int textId, std::function<void()> onClick) {
      const auto button = PVUI::newButton(
          {.x = x, .y = 52, .width = 130, .height = 57, .text = getString(textId), .onClick = onClick});
      window_->addChild(button);
      return button;
    };
    add(95, 102101, [this] { pick(Source::gallery); });
    add(235, 102102, [this] { pick(Source::camera); });
    default_ = add(375, 102103, [this] { askForDefault(); });
    // Photo number 0 means that the default head is already in use, so there is nothing to go back
    // to.
    default_->setEnabled(playerCache().getPhoto() != 0);
    // Starts disabled, since nothing has been chosen yet; choose() enables it.
    window_->addChild(confirm_ = PVUI::newButton({.x = PREVIEWS_X,
                                                  .y = 52,
                                                  .width = 150,
                                                  .height = 57,
                                                  .text = getString(102104),  // confirm
                                                  .enabled = false,
                                                  .isOrangeStyle = true,
                                                  .onClick = [this] { confirm(); }}));
  }

  void pick(Source source) {
    const std::string path = CustomPhotoConfig::getTempPhotoPath();
    // A desktop opens no picker: the file at the temporary path is reported at once, through the
    // same handler that receives the picker's results.
    if (pv::Device::answers().platform == pv::Device::Platform::Desktop) {
      MsgManager::showGainGodsRollTipsMsg(getString(102107, path));  // the picture at %s is taken
      onPicked({.capOK = true, .fullpath = path});
    } else if (source == Source::gallery) {
      ImagePicker::getInstance().openPhoto(path);
    } else {
      ImagePicker::getInstance().openCamera(path);
    }
  }

  void onPicked(const ImagePicker::Picked& picked) {
    // A failed pick or an empty path leaves the present choice alone. The path is copied into the
    // callback, because the reference may no longer be valid half a second later.
    if (picked.capOK && !picked.fullpath.empty())
      scheduleOnce(0.5, [this, path = picked.fullpath] { choose(path); });
  }

  void choose(const std::string& path) {
    // A missing file changes nothing, so the previews and buttons keep matching the earlier
    // choice.
    if (!isAvailable(path)) return;
    choice_ = path;
    state_ = Choice::made;
    // Picking what is already saved leaves nothing to send. With the default head saved, choosing
    // it again keeps the button disabled.
    confirm_->setEnabled(choice_ != saved_);
    default_->setEnabled(choice_ != systemHead());
    // Only the large preview takes the large face; the two small ones show the normal head.
    large_->setPreviewSrc(choice_ == systemHead() ? getHeadSrc() : choice_);
    circular_->setPreviewSrc(choice_);
    small_->setPreviewSrc(choice_);
  }

  // A yes merely selects the default head. It still has to be confirmed like a picture.
  void askForDefault() {
    AlertManager::showDefault({.contentText = getString(102108),  // back to the default head?
                               .onYes = owned([this] { choose(systemHead()); })});
  }

  void confirm() {
    // Disabled until a result arrives or another choice is made, so a second tap can't send the
    // same request again.
    confirm_->setEnabled(false);
    state_ = Choice::sent;
    EventDispatcher::dispatchEvent(EventType::CUSTOM_PHOTO_UPLOAD_REQ,
                                   {.path = choice_ == systemHead() ? "" : choice_});
  }

  void onUploadResult(const EventType::CustomPhotoUploadRes& result) {
    // The result may belong to an upload from a panel closed earlier, so a success refreshes the
    // saved picture whatever this panel is doing.
    if (result.isSuccess) saved_ = savedPhoto();
    // Only a choice that was sent is settled here. A failure turns it back into an unsent one,
    // which can be confirmed again.
    if (state_ == Choice::sent) state_ = result.isSuccess ? Choice::none : Choice::made;
    // A choice made in the meantime is kept and compared with the new saved picture. With none
    // pending, a success makes the choice equal to the saved picture, so closing asks nothing.
    if (state_ == Choice::made)
      confirm_->setEnabled(choice_ != saved_);
    else if (result.isSuccess)
      choice_ = saved_;
  }

  void askToClose() {
    // A sent choice closes without a question, as it is already on its way.
    if (choice_ == saved_ || state_ == Choice::sent) return hide();
    AlertManager::showDefault({.contentText = getString(102121),  // leave without saving?
                               .onYes = owned([] { hide(); })});
  }

  // Must stay declared before the choice, whose initializer reads it: members are initialized in
  // the order of declaration.
  std::string saved_ = savedPhoto();
  std::string choice_ = isAvailable(saved_) ? saved_ : systemHead();
  Choice state_ = Choice::none;  // of this panel; a picture may also be on its way from one that was closed
  std::shared_ptr<PVUI::Window> window_;
  std::shared_ptr<CustomPhoto> large_, circular_, small_;
  std::shared_ptr<PVUI::Button> default_, confirm_;
};

// A weak pointer, so that this record doesn't keep a closed panel alive.
struct State {
  std::weak_ptr<Panel> win;
};

}  // namespace

void show() {
  auto& win = pv::moduleState<State>().win;
  // A second call while the panel is running does nothing. A panel that still exists but no longer
  // runs is replaced.
  if (const auto open = win.lock(); open && open->isRunning()) return;
  const auto panel = pv::make<Panel>();
  win = panel;
  // The line is often lost while the player takes the picture in another app.
  ModuleManager::showWindow(panel, LayerManager::layers().topLayer, /*staysAtEntry=*/true);
}

void hide() {
  // The record is emptied before the removal, so a repeated call finds nothing. The locked pointer
  // keeps the panel alive until removeFromParent() returns, which matters when the panel's own
  // handler calls this.
  if (const auto panel = std::exchange(pv::moduleState<State>().win, {}).lock()) panel->removeFromParent();
}

}  // namespace UploadHeadPanel
