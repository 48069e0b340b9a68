/*
 * Shows a window for opening a stack of VIP gifts, with the quantity on the left and contents and
 * prices on the right. `_initRealView` builds the controls first and fills them only if the bag
 * has the stack. `showOffer` recomputes what depends on the quantity or the free count and runs
 * again when either changes. Opening merely sends a request: `onBagChanged` sees the result in the
 * bag and closes the window once the stack is gone.
 */
#include "app/modules/ToolTip/Vip/ToolTipVipGiftView.h"

#include "app/common/GlobalUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/TextInput.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/public/Counters.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/MsgManager.h"
#include "app/managers/ResManager.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/ToolTip/ToolTipData.h"

using langReader::getString;

static constexpr double WIDTH = 660, HEIGHT = 460;
static constexpr double GIFT_X = 150;   // the middle of the left side
static constexpr double OFFER_X = 300;  // the left edge of the right side

/// A number between a minus and a plus button.
class ToolTipVipGiftView::InputBox : public pv::Node {
 public:
  explicit InputBox(std::function<void()> onChange) : onChange_(std::move(onChange)) {}

  void build() override {
    addChild(PVUI::newImage({.width = 90, .height = 48, .style = PVUI::textInputSkin()}));
    // Kept for `setValue`, which writes to this label and looks up the buttons by name. `build`
    // must therefore have run before the value is set.
    addChild(number_ = PVUI::newLabel(
                 {.anchorPoint = PVUI::POINT_CENTER, .text = value_, .style = tipStyle("text_normal1", 24)}));
    number_->setName("quantity");
    for (const auto& [sign, step] : STEPS) addStep(sign, step);
  }

  std::int64_t getValue() const { return value_; }
  /// With a maximum of 0 the value is 0, else it is at least 1.
  void setMaxValue(std::int64_t most) {
    // A negative maximum counts as 0. Setting the value again then pulls it into the new range.
    most_ = std::max<std::int64_t>(most, 0);
    setValue(value_);
  }

 private:
  // The upper limit is applied last, so that it wins over the 1. With a maximum of 5, 0 becomes 1
  // and 9 becomes 5; with a maximum of 0, 1 becomes 0.
  std::int64_t limited(std::int64_t value) const { return std::min(std::max<std::int64_t>(value, 1), most_); }

  void setValue(std::int64_t value) {
    value = limited(value);
    // `exchange` returns the old value, so this stores the new one and compares the two in one
    // step.
    const bool isSame = std::exchange(value_, value) == value;
    // Greys a button whose step would change nothing. At 1 the minus leads to 0, which is limited
    // back to 1; at a maximum of 5 the plus leads to 6 and back to 5. This comes before the early
    // return, since a new maximum can matter while the value stays.
    for (const auto& [sign, step] : STEPS)
      getChildByName(sign)->setDiscolored(limited(value + step) == value);
    if (isSame) return;
    number_->setText(value_);
    onChange_();
  }

  void addStep(const char* sign, int step) {
    // The step also gives the side: -76 for minus and 76 for plus. A tap at a limit has no effect,
    // because `setValue` finds the value unchanged.
    const auto button =
        PVUI::newButton({.x = 76.0 * step,
                         .width = 52,
                         .height = 52,
                         .style = {.normal = {.skin = {.src = ResManager::getRes(ResType::VIP, "btn_bg")}}},
                         .onClick = [this, step] { setValue(value_ + step); }});
    button->setName(sign);
    button->addChild(
        PVUI::newImage({.x = 26, .y = 26, .style = {.src = ResManager::getRes(ResType::VIP, sign)}}));
    addChild(button);
  }

  // The text is both the name of the button node and that of its picture.
  static constexpr std::pair<const char*, int> STEPS[] = {{"minus_text", -1}, {"plus_text", 1}};

  std::function<void()> onChange_;
  std::shared_ptr<PVUI::Label> number_;
  // Valid until the first `setMaxValue`, which brings the size of the stack.
  std::int64_t value_ = 1, most_ = 10;
};

/// A caption and a price in ingots, or "free".
class ToolTipVipGiftView::PriceTip : public pv::Node {
 public:
  struct Params {
    std::string caption;
    pv::TextStyle style;
    bool isStruckThrough = false;
  };
  explicit PriceTip(Params params) : params_(std::move(params)) {}

  void build() override { setPrice({}); }

