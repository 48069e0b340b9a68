/*
 * Fills the aptitude page from a copy of one knight taken at construction, so a later change of
 * that knight needs a new page. setUp wires the two buttons, then fills the attribute of the
 * current step, the price of the next one and a tip that lists the steps in order. The raise
 * button only dispatches an event with the knight's id and changes nothing on the page itself. The
 * tip is opened by its own button but closed from outside, through hideTip.
 */
#include "app/modules/Hero/Components/KnightQualityPage.h"

#include "app/common/StringUtil.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Player/Pack/PackCache.h"

namespace {

constexpr pv::Color ATTRIBUTE{238, 210, 151}, EFFECT{248, 91, 118};

// A step with a description counts as an effect and shows that text in the effect colour. Without
// one it shows its attribute, so a value of 50 ends in "+50".
Layout newTipRow(int quality, const KnightRow::QualityStep& step) {
  const Layout row = Layout::load(ResDefine::HEROZIZHITIP_LAYOUT_PATH);
  const bool isEffect = !step.desc.empty();
  row.setText("Text_1", formatText("[资质%d]", quality));
  row.setText("Text_2",
              isEffect ? step.desc
                       : formatText("%s+%d", Define::PLAYER_PROPERTY_NAME(step.attr.type), step.attr.value));
  for (const char* name : {"Text_1", "Text_2"}) row.setColor(name, isEffect ? EFFECT : ATTRIBUTE);
  return row;
}

}  // namespace

KnightQualityPage::KnightQualityPage(Knight knight)
    : Component("0_UIEdit/heroframelayer_quality.layout"), knight_(std::move(knight)) {}

void KnightQualityPage::setUp() {
  ui.onTap("btn_aptitude_up",
           [this] { EventDispatcher::dispatchEvent(EventType::HERO_BREAK_THROUGH, {knight_.id}); });
  ui.onTap("btn_promote_explain", [this] { ui.setVisible("tipBg", true); });
  ui.setText("aptitude_left_text", knight_.quality);
  ui.setText("aptitude_right_text", knight_.quality + 1);
  showAttribute();
  showCost();
  showHeroTipView();
}

void KnightQualityPage::hideTip() { ui.setVisible("tipBg", false); }

void KnightQualityPage::showAttribute() {
  const auto& steps = knight_.row->qualityAttr;
  // Aptitude counts from 1 and the list from 0, so quality 3 reads steps[2]. Quality 0 gives -1,
  // which the cast turns into the largest size_t, and the bounds check then rejects it just like a
  // quality past the end.
  const auto index = static_cast<std::size_t>(knight_.quality - 1);
  const KnightRow::QualityStep step = index < steps.size() ? steps[index] : KnightRow::QualityStep{};
  // An effect step has no property to look up, so attr stays null and both property labels are
  // blanked.
  const Attr* attr = step.desc.empty() ? propCfgsReader::getPropConfig(step.attr.type) : nullptr;
  ui.setText("property_name", attr ? attr->name : "");
  ui.setText("property_text_left", attr ? formatText("+ %d", step.attr.value) : "");
  ui.setText("property_effect", step.desc);
}

void KnightQualityPage::showCost() {
  const auto price = knighterrantconfig::get().breakThroughTo(knight_.quality + 1);
  const auto stacks = Cache::packCache().rolePackCache.getAllIdItemList(KnightConfig::BREAK_THROUGH_ITEM);
  const Layout item = ui.in("btn_elixir_1");
  item.setPicture("item_node", ResDefine::getItemPath(KnightConfig::BREAK_THROUGH_ITEM));
  item.setText("item_num", stacks.empty() ? 0 : stacks.back().count);
  item.setText("elixir_count", price.count);
  ui.in("btn_elixir_2").setText("elixir_count", price.money);
}

void KnightQualityPage::showHeroTipView() {
  constexpr double WIDTH = 420, ROW_HEIGHT = 30;
  const auto& steps = knight_.row->qualityAttr;
  // Ten steps give a height of 400: Text_12 sits at y 365, the first row at 310 and the last at
  // 40.
  const double height = ROW_HEIGHT * static_cast<double>(steps.size()) + 100;
  const auto tip = ui.get("tipBg");
  tip->setContentSize({WIDTH, height});
  ui.get("Text_12")->setPosition(23, height - 35);
  for (int above = 0; const KnightRow::QualityStep& step : steps) {
    // Must come before placeAt, whose argument increments the counter; the label and the position
    // then belong to the same step.
    const Layout row = newTipRow(above + 1, step);
    row.placeAt({120, height - 90 - ROW_HEIGHT * above++});
    tip->addChild(row.root());
  }
}
