/*
 * Builds the head of a toplist's page and, separately, a figure that wears the first place's extra
 * reward. Both start from firstPlaceOf, which looks up that reward, and leave the extra parts out
 * when there is no item for it. The head stacks background, title and time plate, then two lines
 * of text and, without a model on the page, a floating badge. ActivityTitle is independent of them
 * and rebuilds its three children for each new text.
 */
#include "app/modules/Activity/Kit/ToplistHeader.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/TitleView.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ItemArea.h"
#include "app/modules/ToolTip/Fashion/FashionPreview.h"
#include "engine/scene/Action.h"

using ActivityComs::picture;
using langReader::getString;

namespace {

constexpr double WIDTH = 721;
constexpr pv::Size BADGE{220, 100}, MODEL{214, 300};

struct FirstPlace {
  double condt = 0;
  Reward reward;
  const ItemRow* item = nullptr;  // null if the first place earns nothing in addition
};

// Looks up rank 1 and takes only the first of its extra rewards. A missing rank or an empty list
// gives a default FirstPlace, whose item is null, so callers have to test item before they use the
// rest.
FirstPlace firstPlaceOf(const ActivityInfo& activity) {
  const auto first = activity.exRankRewards.find(1);
  if (first == activity.exRankRewards.end() || first->second.reward.empty()) return {};
  const Reward& reward = first->second.reward.front();
  return {first->second.condt, reward, ItemConfig::getInfoByCode(reward.id)};
}

// Dereferences first.item, so it may only be called once the item is known to exist.
pv::Node::Ptr newBadge(const FirstPlace& first) {
  const auto badge = newItemArea(BADGE, first.reward);
  const pv::Point middle{BADGE.width / 2, BADGE.height / 2};
  badge->addChild(PVUI::newSprite({.x = middle.x, .y = middle.y, .src = picture("light2"), .scale = 0.7}));
  const auto title = pv::make<UIPublic::TitleView>();
  title->setTitle(first.item->effect);
  title->setAnchorPoint(PVUI::POINT_CENTER);
  title->setPosition(middle);
  // Up by 10 and down by 10 in 1.8 seconds: the two moves cancel out, so the title does not drift
  // however long it repeats.
  title->runAction(pv::Act::repeatForever(
      pv::Act::sequence({pv::Act::moveBy(0.9, {0, 10}), pv::Act::moveBy(0.9, {0, -10})})));
  badge->addChild(title);
  return badge;
}

}  // namespace

pv::Node::Ptr newArtLine(const std::vector<HtmlUtil::BMFData>& runs, pv::Point place) {
  std::string markup;
  // The runs are joined into one markup string, so that a single rich text places them one after
  // another and no widths have to be added up here.
  for (const HtmlUtil::BMFData& run : runs) markup += HtmlUtil::formatBMFData(run);
  return PVUI::newRichText(
      {.x = place.x, .y = place.y, .anchorPoint = PVUI::POINT_LEFT_CENTER, .text = markup});
}

pv::Node::Ptr newToplistHeader(const ActivityInfo& activity, const ToplistHeaderParams& params) {
  const auto header = PVUI::newImage({.x = 3,
                                      .y = ActivityComs::listHeight - 3,
                                      .width = WIDTH,
                                      .height = params.height,
                                      .anchorPoint = PVUI::POINT_LEFT_TOP,
                                      .style = {.src = picture(params.src)}});
  ActivityComs::keepProportions(*header);
  // Heights count from the bottom edge: with the default height of 160 the title lies at 134, and
  // the two lines below at 84 and 46.
  const pv::Point title{WIDTH / 2, params.height - 26};
  if (params.titleSrc.empty())
    header->addChild(ActivityComs::newTitile(
        {.x = title.x, .y = title.y, .text = params.title.empty() ? activity.activityName : params.title}));
  else
    header->addChild(PVUI::newSprite({.x = title.x, .y = title.y, .src = picture(params.titleSrc)}));
  header->addChild(ActivityComs::newTimePlate({WIDTH, params.height}, activity));

  const FirstPlace first = firstPlaceOf(activity);
  // Everything that each toplist shows has been added by now, so this returns a complete head. The
  // code below relies on the test and dereferences first.item freely.
  if (params.conditionId == 0 || !first.item) return header;
  const std::string plain = UIPublic::artFont("active_text1"), bright = UIPublic::artFont("active_text3");
  const std::string name = first.item->name.empty() ? getString(120308) : first.item->name;  // a gift
  header->addChild(newArtLine({{getString(params.hasModel ? 120029 : 120305), bright},
                               {getString(params.conditionId, first.condt), plain}},
                              {20, params.height - 76}));
  std::vector<HtmlUtil::BMFData> earns = {{getString(120307), plain}, {name, bright}};  // also
  if (!params.hasModel) earns.push_back({getString(120309), plain});                    // , admired by all
  header->addChild(newArtLine(earns, {20, params.height - 114}));
  if (!params.hasModel) {
    const auto badge = newBadge(first);
    // With a height of 160 the badge's place is (591, 60), to the right of the lines that start at
    // x = 20.
    badge->setPosition(WIDTH - 130, (params.height - 40) / 2);
    header->addChild(badge);
  }
  return header;
}

pv::Node::Ptr newToplistModel(const ActivityInfo& activity) {
  const FirstPlace first = firstPlaceOf(activity);
  // Callers have to expect null here, unlike from newToplistHeader, which returns a head in either
  // case.
  if (!first.item) return nullptr;
  const auto area = newItemArea(MODEL, first.reward);
  const double middle = MODEL.width / 2;
  area->addChild(PVUI::newLabel({.x = middle,
                                 .y = MODEL.height - 24,
                                 .anchorPoint = PVUI::POINT_CENTER,
                                 .text = getString(120030),  // the first place wears it
                                 .style = {.size = 22, .outline = 2}}));
  const auto figure = newFashionPreview(*first.item, {});
  figure->setPosition(middle, MODEL.height / 2);
  area->addChild(figure);
  return area;
}

// A title between ornaments

ActivityTitle::ActivityTitle(const ActivityTitleParams& params)
    : Box(Row, PVUI::centeredRow(0)), text_(params.text) {}

void ActivityTitle::build() {
  Box::build();
  setString(text_);
}

void ActivityTitle::setString(const std::string& text) {
  // The old ornaments and label go first, or a second call would put three more children beside
  // them.
  removeAllChildren();
  const auto newOrnament = [] {
    return PVUI::newImage({.style = {.src = ResManager::getRes(ResType::PUBLIC, "text_title_dec2")}});
  };
  // One picture serves both sides: turned by 180 degrees it becomes the left ornament. The order
  // of the addChild calls is the order in the row.
  const auto turned = newOrnament();
  turned->setRotation(180);
  addChild(turned);
  addChild(UIPublic::newTitleYellowLabel({.text = text}));
  addChild(newOrnament());
  setAutoSize(true);
  // Comes last, as the layout has to measure the new text and both ornaments.
  forceDoLayout();
}

std::shared_ptr<ActivityTitle> createActivityTitle(const ActivityTitleParams& params) {
  return PVUI::newControl<ActivityTitle>(params);
}
