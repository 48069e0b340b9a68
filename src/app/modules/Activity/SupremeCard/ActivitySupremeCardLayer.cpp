/*
 * Shows a card's opening price and daily reward, with a button that has two faces. setUp reads the
 * fixed values from the view data and builds the parts, while refresh picks the face and enables
 * the button from the progress. onTap follows the face in view: one claims, the other opens the
 * recharge.
 */
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/Kit/ActivityPage.h"

using ActivityComs::picture;

namespace {

// These are also the keys of the faces: setUp registers them, refresh selects one and onTap
// compares with it.
constexpr const char *GO_TO = "goTo", *GET = "get";  // the faces of the button

pv::Node::Ptr newCaption(std::string_view name) { return PVUI::newImage({.style = {.src = picture(name)}}); }

pv::Node::Ptr newNumber(const char* font, std::int64_t number) {
  return PVUI::newBMFontLabel({.text = number, .style = {.font = UIPublic::artFont(font)}});
}

pv::Node::Ptr newRow(const std::vector<pv::Node::Ptr>& parts) {
  const auto row = PVUI::newHBox(PVUI::centeredRow(6, 0, 0, PVUI::POINT_CENTER));
  for (const auto& part : parts) row->addChild(part);
  // Lays the parts out at once, after the last one was added, so that the row has its arrangement
  // before it goes into the layout.
  row->forceDoLayout();
  return row;
}

/// A card that is opened by recharging once, and then pays every day.
class ActivitySupremeCardLayer : public ActivityPage {
 public:
  explicit ActivitySupremeCardLayer(ActivityPtr activity)
      : ActivityPage(std::move(activity), "0_UIEdit/activity_supreme_card.layout") {}

 private:
  void setUp() override {
    const std::int64_t price = viewData()["open_condt"].toInteger();
    ui.setChild("opening",
                newRow({newCaption("text_3"), newNumber("fund_number", price), newCaption("text_1")}));
    const std::vector<Reward> rewards = ActivityJson::rewardsOf(viewData()["rewards"]);
    // Only the first reward is shown. With an empty list the cell gets no reward and the amount
    // reads 0.
    const auto daily = rewards.empty() ? std::nullopt : std::optional(rewards.front());
    ui.setChild("reward", ActivityComs::newWingItemCell({.reward = daily}));
    ui.setChild("amount", newRow({newNumber("pet_copy_floor", daily ? daily->amount : 0),
                                  newCaption("bind_diamond_text")}));
    button_ =
        ActivityComs::newSpriteBtn({.dataSrc = {{GO_TO, picture("active_btn")}, {GET, picture("get_btn")}},
                                    .onClick = [this] { onTap(); }});
    ui.setChild("button", button_);
  }

  void refresh() override {
    const bool isOpen = progress()["isOpen"] == pv::Json(1);
    button_->setFace(isOpen ? GET : GO_TO);
    // A closed card keeps its button enabled, since it leads to the recharge. An open one enables
    // it only while canGet is 1, so after the day's claim the "get" face stays but is disabled.
    button_->setEnabled(!isOpen || progress()["canGet"] == pv::Json(1));
  }

  void onTap() const {
    if (button_->getCurFaceKey() == PVUI::Key(GET))
      claim();
    else
      EventDispatcher::dispatchEvent(EventType::MALL_RECHARGE);
  }

  std::shared_ptr<PVUI::ControlButton> button_;
};

ACTIVITY_PAGE(ActivitySupremeCardLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateLifetimeCards});

}  // namespace
