#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;

namespace WidgetTests {

Node::Ptr GameLabelTest() {
  auto gallery = make<Gallery>();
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
      {"MainUIPower: isMinus", newMainUIPowerLabel({.text = "-360"}, true)},
      {"Stage", newStageLabel({.text = "10阶"})},
      {"Vip", newVipLabel({.text = "V12"})},
      {"VipMain", newVipMainLabel({.text = "V12"})},
      {"VipLabelText", newVipLabelText({.text = "贵宾12"})},
      {"VipDec1", newVipDec1Label({.text = "特权"})},
      {"VipDec2", newVipDec2Label({.text = "礼包"})},
      {"LuckyGo", newLuckyGoLabel({.text = 8888})},
      {"FundNumber", newFundNumberLabel({.text = 1980})},
      {"TaskTraceSelected", newTaskTraceSelectedLabel({.text = "任务"})},
      {"TaskTraceUnSelected", newTaskTraceUnSelectedLabel({.text = "队伍"})},
      {"TarBar", newTarBarLabel({.text = "系统设置"})},
      {"TarBarOrange", newTarBarLabelOrange({.text = "每日首充"})},
      {"Power", newPowerLabel({.text = 1024})}};
  gallery->grid("new…Label: the art fonts", samples, 3, 76);
  return gallery;
}

}  // namespace WidgetTests
