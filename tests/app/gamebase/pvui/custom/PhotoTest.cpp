/*
 * Drives player photos through download, storage on the device and display against a back end run
 * by the test. The fixture points photoURL at that back end before a photo is made; tests then put
 * nodes on the stage, let work finish with app.settle(), and compare the texture shown with the
 * files below root. A stored photo lies at actorId/size/photo.png, and the default head stays
 * visible until a sound file is there. The agent configuration, player cache and setting cache are
 * shared with the code under test, so tests set them before the step that reads them.
 */
#include <unistd.h>

#include <filesystem>

#include "BackEnd.h"
#include "Toolkit.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/gamebase/pvui/public/PlayerHead.h"
#include "app/globalvar/AgentConfig.h"
#include "app/managers/LayerManager.h"
#include "app/managers/update/ResRun.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Setting/SettingCache.h"
#include "engine/device/Device.h"
#include "engine/files/Digest.h"
#include "engine/files/EngineUtil.h"

using namespace pv;
using PVUI::CustomPhoto;
using Names = std::vector<std::string>;

namespace {

const std::string head = "Icon/Head/career_1.png";

// Fills all four channels with the same shade, alpha included. Another shade gives a picture of
// the same size with other bytes, and so another digest.
std::string plainPng(int side, std::uint8_t shade = 255) {
  Pixels pixels(side, side);
  std::ranges::fill(pixels.rgba, shade);
  return encodePng(pixels);
}

class Photos : public Toolkit {
 protected:
  Photos() {
    // Must come before Scene::running() is read, so that scene is the one in use after the layers
    // are set up.
    LayerManager::init();
    scene = Scene::running();
    agentConfig().photoURL = backEnd.address() + "photo";
  }

  std::shared_ptr<CustomPhoto> photoOf(std::int64_t actorId, std::int64_t photo, int size = 1) {
    return put(CustomPhoto::createSquare(
        {.x = 375, .y = 600, .size = size, .defaultSrc = head, .actorId = actorId, .photo = photo}));
  }
  // Cuts root off so that expectations can say "7/1/1.png". A path outside root, such as the
  // default head, comes back unchanged.
  std::string bare(const std::string& path) {
    return path.starts_with(root) ? path.substr(root.size()) : path;
  }
  std::string shown(const std::shared_ptr<CustomPhoto>& photo) {
    return bare(photo->getPicture()->texture()->path());
  }
  Names files() {
    Names names;
    for (const auto& file : EngineUtil::filesBelow(root)) names.push_back(bare(file));
    return names;
  }
  /// Lets frames pass while a slow download runs.
  void waitFor(const std::string& file) {
    // Sleeps in real time, because the transfer does not depend on frames, and steps by zero so
    // that the game clock does not move on. It gives up after 20000 sleeps of a millisecond, at
    // least 20 seconds.
    for (int i = 0; i < 20000 && !EngineUtil::exists(root + file); ++i) {
      usleep(1000);
      app.step(0);
    }
    ASSERT_TRUE(EngineUtil::exists(root + file));
  }

  BackEnd backEnd;
  // Built after the Toolkit base, and complete before the constructor body runs.
  const std::string root = EngineUtil::updateFolder() + "CustomPhoto/";
};

}  // namespace

