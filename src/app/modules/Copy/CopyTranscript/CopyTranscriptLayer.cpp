/*
 * Fills the screen that follows a first clear from three caches: the awards and the open dungeon
 * from the copy cache, the current hang-up rates from the auto-fight cache, and the highest passed
 * floor from the scene cache. setUp starts the glow, wires the two closing buttons, and then runs
 * showRates and showAwardItem, which do not depend on each other. When the view is destroyed the
 * game guide is told to resume.
 */
#include "app/modules/Copy/CopyTranscript/CopyTranscriptLayer.h"

#include "app/common/StringUtil.h"
#include "app/gamebase/item/ItemDetails.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/AutoFight/AutoFightCache.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/SceneTier/SceneTierCache.h"
#include "config/Hangup.h"
#include "config/Items.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Action.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;

namespace {

constexpr int FIRST_BOSS_FLOOR = 5;
constexpr int EQUIPMENT_BELOW = 10;  // of the item types
constexpr double AWARD_STEP = 110, GLOW_SECONDS = 3;
constexpr std::size_t AWARDS_IN_VIEW = 4, MOST_AWARDS = 100;

Layout newAward(const Protos::CommAwardData& award) {
  const int code = static_cast<int>(award.id);
  const ItemRow* row = srditemReader::getItemConfig(code);
  const Layout cell = Layout::load(ResDefine::COPYTAS_ITEM_LAYOUT_PATH);
  cell.setPicture("itemImg", ResDefine::getItemPath(code));
  // Item types below 10 count as equipment and show their level, such as "LV.30", in place of the
  // amount. An item without a config row shows its amount and the frame of colour 0.
  const bool isEquipment = row && row->itemType < EQUIPMENT_BELOW;
  cell.setText("count_text", isEquipment ? formatText("LV.%d", row->level) : std::to_string(award.count));

  const Node::Ptr button = cell.get("bgBtn");
  const auto frame = make<Sprite>();
  frame->setTexture(ResDefine::getItemFrame(row ? row->color : 0));
  frame->setAnchorPoint({0, 0});
  // The frame takes the button's size and its lower left corner, so it covers the button exactly.
  frame->setContentSize(button->getContentSize());
  button->addChild(frame);
  cell.onTap("bgBtn", [code] { PVUI::showItemPreview(code); });
  return cell;
}

}  // namespace

CopyTranscriptLayer::CopyTranscriptLayer() : Screen(ResDefine::COPYTAS_LAYOUT_PATH) {}

void CopyTranscriptLayer::setUp(const std::any&) {
  // Fades out for 3 seconds and in for 3, so one glow lasts 6 seconds and repeats without end.
  ui.get("copyTasLightBg")
      ->runAction(Act::repeatForever(Act::sequence({Act::fadeOut(GLOW_SECONDS), Act::fadeIn(GLOW_SECONDS)})));
  for (const char* button : {"closeBtn", "continueBtn"}) ui.onTap(button, [this] { closeView(); });
  showRates();
  showAwardItem(Cache::copyCache().getFirstOpenFubenAward());
}

void CopyTranscriptLayer::_onRealViewDestroy() {
  EventDispatcher::dispatchEvent(EventType::GAME_GUIDE_RESUME);
}

void CopyTranscriptLayer::showRates() {
  const auto& info = Cache::autoFightCache().getHangUpInfo();
  // Without hang-up info the rate texts are left as the layout has them.
  if (!info) return;
  // A dungeon with no passed floor counts as floor 0 and so takes the first set of increments,
  // which applies up to and including floor 5.
  const int maxFloor =
      Cache::sceneChooseCache().getMaxPassFloorByFubenId(Cache::copyCache().getOpenFubenId()).value_or(0);
  std::vector<int> increments =
      maxFloor <= FIRST_BOSS_FLOOR ? hangupconfig().firstPassBossFloor : hangupconfig().nextPassBossFloor;
  const std::int64_t rates[] = {info->expValue, info->moneyValue, info->lilianValue};
  // Makes the list as long as the rates, filling absent increments with 0. The list is a copy, so
  // the config keeps its length.
  increments.resize(std::size(rates));

  for (std::size_t i = 0; i < std::size(rates); ++i) {
    const auto part = [i](const char* name) { return name + std::to_string(i + 1); };
    // The cached rate already includes the rise, so the earlier rate is found by subtraction: a
    // rate of 1200 with an increment of 200 shows "1000/m", then 1200 and "(↑200)".
    ui.setText(part("ImgText"), std::to_string(rates[i] - increments[i]) + "/m");
    ui.setVisible(part("Add"), true);
    ui.setText(part("frontText"), rates[i]);
    ui.setText(part("queenText"), formatText("(↑%d)", increments[i]));
    const Node::Ptr rate = ui.get(part("frontText"));
    // Measured after the rate's text is set, since its width decides where the increment begins.
    ui.get(part("queenText"))->setPositionX(rate->getPosition().x + rate->getContentSize().width);
  }
}

void CopyTranscriptLayer::showAwardItem(const std::vector<Protos::CommAwardData>& awards) {
  const std::size_t count = std::min(awards.size(), MOST_AWARDS);
  const double length = AWARD_STEP * static_cast<double>(count);
  const auto strip = ui.get<ScrollView>("ScrollView_1");
  strip->setDirection(ScrollView::Horizontal);
  // Fewer than four awards shrink the strip to their length and centre it on x 300: two awards
  // give a length of 220 and a position of 190. From four on the strip keeps the layout's size and
  // scrolls.
  if (count < AWARDS_IN_VIEW) {
    strip->setContentSize({length, 116});
    strip->setPositionX(300 - length / 2);
  }
  strip->setInnerContainerSize({length, 300});
  for (std::size_t i = 0; i < count; ++i) {
    const Layout cell = newAward(awards[i]);
    // Cells stand 110 apart, at 52, 162, 272 and so on.
    cell.placeAt({52 + AWARD_STEP * static_cast<double>(i), 250});
    strip->addChild(cell.root());
  }
}
