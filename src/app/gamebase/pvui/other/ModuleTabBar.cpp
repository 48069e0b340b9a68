/*
 * Builds a tab bar from whole pictures. For each source entry newRoleTabBar makes two complete
 * faces, normal and selected, and passes them on with the entry's key. A face takes the size of
 * its picture and carries caption, custom node, red dot and activity mark as children. The caption
 * helpers after the anonymous namespace are also used by the heads of the accordion tab bar, so
 * changing them alters both.
 */
#include "app/gamebase/pvui/other/ModuleTabBar.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/RedDot.h"
#include "app/gamebase/queries/ContestQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;
using namespace PVUI;

namespace UIPublic {
namespace {

/// The caption of an unselected tab. `hasArrow`: the pictures of tabs at a side have an arrow at their right.
Node::Ptr newNormalCaption(const std::string& name, Size face, const TextStyle& given, bool hasArrow) {
  // A given style equal to a default TextStyle counts as not given and is replaced as a whole;
  // nothing is merged. The arrow moves the caption 5 to the left.
  return newLabel({.x = face.width / 2 - (hasArrow ? 5 : 0),
                   .y = face.height / 2,
                   .anchorPoint = POINT_CENTER,
                   .text = name,
                   .style = given == TextStyle{} ? tabCaptionStyle(name) : given});
}

Node::Ptr newSelectedCaption(const std::string& name, Size face, bool isOrangeStyle) {
  LabelParams caption{
      .x = face.width / 2 - 1.5, .y = face.height / 2 + 1, .anchorPoint = POINT_CENTER, .text = name};
  if (isOrangeStyle) return newTarBarLabelOrange(caption);
  caption.style.additionalKerning = tabKerning(name);
  return newTarBarLabel(caption);
}

Node::Ptr newFace(const TabSource& tab, bool selected, const TabBarParams& params, const RoleTabs& tabs) {
  const SkinStyle skin = selected ? params.style.pressed.skin.over(TABBAR_DEFAULT_VL_SELECTED_SKIN())
                                  : params.style.normal.skin.over(TABBAR_DEFAULT_VL_NORMAL_SKIN());
  const auto picture = newImage({.width = params.itemWidth,
                                 .height = params.itemHeight,
                                 .anchorPoint = POINT_LEFT_BOTTOM,
                                 .style = {.src = skin.src}});
  // Captions and marks are placed by the size the picture reports, which need not be the requested
  // item size.
  const Size size = picture->getContentSize();
  auto face = newNode({.width = size.width, .height = size.height});
  face->addChild(picture);
  face->addChild(selected ? newSelectedCaption(tab.name, size, tabs.isOrangeStyle)
                          : newNormalCaption(tab.name, size, params.style.normal.label, params.perRow == 0));

  // The hook gets the face before dot and mark are on it. It may return null, which adds nothing.
  if (const auto custom = tab.getCustomNode ? tab.getCustomNode(*face) : nullptr) face->addChild(custom);
  if (!tab.redDotKey.empty()) {
    const auto dot = newRedDot({.key = tab.redDotKey, .isTab = true, .isCircleOrDot = true});
    if (tabs.redDotPos) dot->setPosition(*tabs.redDotPos);
    face->addChild(dot);
  }
  // Checked once, while the face is built. A later change of the upgrade needs a new tab bar to
  // show.
  if (!tab.activityTipKey.empty() && featureQueries<ContestQueries>().isCurUpgrade(tab.activityTipKey))
    face->addChild(newSprite({.y = size.height - 3,
                              .anchorPoint = POINT_LEFT_TOP,
                              .src = ResManager::getRes(ResType::ALL_ACTIVITY, "activity_tips")}));
  return face;
}

}  // namespace

double tabKerning(std::string_view caption) {
  const std::size_t length = StringUtil::getLength(caption);
  // A length of 2 gives 20, 3 gives 6, and from 4 on the letters keep their normal spacing.
  return length < 3 ? 20 : length == 3 ? 6 : 0;
}

TextStyle tabCaptionStyle(std::string_view caption) {
  return {.size = 24,
          .color = htmlColor2Rgba("#8fa7de"),
          .additionalKerning = tabKerning(caption),
          .outline = 0,
          .shadow = true};
}

std::shared_ptr<TabBar> newRoleTabBar(TabBarParams params, const RoleTabs& tabs) {
  // Must be read before the loop, which fills the same vector. Keys given in the params win over
  // those of the tabs.
  const bool hasKeys = !params.tabBarKey.empty();
  params.barNode.clear();
  for (const TabSource& tab : tabs.tabarSrc) {
    // The node is pushed before its key is chosen, so default keys count from 1: a first tab with
    // key 7 and a second without one give 7 and 2.
    params.barNode.push_back(
        {.normalNode = newFace(tab, false, params, tabs), .selectedNode = newFace(tab, true, params, tabs)});
    if (!hasKeys) params.tabBarKey.push_back(tab.key.value_or(std::ssize(params.barNode)));
  }
  // One empty entry for each tab, so that the provider matches the number of nodes.
  if (params.dataProvider.empty()) params.dataProvider.assign(tabs.tabarSrc.size(), "");
  return newTabBar(params);
}

}  // namespace UIPublic