// Several nodes with the same actor, size and photo must share one request and one texture, and a
// node made later must need no request at all.
TEST_F(Photos, LoadOnceHoweverManyShowThemAndThenComeFromTheDevice) {
  const auto first = CustomPhoto::createSquare(
      {.defaultSrc = head, .actorId = 7, .serverId = 20, .playerName = "沈 &photo=2#", .photo = 1});
  app.settle();
  EXPECT_TRUE(backEnd.questions().empty()) << "nothing before the stage";

  // The extra refresh() comes while the photo is still being fetched and must not lead to a second
  // question; the count of one below includes it.
  put(first)->refresh();
  const auto round = put(CustomPhoto::createCircular({.size = 2, .actorId = 7, .photo = 1}));
  // Keeps just a weak pointer, so that the node can die while its photo is under way. A pending
  // download must not keep it alive.
  const std::weak_ptr gone = photoOf(7, 1);
  gone.lock()->removeFromParent();
  app.step();
  EXPECT_TRUE(gone.expired());
  EXPECT_EQ(shown(first), head);
  app.settle();
  EXPECT_EQ(shown(first), "7/1/1.png");
  EXPECT_EQ(round->getPicture()->texture(), first->getPicture()->texture());
  EXPECT_EQ(first->getPicture()->getContentSize(), (Size{72, 72}));
  EXPECT_EQ(files(), Names{"7/1/1.png"});

  first->removeFromParent();
  // Read without a settle() in between: the stored file is shown as soon as the node is on the
  // stage.
  EXPECT_EQ(shown(photoOf(7, 1)), "7/1/1.png");
  app.settle();
  ASSERT_EQ(backEnd.questions().size(), 1u);
  auto fields = backEnd.questions().front().fields;
  // erase() returns 1 if the field was sent. Taking it out lets the remaining fields be compared
  // as a whole, including a name whose space, '&', '=' and '#' must survive the encoding.
  EXPECT_EQ(fields.erase("sign"), 1u);
  EXPECT_EQ(fields, (decltype(fields){{"actorId", "7"},
                                      {"serverId", "20"},
                                      {"playerName", "沈 &photo=2#"},
                                      {"photo", "1"},
                                      {"size", "1"}}));
}

TEST_F(Photos, AppearOnlyWhenWholeAndTellTestersWhyNot) {
  const std::string good = plainPng(8);
  // The ETag carries the MD5 of digestOf rather than of the body, so passing two different strings
  // imitates a picture that was damaged on its way.
  const auto file = [](const std::string& bytes, const std::string& digestOf) {
    return Http::Answer{.body = bytes, .headers = {"ETag: \"" + PVMD5(digestOf) + "\""}};
  };
  // Both are sent with a matching digest, so the digest cannot be what rejects them: half lacks
  // its end, and wide has 1025 pixels a side.
  const std::string half = good.substr(0, good.size() / 2), wide = plainPng(1025);
  // A sound picture followed by 3 MiB of spaces. It is refused for its weight and reported like a
  // network failure, not as a damaged picture.
  const std::string heavy = good + std::string(3 << 20, ' ');
  const std::pair<Http::Answer, const char*> cases[] = {
      {{.status = 0}, "网络异常"},
      {{.status = 500}, "网络异常"},
      {file(heavy, heavy), "网络异常"},
      {file(plainPng(8, 1), good), "图片已损坏"},
      {file(half, half), "图片已损坏"},
      {file(wide, wide), "图片已损坏"},
      {{.body = R"({"code":3})", .headers = {"Content-Type: application/json"}}, "图片已损坏"}};
  const auto photo = photoOf(7, 99);
  const auto expectFailure = [&](const std::string& reason) {
    app.settle();
    app.run(0.3);
    EXPECT_TRUE(app.has("头像加载失败：" + reason)) << reason;
    EXPECT_EQ(shown(photo), head);
    EXPECT_EQ(files(), Names{});
    // A failed photo must leave the download list, or the refresh() of the next case would find it
    // still under way.
    EXPECT_FALSE(CustomPhoto::isInDowloadList(root + "7/1/99.png"));
    // Neighbouring cases expect the same text, so a message left on the screen would satisfy the
    // next one by mistake. Five seconds let it go.
    app.run(5);
  };
  expectFailure("服务器上没有这张图片");
  for (const auto& [answer, reason] : cases) {
    app.answer(backEnd.address(), [&](const auto&) { return answer; });
    photo->refresh();
    expectFailure(reason);
  }

  // The last answer of the loop is still in force, so this download fails as well, but with this
  // agent the player is not told.
  agentConfig().realAgent = "store";
  photo->refresh();
  app.settle();
  app.run(0.3);
  EXPECT_FALSE(app.has("头像加载失败：图片已损坏"));

  app.answer(backEnd.address(), [&](const auto&) { return file(good, good); });
  photo->refresh();
  app.settle();
  EXPECT_EQ(shown(photo), "7/1/99.png");
}

