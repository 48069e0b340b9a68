/*
 * Lets the player pick gifts from the bag for one knight and shows in advance where its
 * friendliness would end up. Each unit added or taken back changes two states together: giftList_,
 * which the request will carry, and preview_, the level and progress drawn in the bar. preview_
 * starts from the cached friendship and goes back to it whenever the choice is emptied. Giving
 * leaves as an event, and updateView then rebuilds the cells and the bar, with a chain of effects
 * if a level was gained.
 */
#include "app/modules/Hero/Components/HeroGiveGiftView.h"

#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Hero/KnightWidgets.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "engine/widgets/ScrollView.h"

using EventDispatcher::dispatchEvent;

namespace {

constexpr std::size_t COLUMNS = 4, MIN_ROWS = 2;
constexpr double GRID_WIDTH = 485, ROW_HEIGHT = 111;
constexpr RowOptions BONUS_ROWS{.layout = ResDefine::HEROGIFTITEMLAYER_LAYOUT_PATH, .height = 50, .left = -1};

const KnightConfig::FriendLevel* friendLevel(int level) {
  return knighterrantconfig::get().friendLevel(level);
}

/// Whether it is the first kind of that degree of preference, counted from 1.
bool leadsDegree(const KnightRow* knight, std::size_t degree, int giftType) {
  if (!knight || knight->DegreeOfPreference.size() < degree) return false;
  const std::vector<int>& gifts = knight->DegreeOfPreference[degree - 1].gifts;
  return !gifts.empty() && gifts.front() == giftType;
}

Friendship friendshipWith(int knightId) {
  const Knight* knight = Cache::heroCache().getKnight(knightId);
  return knighterrantconfig::friendshipOf(knight ? knight->friendly : 0);
}

}  // namespace

HeroGiveGiftView::HeroGiveGiftView() : Screen(ResDefine::HEROGIFTLAYER_LAYOUT_PATH_HEROGIFTLAYER) {}

void HeroGiveGiftView::setUp(const std::any& values) {
  heroId_ = valuesOf<int>(values);
  ui.onTap("close_btn", [this] { close(); });
  ui.onTap("cancle_btn", [this] { close(); });
  ui.onTap("presenter_btn", [this] { give(); });
  updateView({});
}

void HeroGiveGiftView::updateView(const std::any& values) {
  // The bag comes first: it empties giftList_, and updataUpFriendly then resets preview_ to match.
  updataBagGiftView();
  updataUpFriendly();
  if (valuesOf<Update>(values).hasLevelRisen) playAnimation(GiftEffect::sparks);
}

void HeroGiveGiftView::updataBagGiftView() {
  giftList_.clear();
  cells_.clear();
  const auto gifts = Cache::packCache().rolePackCache.getBagGiftData();
  // Rounds the row count up: 9 gifts give (9 + 3) / 4 = 3 rows and a height of 333. With fewer
  // than 5, MIN_ROWS still keeps it at 222.
  const double height =
      ROW_HEIGHT * static_cast<double>(std::max(MIN_ROWS, (gifts.size() + COLUMNS - 1) / COLUMNS));
  const auto grid = ui.get<pv::ScrollView>("ScrollView_goods");
  grid->removeAllChildren();
  grid->setInnerContainerSize({GRID_WIDTH, height});
  for (const BagRecord& gift : gifts) {
    // addCell appends to cells_, so its size is the index of the gift at hand. The last of 6 gifts
    // has index 5, so column 1 and row 1, and its centre is at (179, 51).
    const std::size_t column = cells_.size() % COLUMNS, row = cells_.size() / COLUMNS;
    addCell(gift,
            {55 + 124 * static_cast<double>(column), height - 60 - ROW_HEIGHT * static_cast<double>(row)});
  }
  ui.setVisible("nothing", gifts.empty());
  ui.get("presenter_btn")->setDiscolored(gifts.empty());
}

void HeroGiveGiftView::addCell(const BagRecord& gift, pv::Point centre) {
  const KnightRow* knight = knighterrantconfig::find(heroId_);
  // The callbacks keep this index and not a reference, since cells_ may move its elements as it
  // grows. It stays right because the cells and their widgets are cleared together.
  const std::size_t index = cells_.size();
  const int type = gift.row->giftType;
  const Layout cell = Layout::load(ResDefine::HEROGIFTCHECK_LAYOUT_PATH_HEROGIFTCHECK);
  cell.root()->setName("gift_" + std::to_string(gift.wItemId));
  cell.root()->setAnchorPoint({0.5, 0.5});
  cell.root()->setPosition(centre);
  cell.setPicture("item_node", ResDefine::getItemPath(gift.row->icon));
  cell.setVisible("Image_3", leadsDegree(knight, 1, type) || leadsDegree(knight, 2, type));
  cell.setVisible("cryImg", leadsDegree(knight, 5, type));
  cell.setText("right_text", gift.count);
  cell.onHold("giftButton", [this, index] { addUnit(index); });
  cell.onTap("close_btn", [this, index] { cancelCheck(index); });
  ui.get("ScrollView_goods")->addChild(cell.root());
  cells_.push_back({.ui = cell,
                    .guid = gift.guid,
                    .owned = gift.count,
                    .value = knight ? knight->giftValue(*gift.row) : 0});
  showChoice(cells_.back());
}

