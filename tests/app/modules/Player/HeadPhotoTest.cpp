/*
 * Follows a head photo from picking it through the upload to the server's record and the player
 * cache, with late, lost and failed answers on the way. Most tests point the photo address at a
 * local BackEnd, open the panel as on a phone, pick a picture and confirm it. A photo number of 0
 * stands for the default head, and the confirm button is enabled only while the choice differs
 * from what is worn.
 */
#include "BackEnd.h"
#include "GameTest.h"
#include "Tampering.h"
#include "app/common/CustomPhotoConfig.h"
#include "app/modules/Player/Photo/UploadHeadPanel.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/device/Device.h"
#include "engine/files/EngineUtil.h"
#include "engine/widgets/Widget.h"
#include "rules/Profile.h"

using Cache::playerCache;

namespace {

class HeadPhotoScreens : public GameTest {
 protected:
  void storePhotosAt(BackEnd& backEnd) {
    given.agent.photoURL = backEnd.address() + "photo";
    answer(given.agent.photoURL, {});
  }
  void openOnAPhone() {
    enterGame();
    // The platform is set before the panel is shown, so that the panel is built for a phone.
    pv::Device::answers().platform = pv::Device::Platform::Android;
    UploadHeadPanel::show();
    wait();
  }
  // Hides the press() of GameTest and waits 0.7 seconds after the tap. Where a test has to act or
  // look at once, it uses tap() instead.
  void press(std::string_view path) {
    tap(path);
    wait(0.7);
  }
  bool canConfirm() { return find<pv::Widget>("确认更换")->isEnabled(); }
};

}  // namespace

TEST_F(HeadPhotoScreens, APhotoIsPickedUploadedAndKnownAtTheNextStart) {
  BackEnd backEnd;
  storePhotosAt(backEnd);
  openOnAPhone();
  EXPECT_FALSE(canConfirm());
  shoot("character/photo_default");
  press("拍照");
  shoot("character/photo_picked");
  tap("确认更换");
  waitFor("头像已更换");
  EXPECT_FALSE(canConfirm());
  const int photo = standin::photoOf(role());
  EXPECT_NE(photo, 0);

  // After a new start the cache has to learn the photo number from the server again.
  start();
  enterGame();
  EXPECT_EQ(playerCache().getPhoto(), photo);
  UploadHeadPanel::show();
  wait();
  press("默认头像");
  press("确定");
  // The server stores the 0 at once but answers a second later. The panel is closed in between,
  // and the message must still come while the next panel is open.
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 1; };
  tap("确认更换");
  press("head_photo/close");
  EXPECT_FALSE(has("head_photo")) << "there is nothing to ask";
  EXPECT_EQ(standin::photoOf(role()), 0);

  UploadHeadPanel::show();
  waitFor("已换回默认头像");
  press("head_photo/close");
  EXPECT_FALSE(has("head_photo")) << "nothing was chosen in the new one";
}

TEST_F(HeadPhotoScreens, APhotoPickedDuringAnUploadDoesNotTakeItsPlace) {
  BackEnd backEnd;
  storePhotosAt(backEnd);
  // "photo" is the path that storePhotosAt() appends to the address. The one delayed reply keeps
  // the upload running while a second picture is picked.
  backEnd.misbehave("photo", {.times = 1, .delay = 1});
  openOnAPhone();
  press("拍照");
  // Kept before the second pick, to prove below that the uploaded picture is the one shown.
  const std::string sent = EngineUtil::read(CustomPhotoConfig::getTempPhotoPath());
  tap("确认更换");
  press("相册");
  waitFor("头像已更换");
  const auto shown = CustomPhotoConfig::getPhotoPath(playerCache().getActorId(), CustomPhotoConfig::BIG,
                                                     playerCache().getPhoto());
  EXPECT_TRUE(EngineUtil::read(shown->file()) == sent);
  EXPECT_TRUE(canConfirm());
}

TEST_F(HeadPhotoScreens, WhoWantsTheDefaultHeadBackDuringAnUploadGetsIt) {
  BackEnd backEnd;
  storePhotosAt(backEnd);
  openOnAPhone();
  press("拍照");
  // The two presses take about 1.4 of these 3 seconds, so the default head is chosen while it is
  // still worn and there is nothing to confirm. Once the photo is in place, the same choice is a
  // change and can be confirmed.
  server().transient<standin::Tampering>().delayOf = [](pv::RecordRef) { return 3; };
  tap("确认更换");
  press("默认头像");
  press("确定");
  EXPECT_FALSE(canConfirm()) << "it is still worn";
  waitFor("头像已更换");
  press("确认更换");
  waitFor("已换回默认头像");
}

TEST_F(HeadPhotoScreens, APhotoWhoseAnswerIsLostWithTheLineIsToldAgain) {
  BackEnd backEnd;
  storePhotosAt(backEnd);
  openOnAPhone();
  press("拍照");
  loseAnswerTo([&] {
    tap("确认更换");
    // The line may be cut only after the server has stored the photo, so that just the answer is
    // lost and the client has to learn the number after reconnecting.
    waitUntil([this] { return standin::photoOf(role()) != 0; });
  });
  EXPECT_EQ(playerCache().getPhoto(), standin::photoOf(role()));
  press("head_photo/close");
  EXPECT_FALSE(has("head_photo")) << "nothing is left to save";
}

TEST_F(HeadPhotoScreens, ALostLineLeavesThePickedPhoto) {
  openOnAPhone();
  press("拍照");
  server().drop();
  wait();
  press("快速重连");
  wait(6);
  EXPECT_TRUE(canConfirm());
}

TEST_F(HeadPhotoScreens, AFailedUploadCanBeRepeatedAndClosingAsksFirst) {
  openOnAPhone();
  // An empty answer makes the upload fail. The picture stays picked, so it can be confirmed again,
  // and closing the panel asks before giving it up.
  answer(given.agent.photoURL, [](const pv::Http::Question&) { return pv::Http::Answer{}; });
  press("相册");
  press("确认更换");
  EXPECT_TRUE(canConfirm());
  press("head_photo/close");
  press("确定");
  EXPECT_FALSE(has("head_photo"));
}
