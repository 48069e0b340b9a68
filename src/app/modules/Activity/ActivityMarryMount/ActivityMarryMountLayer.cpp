/*
 * Advertises two mounts, each shown with its rider, along with the discounts for booking and for
 * the shop. Everything is read from the activity's "data" once in `setUp`: "discount" gives the
 * two prices, and the order of "rewards" decides which mount goes to whom. The button just closes
 * the activity window.
 */
#include "app/common/ModelUrls.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemConfig.h"
#include "app/gamebase/pvui/public/ShowEntity.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Public/ViewEvents.h"

using langReader::getString;

namespace {

constexpr int GROOM = 112056, BRIDE = 112057;  // models
constexpr double SADDLE = 78;

/// "50#60" as 5 and 6; nothing unless it holds two numbers.
std::vector<double> discountsOf(const pv::Json& text) {
  std::vector<double> discounts;
  for (const std::string& piece : StringUtil::split(text.toText(), "#")) {
    const auto number = ActivityJson::numberOf(piece);
    // One unreadable piece rejects the whole text, so that a later number cannot slip into the
    // place of an earlier one.
    if (!number) return {};
    discounts.push_back(*number / 10);
  }
  // A single number gives nothing either, so a caller that finds the result not empty may read the
  // first two.
  return discounts.size() < 2 ? std::vector<double>() : discounts;
}

pv::Node::Ptr newRider(int person, int mount) {
  const auto newFigure = [](double y, int model, MapDefines::ModelStatus status) {
    return UIPublic::newShowEntity(
        {.y = y, .modelId = model, .status = status, .scale = 1.25, .isNotTouch = true});
  };
  const auto rider = PVUI::newNode();
  const int mountModel = MapDefines::ModelUrls::getMountModelInfo(mount).id;
  // The person is raised to the saddle, while the mount stands at 0.
  rider->addChild(newFigure(SADDLE, person, MapDefines::ModelStatus::REST));
  rider->addChild(newFigure(0, mountModel, MapDefines::ModelStatus::STAY));
  return rider;
}

/// Advertises a pair of mounts for a couple, and how much less they cost.
class ActivityMarryMountLayer : public ActivityPage {
 public:
  explicit ActivityMarryMountLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_marry_mount.layout") {}

 private:
  void setUp() override {
    ui.setChild("title", ActivityComs::newCommonTitle(activity()));
    ui.setText("headline", getString(120467));  // one mount for each of the two
    ui.setText("note", getString(120466));      // a horse for each of the two
    ui.setText("go", getString(2081515));       // go
    ui.onTap("go", [] { closeModule(ModuleType::ACTIVITY); });
    const pv::Json& offer = viewData()["data"];
    // Without two readable discounts both lines keep what the layout gives them.
    if (const auto discounts = discountsOf(offer["discount"]); !discounts.empty()) {
      ui.setText("booking", getString(120468, discounts[0]));  // %s tenths of the price
      ui.setText("shop", getString(120468, discounts[1]));     // %s tenths of the price
    }
    const std::vector<Reward> mounts = ActivityJson::rewardsOf(offer["rewards"]);
    addRider("groom", GROOM, mounts, 0);
    addRider("bride", BRIDE, mounts, 1);
  }

  void addRider(const char* place, int person, const std::vector<Reward>& mounts, std::size_t index) {
    // A missing reward or an unknown item leaves the place without a rider. The item's `effect` is
    // the number by which the mount's model is looked up.
    const ItemRow* mount = index < mounts.size() ? ItemConfig::getInfoByCode(mounts[index].id) : nullptr;
    if (mount) ui.setChild(place, newRider(person, mount->effect));
  }
};

ACTIVITY_PAGE(ActivityMarryMountLayer,
              {.activeTemplate = EActiveTemplate::EActiveTemplateMarryMount, .asksProgress = false});

}  // namespace
