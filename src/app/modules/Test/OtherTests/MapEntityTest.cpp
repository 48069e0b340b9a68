/*
 * Builds a page of map figures shown outside the map: the player's own and a king, a plain sprite,
 * and a rider whose look is changed by buttons. MapEntityTest() fills one gallery through three
 * helpers, and the buttons of addButton() pass a running tap count to handlers that derive the
 * next state from it.
 */
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/modules/Map/PublicMapEntity.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Test/OtherTests/OtherTests.h"
#include "schema/remote/broadcast.h"

using namespace pv;
using enum MapDefines::ModelFaces;
using enum MapDefines::ModelStatus;
using Define::PropActor;

namespace OtherTests {
namespace {

using UITests::Gallery;

/// `change` gets the number of taps.
void addButton(Node& frame, double x, const char* text, std::function<void(int taps)> change) {
  // The count lives on the heap because the handler may be copied; its copies then share one
  // count. It is raised first, so the first tap passes 1.
  const auto onClick = [change, taps = std::make_shared<int>(0)] { change(++*taps); };
  frame.addChild(PVUI::newButton({.x = x, .y = 32, .width = 150, .text = text, .onClick = onClick}));
}

void addPlayer(Gallery& gallery) {
  const auto frame = gallery.ground("newPlayerEntity, newKingEntity", 260);
  frame->addChild(
      UIPublic::newPlayerEntity(Cache::playerCache().getEntityInfo(), {.x = Gallery::column(0, 2), .y = 70}));
  frame->addChild(UIPublic::newKingEntity({.x = Gallery::column(1, 2), .y = 70}));
  frame->addChild(PVUI::newLabel({.x = Gallery::column(1, 2),
                                  .y = 60,
                                  .anchorPoint = PVUI::POINT_CENTER_TOP,
                                  .text = "该实体会在玩家装备\n发生变化时自动更新",
                                  .style = {.size = 18, .color = PVUI::COLOR_BLACK}}));
}

void addSprite(Gallery& gallery) {
  const auto frame = gallery.ground("SPXSprite", 180);
  const auto fox = make<SPXSprite>("Model/Fashion/lotus_track.sprite");
  // Replaces the sprite given to the constructor, so the fox is what the action below applies to.
  fox->setSource("Model/fox.sprite");
  fox->setAction("stay_fl");
  fox->setPosition(Gallery::WIDTH / 2, 75);
  frame->addChild(fox);
  // Odd taps turn to "stay_fr", even ones back to the starting "stay_fl".
  addButton(*frame, Gallery::WIDTH / 2, "播动作",
            [fox](int taps) { fox->setAction(taps % 2 ? "stay_fr" : "stay_fl"); });
}

void addRider(Gallery& gallery) {
  const auto frame = gallery.ground("newPlayerEntity", 380);
  Proto::BroadCast::SEntityInfo record;
  record.modelId = 1001;
  const auto figure = UIPublic::newPlayerEntity(
      record,
      {.x = Gallery::WIDTH / 2, .y = 110, .face = FACE_FR, .status = RUN, .isRiding = true, .scale = 1.5});
  for (const auto part : {PropActor::P_CLOTHES, PropActor::P_WEAPON, PropActor::P_HAIR})
    figure->updateEquipment(part, 2);
  frame->addChild(figure);

  addButton(*frame, Gallery::column(0, 3), "更改方向", [figure](int taps) {
    constexpr MapDefines::ModelFaces faces[] = {FACE_FL, FACE_FR, FACE_BR, FACE_BL};
    // The figure starts with FACE_FR at index 1, so the first tap picks index 2, FACE_BR, and the
    // fourth comes back to FACE_FR.
    figure->updateFace(faces[(taps + 1) % 4]);
  });
  addButton(*frame, Gallery::column(1, 3), "更改动作", [figure](int taps) {
    constexpr MapDefines::ModelStatus actions[] = {STAY, RUN, ATTACK, REST};
    // Same offset as for the faces: RUN is the start, tap 1 gives ATTACK and tap 3 gives STAY.
    figure->updateStatus(actions[(taps + 1) % 4]);
  });
  // The figure starts mounted, so the first tap, being odd, dismounts.
  addButton(*frame, Gallery::column(2, 3), "上下坐骑",
            [figure](int taps) { figure->updateRiding(taps % 2 == 0); });
}

}  // namespace

Node::Ptr MapEntityTest() {
  auto gallery = make<Gallery>();
  gallery->title("创建可以在窗口中显示的人物实体");
  addPlayer(*gallery);
  addSprite(*gallery);
  addRider(*gallery);
  return gallery;
}

}  // namespace OtherTests