  /// Without a price only the caption shows.
  void setPrice(std::optional<std::int64_t> price) {
    // Rebuilds the whole row, so it can be called for every new price.
    removeAllChildren();
    const auto row = PVUI::newHBox(PVUI::centeredRow(4, 0, 0, PVUI::POINT_LEFT_CENTER));
    addChild(row);
    row->addChild(PVUI::newLabel({.text = params_.caption, .style = params_.style}));
    // No price and a price of 0 differ: the first leaves the caption alone, the second reads
    // "free".
    if (!price) return;
    if (*price > 0)
      row->addChild(UIPublic::newMoneyText({.unit = UIPublic::EPriceUnit::EPriceUnitDiamond,
                                            .price = *price,
                                            .margin = 4,
                                            .style = {params_.style}}));
    else
      row->addChild(PVUI::newLabel({.text = getString(105545), .style = params_.style}));  // free
    if (!params_.isStruckThrough) return;
    // Measured after the row is filled, so that the line spans caption and price and juts out by 2
    // at each end: a row of 100 gets a line of 104 that starts at -2.
    addChild(PVUI::newImage({.x = -2,
                             .width = row->getContentSize().width + 4,
                             .height = 2,
                             .anchorPoint = PVUI::POINT_LEFT_CENTER,
                             .style = {.src = ResManager::getRes(ResType::ALL_ACTIVITY, "red_line")}}));
  }

 private:
  Params params_;
};

ToolTipVipGiftView::ToolTipVipGiftView() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr ToolTipVipGiftView::_initRealView(const std::any& values) {
  uid_ = valuesOf<std::string>(values);
  // A copy and not the pointer, because `onBagChanged` compares the old amount with the new one
  // after the bag has changed.
  if (const ItemData* stack = Cache::packCache().backPackCache.getItemByUid(uid_)) gift_ = *stack;

  auto window = PVUI::newWindow({.width = WIDTH,
                                 .height = HEIGHT,
                                 .title = getString(105538),  // VIP gift
                                 .titleLayout = PVUI::WinTitleLayout::CENTER,
                                 .blackScreen = true,
                                 .isBigInnerBorderFrame = true,
                                 .onClose = [this] { closeView(); }});
  addGift(*window);
  addOffer(*window);
  window->addChild(PVUI::newButton({.x = WIDTH / 2,
                                    .y = 66,
                                    .width = 180,
                                    .height = 60,
                                    .text = getString(105543),  // open
                                    .enabled = gift_.has_value(),
                                    .isOrangeStyle = true,
                                    .onClick = [this] { openGifts(); }}));
  // Without the stack the window stays with a disabled button. Everything below reads `gift_` and
  // must not run then.
  if (!gift_) return window;

  addValidity(*window);
  // Sets the limit of the quantity before the offer is worked out from it. A change of the
  // quantity calls `showOffer` at once, so the controls of `addOffer` must exist by now.
  showGift();
  showOffer();
  listen(EventType::PACK_INFO, &ToolTipVipGiftView::onBagChanged);
  askFreeCount();
  return window;
}

void ToolTipVipGiftView::openGifts() {
  EventDispatcher::dispatchEvent(EventType::PACK_ITEM_USE, {.uid = uid_, .amount = quantity_->getValue()});
}

/// Also at midnight, when the server counts anew.
void ToolTipVipGiftView::askFreeCount() {
  // Until the answer arrives `freeCount_` is empty, and `showOffer` charges for each gift.
  EventDispatcher::dispatchEvent(EventType::PACK_ITEM_VIP_LEFT_TIME_RES,
                                 {.itemCode = gift_->getItemCode(), .onSuccess = owned([this](int times) {
                                                                      freeCount_ = std::max(times, 0);
                                                                      showOffer();
                                                                    })});
  // Waits for the rest of the day and then asks again, which also starts the next wait. At 23:00,
  // 82800 seconds have passed and 3600 remain.
  countDown(86400 - Cache::serverTimeCache().todayTime(), {}, [this] { askFreeCount(); });
}

void ToolTipVipGiftView::addGift(PVUI::Window& window) {
  // Only the name needs the gift. The cell and the quantity box are made in any case.
  if (gift_) {
    window.addChild(PVUI::newLabel({.x = GIFT_X,
                                    .y = 350,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .text = gift_->getName(),
                                    .style = {.size = 24, .color = gift_->getNameColor()}}));
  }
  window.addChild(giftCell_ = newItemCell({.x = GIFT_X, .y = 274, .anchorPoint = PVUI::POINT_CENTER}));
  window.addChild(quantity_ = pv::make<InputBox>([this] { showOffer(); }));
  quantity_->setPosition(GIFT_X, 180);
}

