/*
 * Builds a page that puts the art-font labels side by side, each next to a caption, so that their
 * looks can be compared at a glance. Single labels go into grids as pairs of caption and node. The
 * last frame instead gets one container, whose two columns are built from parameter structs that
 * share a row style. The page is handed back as a plain node for the caller to place.
 */
#include "app/gamebase/pvui/other/VBoxLabel.h"
#include "app/gamebase/pvui/public/GalaxyText.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/LiveLabels.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;

namespace WidgetTests {

Node::Ptr GameLabelTest() {
  auto gallery = make<Gallery>();
  // Made ahead of the list because its scale is set by a separate call, which has no place inside
  // an initializer.
  const auto luckyGo = newLuckyGoLabel({.text = 8888});
  luckyGo->setScale(0.5);
  const std::vector<Gallery::Named> samples = {
      {"WindowTitle", newWindowTitleLabel({.text = "柳汀村"})},
      {"TitleYellow", newTitleYellowLabel({.text = "江湖榜第3名"})},
      {"ActivityName", newActivityNameLabel({.text = "七日同游"})},
      {"DramaText", newDramaTextLabel({.text = "残铃记"})},
      {"InstanceWave", newInstanceWave({.text = "第12波"})},
      {"Tanbao", newTanbaoLabel({.text = "探宝10次"})},
      {"FightUi", newFightUiLabel({.text = 48213})},
      {"Fight", newFightLabel({.text = 48213})},
      {"LostTitle", newLostTitleLabel({.text = "-1280"})},
      {"MainUIPower", newMainUIPowerLabel({.text = "+360"})},
      {"… isMinus", newMainUIPowerLabel({.text = "-360"}, true)},
      {"Stage", newStageLabel({.text = "10阶"})},
      {"Vip", newVipLabel({.text = "V12"})},
      {"VipMain", newVipMainLabel({.text = "V12"})},
      {"VipLabelText", newVipLabelText({.text = "贵宾12"})},
      {"VipDec1", newVipDec1Label({.text = "特权"})},
      {"VipDec2", newVipDec2Label({.text = "礼包"})},
      {"LuckyGo", luckyGo},
      {"FundNumber", newFundNumberLabel({.text = 1980})},
      {"TaskTraceSelected", newTaskTraceSelectedLabel({.text = "任务"})},
      {"…UnSelected", newTaskTraceUnSelectedLabel({.text = "队伍"})},
      {"TarBar", newTarBarLabel({.text = "系统设置"})},
      {"TarBarOrange", newTarBarLabelOrange({.text = "每日首充"})},
      {"Power", newPowerLabel({.text = 1024})}};
  gallery->grid("new…Label: the art fonts", samples, 4, 72);

  // The tail is given for 20 alone; 13 and 15 leave it out and so show what the function adds by
  // itself.
  gallery->grid("newGalaxyText, newGalaxyTextWithTail",
                {{"7", newGalaxyText({.text = 7})},
                 {"12", newGalaxyText({.text = 12})},
                 {"13", newGalaxyTextWithTail({.text = 13})},
                 {"15", newGalaxyTextWithTail({.text = 15})},
                 {"20", newGalaxyTextWithTail({.text = 20, .tail = "重"})}},
                5, 60);
  // The proportion sample puts two proportions into one text: 3/5 falls short and 13 / 10 is more
  // than enough. It also mixes spacing around the slash, so both spellings are on view.
  gallery->grid(
      "newProportionLabel, newPlayerNameLabel",
      {{"too few, enough", newProportionLabel({.text = "芦苇 3/5　甜根草 13 / 10"})},
       {"format", newPlayerNameLabel({}, [](const std::string& name) { return "少侠" + name + "，幸会"; })}},
      2, 60);

  // Style shared by both columns below. It is copied into each of them, so a change here alters
  // the two together.
  const KeyValueLabelParams row{.keyTail = "：",
                                .valueHead = "+",
                                .minWidth = 220,
                                .style = {.key = {{.color = PVUI::getColorType("text_title1")}},
                                          .value = {{.color = PVUI::COLOR_GREEN_A4}}}};
  // Belongs to a single entry, 闪避, which carries it as a third element of its row; the other rows
  // name no style of their own.
  const KeyValueStyle poor{.value = {{.color = PVUI::htmlColor2Rgb("#ff7a6a")}}};
  // The minWidth of 330 here is the box's own and is separate from the 220 that `row` asks for.
  // The right column sets none and keeps the default.
  const VBoxLabelParams left{.margin = 4,
                             .minWidth = 330,
                             .dataProvider = {{"气血", 1280}, {"外功攻击", 346}, {"闪避", 12, poor}},
                             .labelParams = row};
  // Mixes numbers with the string "4.5%", since a row's value may be either.
  const VBoxLabelParams right{
      .margin = 4, .dataProvider = {{"内力", 640}, {"内功防御", 98}, {"暴击率", "4.5%"}}, .labelParams = row};
  // The x of 50 is given to the container; the columns themselves carry no position.
  gallery->frame("newVBoxLabelContainer, newVBoxLabel, newKeyValueLabel", 90)
      ->addChild(newVBoxLabelContainer({.x = 50, .dataProvider = {left, right}}));
  return gallery;
}

}  // namespace WidgetTests
