/*
 * Builds a page of background plates, titles and frames, each with a short text or a fixed size.
 * The samples are independent of one another, and nothing on the page reacts to a tap or changes
 * later. Most are built directly inside the grid lists; a node that needs a further call is
 * prepared just before its grid.
 */
#include "app/gamebase/pvui/public/Plates.h"
#include "app/gamebase/pvui/public/QuickCode.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;

namespace WidgetTests {

Node::Ptr PlateTest() {
  auto gallery = make<Gallery>();
  // Where a plate has two looks, both are shown next to each other: createHuaBiao with and without
  // gray, and newActiveFlag with and without canActive.
  gallery->grid(
      "Plates",
      {{"newChapterNode", newChapterNode({.text = "第一回 渡口来客"})},
       {"newChapterNode2", newChapterNode2({.text = "第二回 菜畦灰獾"})},
       {"newTitleYellowLabelBg", newTitleYellowLabelBg({.width = 200, .height = 40, .text = "江湖榜"})},
       {"newBroadCastStyleTip", newBroadCastStyleTip({.width = 210, .text = "汀上会"})},
       {"newTextWithTextBg1", newTextWithTextBg1({.text = "今日剩余三次"})},
       {"newLevelLabelWithBg", newLevelLabelWithBg({.level = 40})},
       {"createHuaBiao", createHuaBiao({.text = "青岩两件"})},
       {"gray", createHuaBiao({.text = "青岩四件", .gray = true})},
       {"newSepLine11", newSepLine11({.width = 56})},
       {"newActiveFlag", newActiveFlag()},
       {"canActive", newActiveFlag({.canActive = true})}},
      3, 90);
  // One picture path for both titles, so that the difference seen is the treatment and not the
  // picture.
  const std::string title = ResManager::getUIRes("title", "reminder");
  gallery->grid("Titles",
                {{"newAdornText", newAdornText({.src = title})},
                 {"newTitleEffectWithText", newTitleEffectWithText({}, title)}},
                2, 130);
  // The first two frames have equal size and differ in the second argument alone, which adds the
  // border.
  gallery->grid("Frames",
                {{"newAngleFrame", newAngleFrame({.width = 200, .height = 130})},
                 {"border", newAngleFrame({.width = 200, .height = 130}, true)},
                 {"newFrame25", newFrame25({.width = 200, .height = 130})}},
                3, 170);

  const auto bubble = newScale9Sprite("UI/tips/box.png", {28, 28, 28, 28});
  // The size is set apart from the creation, which takes just the picture and its insets; a
  // nine-part sprite can be stretched to it without distorting its corners.
  bubble->setContentSize({180, 66});
  gallery->grid("Short ways",
                {{"newScale9Sprite", bubble},
                 {"newButton", newButton({}, ResManager::getUIRes(UIType::BUTTON, "back_normal"))}},
                2, 96);
  return gallery;
}

}  // namespace WidgetTests