TEST_F(Photos, ABrokenLineLeavesNoPictureAndABrokenFileIsFetchedAgain) {
  // Just the first request is cut, after 1000 bytes; the refresh() further down gets the whole
  // picture.
  backEnd.misbehave("photo", {.times = 1, .cutAfter = 1000});
  const auto photo = photoOf(7, 1);
  app.settle();
  EXPECT_EQ(shown(photo), head);
  EXPECT_FALSE(EngineUtil::exists(root + "7/1/1.png"));

  // Puts an empty file in the final place and loads it, so that both the device and the texture
  // manager hold a broken entry under this path. The refresh has to replace both, not just the
  // file.
  EngineUtil::write(root + "7/1/1.png", "");
  ASSERT_TRUE(TextureManager::load(root + "7/1/1.png")->missing());
  photo->refresh();
  app.settle();
  EXPECT_EQ(shown(photo), "7/1/1.png");
  EXPECT_NE(photo->getPicture()->texture()->region(true), nullptr);
  EXPECT_FALSE(photo->getPicture()->texture()->missing());
  EXPECT_EQ(files(), Names{"7/1/1.png"});
}

TEST_F(Photos, AFileThatIsCutOffAfterItsHeaderIsFetchedAgain) {
  using namespace std::string_literals;
  const std::string png = plainPng(8);
  // The s suffix keeps the zero bytes inside the literal; read as a plain C string it would end at
  // the first of them.
  const std::string jpegStart =
      "\xff\xd8\xff\xc0\0\x0b\x08\0\x08\0\x08\x01\x01\x11\0\xff\xda\0\x08\x01\x01\0\0\x3f\0"s;
  int actorId = 7;
  for (const std::string& cut : {png.substr(0, png.size() - 20), jpegStart}) {
    // Each sample gets an actor of its own, 8 and then 9, so that the second cannot profit from
    // the file or texture of the first.
    const std::string name = std::to_string(++actorId) + "/1/1.png";
    // Makes sure that the header alone still yields a size. A check that reads no more than the
    // size would accept these files.
    ASSERT_EQ(pictureSize(cut), (Size{8, 8}));
    EngineUtil::write(root + name, cut);
    const auto photo = photoOf(actorId, 1);
    EXPECT_EQ(shown(photo), head);
    app.settle();
    EXPECT_EQ(shown(photo), name);
    EXPECT_FALSE(decodePicture(EngineUtil::read(root + name)).empty());
  }
}