void HeroGiveGiftView::updataUpFriendly() {
  // Starts again from the cached value, so the choice must be empty when this runs. The bonus rows
  // below show the level reached and the next one; choosing gifts does not change them.
  preview_ = friendshipWith(heroId_);
  ui.setText("hero_max_text", "/ " + std::to_string(knighterrantconfig::get().friendlys.size()));
  showPreview();

  const auto *level = friendLevel(preview_.level), *next = friendLevel(preview_.level + 1);
  std::size_t index = 0;
  ui.setRows("ScrollView_propery", level ? level->ratios : std::vector<KnightConfig::Ratio>{}, BONUS_ROWS,
             [&](const Layout& row, const KnightConfig::Ratio& bonus) {
               row.setVisible("heroGiftItem_bg", index % 2 == 0);
               row.setText("heroGiftItem_textName", Define::PLAYER_PROPERTY_NAME(bonus.ptype));
               row.setText("heroGiftItem_textNum", bonus.addRatio);
               // The bonuses of both levels are matched by position. The next level may have
               // fewer, and the highest has no next.
               if (next && index < next->ratios.size())
                 row.setText("heroGiftItem_nextNum", next->ratios[index].addRatio);
               ++index;
             });
}

void HeroGiveGiftView::showPreview() {
  const auto *level = friendLevel(preview_.level), *next = friendLevel(preview_.level + 1);
  ui.setText("hero_min_text", preview_.level);
  ui.setText("amity_text", level ? level->name : "");
  ui.setVisible("progress", next != nullptr);
  ui.setVisible("full", !next);
  // Taking a unit back lowers the level by one at most, so the progress may still be negative; it
  // is then drawn as 0.
  showProgress(ui, "hero_bar_load", static_cast<double>(std::max<std::int64_t>(preview_.progress, 0)),
               next ? next->needFriendly : 0);  // full without a next level
}

/// Raises the level once at most, so the progress may pass what the next one needs.
void HeroGiveGiftView::previewUnit(int value) {
  // If the next level needs 100, a unit worth 30 at progress 90 gives 120, so the level rises and
  // 20 remains.
  preview_.progress += value;
  const auto* next = friendLevel(preview_.level + 1);
  if (!next || preview_.progress < next->needFriendly) return;
  preview_.progress -= next->needFriendly;
  ++preview_.level;
}

/// Lowers the level once at most, which may leave it too high until nothing is chosen any more.
void HeroGiveGiftView::previewUnitTakenBack(int value) {
  preview_.progress -= value;
  // Undoes the step of previewUnit: 20 less 30 is -10, and the 100 that the current level needed
  // bring it back to 90. The lookup uses the level before it is lowered.
  if (preview_.progress < 0) preview_.progress += friendLevel(preview_.level--)->needFriendly;
  // Relies on cancelCheck having taken the unit out of giftList_ before the call.
  if (giftList_.list().empty()) preview_ = friendshipWith(heroId_);
}

void HeroGiveGiftView::showChoice(const Cell& cell) {
  const int chosen = giftList_.count(cell.guid);
  cell.ui.setText("left_text", chosen);
  for (const char* name : {"close_btn", "gift_xuanzhong", "gift_img"}) cell.ui.setVisible(name, chosen > 0);
}

void HeroGiveGiftView::addUnit(std::size_t index) {
  const Cell& cell = cells_[index];
  if (giftList_.count(cell.guid) >= cell.owned) return;
  giftList_.add(cell.guid, 1);
  previewUnit(cell.value);
  showChoice(cell);
  showPreview();
}

void HeroGiveGiftView::cancelCheck(std::size_t index) {
  const Cell& cell = cells_[index];
  // Without this test the preview would lose a unit that was not added to it.
  if (giftList_.count(cell.guid) == 0) return;
  giftList_.add(cell.guid, -1);
  previewUnitTakenBack(cell.value);
  showChoice(cell);
  showPreview();
}

void HeroGiveGiftView::upDataGiftLayer() {
  giftList_.clear();
  for (const Cell& cell : cells_) showChoice(cell);
  updataUpFriendly();
}

void HeroGiveGiftView::give() {
  if (heroId_ == 0 || giftList_.list().empty()) return;
  dispatchEvent(EventType::HERO_GIVE_GIFT, {.id = heroId_, .guidList = giftList_.list()});
}

void HeroGiveGiftView::close() {
  // The exchange also clears the flag, so a second close sends no second event.
  if (std::exchange(hasPlayedEffect_, false)) dispatchEvent(EventType::HERO_SHOWEFFEC);
  closeView();
}

/// Sparks at the end of the bar run along it, and become a flower beside the level.
void HeroGiveGiftView::playAnimation(GiftEffect step) {
  using enum GiftEffect;
  constexpr pv::Point BAR_END{400, 705}, BAR_MIDDLE{230, 725}, FLOWER{63.56, 728.12};
  // Each step starts the next from its end callback: sparks, streak, ripple, blossom, and then the
  // gift_flower picture becomes visible.
  const auto then = [this](GiftEffect next) { return owned([this, next] { playAnimation(next); }); };
  const auto play = [&](const GiftEffectParams& params) {
    playGiftEffect(*ui.get("heroGift_frame_centerBg"), step, params);
  };
  hasPlayedEffect_ = true;
  switch (step) {
    case sparks:
      return play({.position = BAR_END, .scale = 1.5, .onEnd = then(streak)});
    case streak:
      return play({.position = BAR_MIDDLE, .scale = 3, .rotation = 180, .onEnd = then(ripple)});
    case ripple:
      return play({.position = FLOWER, .onEnd = then(blossom)});
    case blossom:
      return play({.position = FLOWER, .onEnd = owned([this] { ui.setVisible("gift_flower", true); })});
    case bloom:
      // The empty callback makes the effect play once; without onEnd it would loop.
      return play({.position = FLOWER, .onEnd = [] {}});
    case flight:
      return play({.position = BAR_END, .scale = 1.5});
  }
}
