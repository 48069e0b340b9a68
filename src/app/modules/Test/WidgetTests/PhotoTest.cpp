/*
 * Builds a page of player photos and avatars, with buttons that switch pictures and open a list of
 * invitations. Six sample people feed all of it: samplePlayer turns a table row into the player
 * record that photos, avatars and invitations are made from. A separate frame shows one further
 * player in three photo forms and gives them the same new id at each tap, including one that
 * doesn't exist.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/gamebase/pvui/public/InviteListWind.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using PVUI::CustomPhoto;
using PVUI::SPublicMiniPlayer;

namespace WidgetTests {
namespace {

constexpr int uploaded = 6;  // the photos that the sample back end has of everybody

// The index must lie within the table, from 0 to 5; it is not checked. It also makes the id, so
// person 0 is 9001 and person 5 is 9006.
SPublicMiniPlayer samplePlayer(int index) {
  // The fields are as narrow as the record they fill, so the braces below need no casts; a level
  // above 127 would not fit. A photo of 0 means that the person has uploaded none, which gives the
  // samples their fallback picture.
  static constexpr struct {
    const char* name;
    std::int8_t sex, hair, level, vipLevel;
    int photo;
  } people[] = {{"岑素弦", 2, 1, 40, 3, 1}, {"沈鸥生", 1, 1, 27, 0, 0}, {"莫横舟", 1, 2, 100, 0, 2},
                {"祁小铛", 2, 2, 8, 1, 0},  {"雷三斗", 1, 3, 63, 0, 3}, {"温提灯", 2, 3, 35, 0, 4}};
  const auto& one = people[index];
  return {.entityId = {.typeEx = 20, .id = 9001 + index},
          .name = one.name,
          .sex = one.sex,
          .level = one.level,
          .vipLevel = one.vipLevel,
          .online = 1,
          .avatarId = one.hair,
          .photo = one.photo};
}

template <class Photo>
Photo showing(int index, const Photo& photo, bool withMarks = false) {
  // `Photo` is the pointer type itself, so a square or circular photo comes back as what it was.
  // Unless marks are asked for, the VIP flag and level are taken out of the info before the photo
  // sees it, which leaves the bare picture.
  auto info = PVUI::photoInfoOf(samplePlayer(index));
  if (!withMarks) {
    info.isVIP = false;
    info.level.reset();
  }
  photo->updateInfo(info);
  return photo;
}

// A tap reports the name from the click's own player record, so the handler captures nothing and
// can be the same for everybody.
Node::Ptr newAvatar(int index, bool isOnline = true) {
  auto player = samplePlayer(index);
  // Turns into 1 or 0; samplePlayer itself sets everybody online.
  player.online = isOnline;
  return PVUI::CustomAvatar::create({.miniPlayer = player, .onClick = [](const PVUI::AvatarClick& click) {
                                       MsgManager::showGainGodsRollTipsMsg(click.miniPlayer->name);
                                     }});
}

// Shows one player, 9000, as a large square, a small square and a small circle. The buttons beside
// them send the same photo id to the three at once.
void addUploads(Gallery& gallery) {
  const auto frame = gallery.frame("size = 2: one player in all three forms", 390);
  // The photos begin with the last uploaded id, 6, and carry a career picture as the default
  // source.
  const auto at = [](double x, double y, int size = CustomPhotoConfig::SMALL) {
    return PVUI::CustomPhotoParams{.x = x,
                                   .y = y,
                                   .size = size,
                                   .defaultSrc = ResManager::getCareerHeadIcon(6),
                                   .actorId = 9000,
                                   .serverId = 20,
                                   .photo = uploaded};
  };
  const std::array photos{CustomPhoto::createSquare(at(200, 195, CustomPhotoConfig::BIG)),
                          CustomPhoto::createSquare(at(475, 320)), CustomPhoto::createCircular(at(595, 320))};
  for (const auto& photo : photos) frame->addChild(photo);
  // `next` is called once per tap, before the loop. Calling it for each photo would move the
  // counter three times and give the three different ids.
  const auto addButton = [&](double y, const char* text, std::function<int()> next) {
    frame->addChild(PVUI::newButton({.x = 535, .y = y, .width = 200, .text = text, .onClick = [photos, next] {
                                       const int id = next();
                                       for (const auto& photo : photos) photo->updateInfo({.photo = id});
                                     }}));
  };
  // Counts from 1 to 6 and round again: 0 % 6 + 1 = 1, 5 % 6 + 1 = 6, 6 % 6 + 1 = 1. The counter
  // starts at 0 while the photos start at 6, so the first tap already changes the picture. It is
  // shared so that it lasts from tap to tap.
  addButton(205, "换一张", [id = std::make_shared<int>()] { return *id = *id % uploaded + 1; });
  // An id of 0 stands for no upload, which brings back the school's picture.
  addButton(130, "门派头像", [] { return 0; });
  // One past the last uploaded photo, 7, to show what happens when a picture can't be found.
  addButton(55, "不存在的", [] { return uploaded + 1; });
}

void showInvitations() {
  // Held by shared pointer because the window outlives this function and goes on using the list.
  const auto data = std::make_shared<std::vector<UIPublic::Invitation>>();
  // The list's size before the push picks the person, so the first text goes to person 0 and the
  // sixth to person 5. A seventh text would need a seventh row in the table of people.
  for (const char* desc : {"邀请你同闯旧磨坊", "邀请你加入汀上会", "邀请你围猎白石犀", "邀请你一同打坐",
                           "邀请你夜探回声洞", "邀请你加入白石社"})
    data->push_back({samplePlayer(static_cast<int>(data->size())), desc});
  LayerManager::add2TopLayer(
      UIPublic::newInviteListWind({.data = data,
                                   .onAgree = [] { MsgManager::showGainGodsRollTipsMsg("已同意"); },
                                   .onRefuseAll = [] { MsgManager::showRollTipsMsg("已全部拒绝"); },
                                   .isCheckNoFrd = true,
                                   .isShildNoFrd = true}));
}

}  // namespace

Node::Ptr PhotoTest() {
  auto gallery = make<Gallery>();
  // Two samples have no upload, one square and one circular. The third alone keeps its VIP mark
  // and level.
  gallery->grid("CustomPhoto",
                {{"photo = 0", showing(1, CustomPhoto::createSquare())},
                 {"createSquare", showing(2, CustomPhoto::createSquare())},
                 {"isVIP, level", showing(0, CustomPhoto::createSquare(), true)},
                 {"photo = 0", showing(3, CustomPhoto::createCircular())},
                 {"createCircular", showing(5, CustomPhoto::createCircular())}},
                5, 130);
  // The person captioned vipLevel = 1 also has no upload, and the last avatar is created with no
  // player.
  gallery->grid("CustomAvatar: a tap tells the name",
                {{"photo", newAvatar(2)},
                 {"career", newAvatar(1)},
                 {"vipLevel = 1", newAvatar(3)},
                 {"online = 0", newAvatar(4, false)},
                 {"nobody", PVUI::CustomAvatar::create()}},
                5, 125);
  addUploads(*gallery);
  gallery->frame("newInviteListWind", 70)
      ->addChild(PVUI::newButton(
          {.x = Gallery::WIDTH / 2, .y = 35, .width = 200, .text = "查看邀请", .onClick = showInvitations}));
  return gallery;
}

}  // namespace WidgetTests