TEST_F(Photos, ANewOneDropsOlderOnesButNoneThatIsShownOrUnderWay) {
  for (const char* name : {"7/1/4.png", "7/1/5.png", "7/2/4.png", "8/1/4.png"})
    EngineUtil::write(root + name, plainPng(8));
  const auto older = photoOf(7, 5);
  backEnd.offer("photo", [](const auto&) {
    // The spaces after the picture make the transfer long enough for a second download to run
    // beside the slowed one.
    return BackEnd::File{"image/png", plainPng(8) + std::string(100'000, ' ')};
  });
  backEnd.misbehave("photo", {.times = 1, .speed = 60'000});
  const auto slow = photoOf(7, 1);
  // Going on before the temporary file exists would not prove that the first download had begun
  // when the second one cleans up.
  waitFor("7/1/1.png.unchecked.tmp");
  EXPECT_EQ(shown(slow), head);

  const auto newer = photoOf(7, 2);
  app.settle();
  EXPECT_EQ(shown(slow), "7/1/1.png");
  EXPECT_EQ(shown(newer), "7/1/2.png");
  // Of the files written at the start just 7/1/4.png is gone: 7/1/5.png is on show, 7/2/4.png has
  // another size and 8/1/4.png another actor. The slow 7/1/1.png survives although photo 2 is
  // newer.
  EXPECT_EQ(files(), (Names{"7/1/1.png", "7/1/2.png", "7/1/5.png", "7/2/4.png", "8/1/4.png"}));
  EXPECT_EQ(backEnd.questions().size(), 2u);
}

TEST_F(Photos, NeverLeaveTheirFolderAndOutlastTheUpdate) {
  const std::string outside = EngineUtil::writableFolder() + "mine/";
  EngineUtil::write(outside + "1/letter.txt", "keep");
  EngineUtil::write(root + "0/1/3.png", plainPng(8));
  // With this link a photo of actor 9 would land in the outside folder, where 1/letter.txt lies in
  // the way of a clean-up.
  std::filesystem::create_directory_symlink(outside, root + "9");
  // Zero and negative ids name no photo, and the last pair leads through the link. All five must
  // show the default head without asking the back end.
  for (const auto& [actorId, photo] : {std::pair{0, 1}, {-1, 1}, {7, 0}, {7, -1}, {9, 1}}) {
    const auto node = photoOf(actorId, photo);
    app.settle();
    EXPECT_EQ(shown(node), head);
  }
  EXPECT_TRUE(backEnd.questions().empty());
  EXPECT_EQ(EngineUtil::filesBelow(outside), Names{outside + "1/letter.txt"});

  photoOf(7, 1);
  app.settle();
  EngineUtil::write(EngineUtil::updateFolder() + "stale.png", "?");
  // The resource list is empty, so stale.png counts as unused and goes, while the photos in the
  // same update folder have to stay.
  removeResources(isUnused(std::make_shared<ResList>()), {});
  app.settle();
  EXPECT_FALSE(EngineUtil::exists("stale.png"));
  EXPECT_EQ(files(), (Names{"0/1/3.png", "7/1/1.png"}));
}

TEST_F(Photos, OneWhosePlayerChangesMeanwhileShowsTheNewOne) {
  // The delay holds the answers back until both nodes have been given another player.
  backEnd.misbehave("photo", {.delay = 0.05});
  const auto row = photoOf(7, 1), plain = photoOf(7, 1);
  row->updateInfo({.actorId = 8, .photo = 2});
  // Photo 0 means that there is none, so this node falls back to its new default, and the late
  // picture of actor 7 must not replace it.
  plain->updateInfo({.actorId = 9, .photo = 0, .defaultSrc = "Icon/Head/career_3.png"});
  app.settle();
  EXPECT_EQ(shown(row), "8/1/2.png");
  EXPECT_EQ(shown(plain), "Icon/Head/career_3.png");
}

TEST_F(Photos, BigOnesWaitForWifiOrThePlayersLeave) {
  Device::answers().network = Device::Network::Mobile;
  const auto big = photoOf(7, 1, 2), small = photoOf(7, 1);
  // Asked before settle(), while a download would still be listed: on a mobile network size 2 is
  // not even begun, whereas size 1 is fetched.
  EXPECT_FALSE(CustomPhoto::isInDowloadList(root + "7/2/1.png"));
  app.settle();
  EXPECT_EQ(files(), Names{"7/1/1.png"});

  Cache::settingCache().server.downloadWithoutWifi = true;
  big->refresh();
  app.settle();
  EXPECT_EQ(shown(big), "7/2/1.png");
  // The photo stands at 375, 600. Its last child begins at 187 and is 376 wide, so its middle is
  // at 375; upwards it runs from 411 to 785, with its middle at 598.
  EXPECT_EQ(big->getChildren().back()->screenRect(), (Rect{375 - 175 - 13, 600 - 175 - 14, 376, 374}));
}

TEST_F(Photos, ThePlayersOwnFollowsUploadsAlsoThoseThatItWasAwayFor) {
  auto& player = Cache::playerCache().getEntityInfo();
  player.actorId = 7;
  player.modelId = 1004;
  player.hair = 2;
  // Updates the player's photo before the event goes out, as listeners may read it there. A failed
  // upload leaves it as it was.
  const auto upload = [&](bool isSuccess, std::int64_t data) {
    if (isSuccess) player.photo = data;
    EventDispatcher::dispatchEvent(EventType::CUSTOM_PHOTO_UPLOAD_RES, {isSuccess, data});
    app.settle();
  };
  // other has the same actor but is not the player's own head, so uploads must not change it.
  const auto king = put(UIPublic::newKingHead()), other = photoOf(7, 0);
  upload(false, 2);
  EXPECT_EQ(shown(king), "Icon/Head/1004_2.png");
  upload(true, 1);
  EXPECT_EQ(shown(king), "7/1/1.png");
  EXPECT_EQ(shown(other), head);

  king->removeFromParent();
  EXPECT_FALSE(EventDispatcher::hasEventListener(EventType::CUSTOM_PHOTO_UPLOAD_RES));
  // Nobody listens at this moment. The head learns of photo 2 when it returns to the stage, from
  // the player cache rather than from the event.
  upload(true, 2);
  put(king);
  app.settle();
  EXPECT_EQ(shown(king), "7/1/2.png");
  EXPECT_EQ(files(), Names{"7/1/2.png"});
}

TEST_F(Photos, APreviewWinsUntilADownloadThatWasBegunBeforeItEnds) {
  const std::string picked = CustomPhotoConfig::getTempPhotoPath();
  // The download begins here, before a preview is set, and has no chance to end until settle()
  // below.
  const auto king = put(CustomPhoto::createSquare({.isKingNode = true, .actorId = 7, .photo = 1}));
  // Both rounds write to the same path, so the second shows whether the picture is read again: a
  // texture kept from the first would still be 8 wide.
  for (const int side : {8, 16}) {
    EngineUtil::write(picked, plainPng(side));
    king->setPreviewSrc(picked);
    EXPECT_EQ(king->getPicture()->texture()->size().width, side);
  }
  king->setPreviewSrc("");
  EventDispatcher::dispatchEvent(EventType::CUSTOM_PHOTO_UPLOAD_RES, {true, 1});
  app.settle();
  EXPECT_EQ(shown(king), "picked.png");
  // No settle() follows, because the download has ended behind the preview and its file is already
  // on the device.
  king->refresh();
  EXPECT_EQ(shown(king), "7/1/1.png");
}

TEST_F(Photos, MarksComeAndGoAndATapMayRemoveThePhoto) {
  const std::weak_ptr weak = put(CustomPhoto::createSquare(
      {.x = 100, .y = 100, .onClick = [](CustomPhoto& self) { self.removeFromParent(); }}));
  // No strong pointer is kept, so the tap can destroy the photo from within its own callback. The
  // reference is valid until then.
  CustomPhoto& photo = *weak.lock();
  photo.updateInfo({.isVIP = true, .level = 8});
  photo.updateInfo({.level = 9});
  EXPECT_TRUE(app.has("Lv.9"));
  EXPECT_EQ(photo.getChildrenCount(), 4u);
  photo.updateInfo({.isVIP = false});
  EXPECT_EQ(photo.getChildrenCount(), 2u);
  app.tap(Point{100, 100});
  EXPECT_TRUE(weak.expired());

  const auto bare = CustomPhoto::createCircular({.backStyle = {.src = ""}, .maskStyle = {.src = ""}});
  EXPECT_EQ(bare->getChildrenCount(), 1u);
}

TEST_F(Photos, ATapOnAPhotoWithoutAFunctionIsOneOnTheRow) {
  int taps = 0;
  const auto row = put(PVUI::newButton(
      {.x = 300, .y = 300, .width = 300, .height = 100, .text = "row", .onClick = [&taps] { ++taps; }}));
  row->addChild(CustomPhoto::createSquare({.x = 50, .y = 50}));
  app.settle();
  // The button is 300 wide around x 300, so its left edge is at 150 and the photo, 50 further in,
  // lies under this tap at 200.
  app.tap(Point{300 - 100, 300});
  EXPECT_EQ(taps, 1);
}

TEST_F(Photos, AnAvatarReportsThePlayerThatItHasAtTheTap) {
  Names tapped;
  const auto avatar = put(
      PVUI::CustomAvatar::create({.x = 100, .y = 100, .onClick = [&](const PVUI::AvatarClick& click) {
                                    tapped.push_back(click.miniPlayer ? click.miniPlayer->name : "nobody");
                                  }}));
  EXPECT_EQ(avatar->getContentSize(), (Size{100, 80}));
  app.tap(Point{100, 100});

  avatar->setPlayerData(
      {{.entityId = {.typeEx = 21, .id = 7}, .name = "甲", .career = 1, .level = 40, .photo = 1}});
  // With true as second argument the picture, the level and the grey of the first player stay on
  // show, while a tap already reports the second one. showCareerIcon() below then draws from the
  // second player's data.
  avatar->setPlayerData({{.name = "乙", .sex = 2, .career = 1, .level = 2, .online = 1, .avatarId = 3}},
                        true);
  app.settle();
  app.tap(Point{100, 100});
  EXPECT_EQ(tapped, (Names{"nobody", "乙"}));
  EXPECT_EQ(backEnd.questions().at(0).field("serverId"), "21");
  EXPECT_EQ(shown(avatar->getPhoto()), "7/1/1.png");
  EXPECT_TRUE(app.has("Lv.40") && avatar->getPhoto()->getPicture()->isDiscolored());

  avatar->showCareerIcon();
  EXPECT_EQ(shown(avatar->getPhoto()), "Icon/Head/1004_3.png");
  EXPECT_FALSE(avatar->getPhoto()->getPicture()->isDiscolored());
}
