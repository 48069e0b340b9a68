/*
 * Lays out the reward for taking a city, once, from the first entry of the view data. The mount
 * stands in the left half; the right half has the place, the prize and a button to the war. Below
 * a separator follow the rewards for each member. All of it is built in setUp with the help of
 * addMount and addPrize, and there is no refresh, so later changes of the data do not reach a page
 * that is already built.
 */
#include "app/common/HtmlUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/public/BossNode.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Scenes.h"
#include "schema/remote/gamedef.h"

using ActivityComs::picture;
using langReader::getString;
using Proto::Public::EReward;

namespace {

constexpr double LEFT = 170, RIGHT = 510;  // the middles of the two halves

// The caption is centred on the point, so its length does not matter to the layout.
pv::Node::Ptr newCaption(const char* font, int textId, pv::Point middle) {
  return PVUI::newBMFontLabel({.x = middle.x,
                               .y = middle.y,
                               .anchorPoint = PVUI::POINT_CENTER,
                               .text = getString(textId),
                               .style = {.font = UIPublic::artFont(font)}});
}

/// "即可获得" and the name of an item, or an amount of money.
std::string rewardMarkup(const Reward& reward) {
  // Each piece carries its own font, which lets words and digits of different fonts share one
  // line. All get the same vertical shift, so they stay level with each other.
  const auto run = [](const std::string& text, const char* font) {
    return HtmlUtil::formatBMFData({.text = text, .font = UIPublic::artFont(font), .y = -3});
  };
  const char* const words = "siege_war_des";
  std::string markup = run(getString(2076506), words);  // it earns
  const auto kind = static_cast<EReward>(reward.type);
  // An item is told by its name alone, without the amount.
  if (kind == EReward::ERewardItem) {
    const ItemRow* item = ItemConfig::getInfoByCode(reward.id);
    // An item that the config does not know leaves only the words before it.
    return markup + run(item ? item->name : "", words);
  }
  // Any other reward shows its amount, and the two kinds of ingots add their unit. 500 of
  // ERewardDiamond gives the opening words, "500" and the word for ingots; a kind that is not
  // listed here ends after the number.
  markup += run(std::to_string(reward.amount), "activity_luckywheel_num");
  if (kind == EReward::ERewardDiamond) markup += run(getString(2076502), words);      // ingots
  if (kind == EReward::ERewardDiamondBind) markup += run(getString(2076503), words);  // bound ingots
  return markup;
}

/// What a guild earns that is the first to take the city.
class ActivityeSiegeWarLayer : public ActivityPage {
 public:
  using ActivityPage::ActivityPage;

 private:
  void setUp() override {
    // Further entries are not shown.
    const pv::Json& city = viewData()["data"].at(0);
    addChild(ActivityComs::newCommonTitle(activity(), {.y = ActivityComs::viewHeight}));
    addMount(city["model_id"].toInteger());
    addPrize(city);

    const double width = ActivityComs::itemWidth;
    addChild(PVUI::newImage(
        {.x = width / 2, .y = 112, .width = width, .style = PVUI::uiSkin(UIType::WINDOW, "sep_line16")}));
    addChild(PVUI::newLabel({.x = 20,
                             .y = 56,
                             .anchorPoint = PVUI::POINT_LEFT_CENTER,
                             .text = getString(2076504),  // for each member
                             .style = {.size = 24, .outline = 2}}));
    const auto items =
        newItemRow(ActivityJson::rewardsOf(city["rewards"]),
                   {.x = 210, .y = 56, .anchorPoint = PVUI::POINT_LEFT_CENTER, .gap = 18, .most = 12});
    // The row starts at 210 and may take `width - 220`, which leaves 10 on the right. A row 1.25
    // times as wide as that is scaled to 0.8, while a narrower one keeps its size. The inner max
    // keeps an empty row of width 0 from being a divisor.
    items->setScale(std::min(1.0, (width - 220) / std::max(1.0, items->getContentSize().width)));
    addChild(items);
  }

  void addMount(std::int64_t modelId) {
    addChild(newCaption("single_recharge2", 2076501, {LEFT, 392}));  // the first to take the city
    // Added before the mount, which stands on the same point, so that it lies beneath it.
    addChild(PVUI::newSprite(
        {.x = LEFT, .y = 170, .src = ResManager::getRes(ResType::GUIDE, "bottom_effect_yellow")}));
    const auto mount = UIPublic::newMountModel({.x = LEFT, .y = 170, .modelId = modelId, .isHideBg = true});
    mount->setScale(0.65);
    addChild(mount);
  }

  void addPrize(const pv::Json& city) {
    addChild(newCaption("siege_war_des", 2076505, {RIGHT, 384}));  // during the activity
    // The name of the place varies in width, so picture and name share a box that is centred on
    // the right half.
    const auto place = PVUI::newHBox(PVUI::centeredRow(10, RIGHT, 326, PVUI::POINT_CENTER));
    place->addChild(PVUI::newImage({.style = {.src = picture("first_occupy")}}));
    // For an unknown map the name stays empty and the picture stands alone.
    const SceneRow* scene = scenesReader::getSceneConfig(city["map_id"].toInteger());
    place->addChild(PVUI::newBMFontLabel(
        {.text = scene ? scene->name : "", .style = {.font = UIPublic::artFont("siege_war_des")}}));
    // Arranges the two children now that both are in the box.
    place->forceDoLayout();
    addChild(place);
    // `reward` is the prize of this half and not the `rewards` for the members, which setUp reads.
    // Only its first entry is told, and with none the line is left out.
    const auto rewards = ActivityJson::rewardsOf(city["reward"]);
    if (!rewards.empty())
      addChild(PVUI::newRichText(
          {.x = RIGHT, .y = 268, .anchorPoint = PVUI::POINT_CENTER, .text = rewardMarkup(rewards.front())}));
    const auto openWar = [] { openModule(ModuleType::WAR); };
    addChild(PVUI::newButton({.x = RIGHT,
                              .y = 180,
                              .width = 170,
                              .height = 60,
                              .text = getString(2081511),  // to the war
                              .isOrangeStyle = true,
                              .onClick = openWar}));
  }
};

// With `asksProgress` off, choosing this tab sends no request: what the page shows is in the view
// data.
ACTIVITY_PAGE(ActivityeSiegeWarLayer,
              {.activeTemplate = EActiveTemplate::EActiveTemplateSiegeWar, .asksProgress = false});

}  // namespace
