/*
 * Lists the knights who are free to practise and posts the chosen one to the place whose number
 * opened the screen. The list is drawn up once, in setUp(). A choice only stores the id; post()
 * dispatches it with the place and the slot of the stage, then closes the screen.
 */
#include "app/modules/Villa/Components/VillaStageSendView.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Villa/Components/KnightGrid.h"
#include "app/modules/Villa/VillaCache.h"
#include "app/modules/Villa/VillaEvents.h"

using Cache::villaCache;

namespace {

/// A knight of the line-up may practise, too.
bool canPractise(const Knight& knight) {
  const auto& stage = villaCache().getStageKnightData();
  // std::cmp_equal compares the ids by value even if one type is signed and the other unsigned,
  // where == could take a negative number for a large one.
  const bool isPosted =
      std::ranges::any_of(stage, [&](const auto& posted) { return std::cmp_equal(posted.id, knight.id); });
  return knight.inTeam != KnightStatus::known && !isPosted && !villaCache().getIsRuZhuKnight(knight.id) &&
         !villaCache().getIsQuestState(knight.id);
}

}  // namespace

VillaStageSendView::VillaStageSendView() : Screen(ResDefine::VILLA_STAGESENDKNIGHT_LAYOUT) {}

void VillaStageSendView::setUp(const std::any& values) {
  pos_ = valuesOf<int>(values);
  ui.onTap("btn_close", [this] { closeView(); });
  ui.onTap("btn_cancel", [this] { closeView(); });
  ui.onTap("btn_ok", [this] { post(); });
  std::vector<const Knight*> knights;
  for (const Knight& knight : Cache::heroCache().getKnightInfoData())
    if (canPractise(knight)) knights.push_back(&knight);
  ui.setVisible("nobody", knights.empty());
  listKnights(ui, "knights", knights, [this](int id) { selectKnightId_ = id; });
}

void VillaStageSendView::post() {
  // 0 means that no knight has been chosen yet; the screen then stays open for a choice.
  if (selectKnightId_ == 0) return MsgManager::showRollTipsMsg("未选中侠客");
  constexpr int STAGE = number(Define::EVILLAHOUSETYPE::stage);
  EventDispatcher::dispatchEvent(
      EventType::VILLA_DISPATCHKNIGHT,
      {.knightId = selectKnightId_, .slot = villaCache().getSlotByBuildId(STAGE).value_or(0), .pos = pos_});
  closeView();
}