void ToolTipVipGiftView::addOffer(PVUI::Window& window) {
  // Returns the label, so that a caller can keep it for later changes.
  const auto addLine = [&](double y, const std::string& text, const pv::TextStyle& style) {
    auto line = PVUI::newLabel(
        {.x = OFFER_X, .y = y, .anchorPoint = PVUI::POINT_LEFT_CENTER, .text = text, .style = style});
    window.addChild(line);
    return line;
  };
  addLine(350, getString(105539), tipStyle("text_title1", 24));  // it holds
  window.addChild(contents_ =
                      newItemCellReward({.x = OFFER_X + 35, .y = 274, .anchorPoint = PVUI::POINT_CENTER}));
  fullPrice_ = pv::make<PriceTip>(PriceTip::Params{.caption = getString(105540),  // full price
                                                   .style = tipStyle("text_normal1", 20),
                                                   .isStruckThrough = true});
  offerPrice_ = pv::make<PriceTip>(
      PriceTip::Params{.caption = getString(105541), .style = tipStyle("text_title1", 20)});  // to pay
  fullPrice_->setPosition(OFFER_X + 90, 292);
  offerPrice_->setPosition(OFFER_X + 90, 256);
  window.addChild(fullPrice_);
  window.addChild(offerPrice_);
  // Kept so that `showOffer` can write the VIP text once the free count is known.
  vipLine_ = addLine(198, "", tipStyle("text_green", 20));
}

void ToolTipVipGiftView::addValidity(PVUI::Window& window) {
  const std::int64_t left = gift_->getItemLeftEffectTime();
  // A gift without time left gets neither the line nor the countdown that closes the window.
  if (left <= 0) return;
  const auto format = [](std::int64_t seconds) {
    const auto time = GlobalUtil::getTime(seconds);
    return getString(2070004, time.day, time.hour, time.min, time.sec);  // time left
  };
  window.addChild(UIPublic::newTimeRollNode({.x = OFFER_X,
                                             .y = 160,
                                             .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                             .style = {.key = tipStyle("text_normal2", 20)}},
                                            {.fromTime = static_cast<double>(left), .format = format}));
  // The node above only displays the time; this second countdown from the same start closes the
  // window.
  countDown(left, {}, [this] { closeView(); });
}

// A use has no answer of its own: the stack shrinks.
void ToolTipVipGiftView::onBagChanged() {
  const ItemData* stack = Cache::packCache().backPackCache.getItemByUid(uid_);
  // A stack that is no longer in the bag counts as 0 left.
  const int left = stack ? stack->getItemAmount() : 0;
  // Needs the old amount, so it comes before `setItemAmount`. With 10 before and 7 now, 3 were
  // opened, and a free count of 2 drops to 0. The result is 0 or negative if the bag changed for
  // another reason, and then there is no message.
  const std::int64_t opened = std::int64_t{gift_->getItemAmount()} - left;
  gift_->setItemAmount(left);
  if (opened > 0) {
    if (freeCount_) freeCount_ = std::max<std::int64_t>(*freeCount_ - opened, 0);
    MsgManager::showGainGodsRollTipsMsg(getString(105544));  // opened
  }
  if (left <= 0) return closeView();
  showGift();
  // Called explicitly, because `showGift` triggers it only if the quantity had to change.
  showOffer();
}

void ToolTipVipGiftView::showGift() {
  giftCell_->setItem(*gift_);
  quantity_->setMaxValue(gift_->getItemAmount());
}

void ToolTipVipGiftView::showOffer() {
  // The quantity box works without a gift too, and its changes lead here.
  if (!gift_) return;
  const std::int64_t quantity = quantity_->getValue();
  // Shows just the first reward of the bag, with its amount multiplied by the quantity.
  if (const auto rewards = FixedGiftBagConfig::getItems(gift_->getItemCode()); !rewards.empty())
    contents_->setReward({rewards[0].type, rewards[0].id, rewards[0].amount * quantity});
  fullPrice_->setPrice(gift_->getItemInfo().giftWorth * quantity);
  // Free gifts are taken off before the cost is applied. With a cost of 30 and 2 free, a quantity
  // of 5 costs 90, and a quantity of 1 costs 0, which `PriceTip` shows as "free".
  offerPrice_->setPrice(gift_->getItemInfo().giftCost *
                        std::max<std::int64_t>(quantity - freeCount_.value_or(0), 0));
  if (freeCount_)
    vipLine_->setText(
        getString(105542, Cache::playerCache().getPlayerVip(), *freeCount_));  // VIP %s: %s are free
}
