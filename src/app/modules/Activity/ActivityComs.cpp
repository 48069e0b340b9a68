/*
 * Builds the banners, captioned lines, prices, buttons and countdowns from which activity pages
 * are put together. A `new...` function makes the control and, where needed, hands it its text;
 * classes with a `build` method create their children there, so their setters rely on it having
 * run. Texts about an activity are first written from the `ActivityInfo` that the caller passes,
 * then kept current by asking the activity cache for the same id. Banners and period lines do so
 * through `onChange`, the countdown through `currentEndOf`. The widgets hold ids and copied values
 * rather than the `ActivityInfo` itself, so the caller need not keep it.
 */
#include "app/modules/Activity/ActivityComs.h"

#include "app/common/Date.h"
#include "app/common/GlobalUtil.h"
#include "app/common/HtmlUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCellReward.h"
#include "app/gamebase/pvui/extends/Particle.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Activity/ActivityCache.h"

using namespace pv;
using langReader::getString;
using PVUI::newLabel;

namespace ActivityComs {
namespace {

constexpr double TEXT_SIZE = 22;

std::shared_ptr<PVUI::Label> newArtLabel(const char* font, PVUI::LabelParams params) {
  params.style.font = UIPublic::artFont(font);
  return PVUI::newBMFontLabel(params);
}

// With the default height of 1 it serves to hold a column open to a given width.
Node::Ptr newSpacer(double width, double height = 1) {
  return PVUI::newNode({.width = width, .height = height});
}

/// The server may move the period of an activity and change its words while a banner shows them.
void onChange(Node& banner, const ActivityInfo& activity, std::function<void(const ActivityInfo&)> show) {
  // `known` is a copy, so the comparison still works after the cache has replaced the activity.
  // The lambda is mutable because it moves `known` forward with each change.
  const auto look = [known = activity.serverValue, show = std::move(show)]() mutable {
    // `ignoreLevel` finds the activity even if it is above the player's level, so its texts are
    // still followed.
    const ActivityPtr now = Cache::activityCache().getActivityById(known.id, ActivityCache::ignoreLevel);
    // If the activity is gone, the last texts stay. If `serverValue` is the same, `show` is not
    // called, which spares rebuilding the texts at each look.
    if (!now || now->serverValue == known) return;
    known = now->serverValue;
    show(*now);
  };
  banner.schedule(look, 0.2);
}

}  // namespace

// `newCommonTitle` takes an empty result to mean that there is no picture of that name.
std::string picture(std::string_view name) { return ResManager::getRes(ResType::ALL_ACTIVITY, name); }

// The look-up is made anew at each call, so a caller that wants to follow a moved end must call
// again and not keep the result.
std::int64_t currentEndOf(std::int64_t activityId, std::int64_t byDefault) {
  const ActivityPtr now = Cache::activityCache().getActivityById(activityId, ActivityCache::ignoreLevel);
  return now ? now->serverValue.endDt : byDefault;
}

// The larger of the two ratios makes the picture cover the whole place. A texture of 1000 x 200 in
// a place of 500 x 200 gives max(0.5, 1) = 1, so the part from x = 250, 500 wide, is shown. One of
// 500 x 400 in the same place also gives 1 and shows its upper 200. The image needs its final size
// before the call, since that is read here.
void keepProportions(PVUI::Image& landscape) {
  const Size whole = landscape.texture()->size(), place = landscape.getContentSize();
  // An empty texture would lead to a division by zero; the image is then left as it is.
  if (whole.width <= 0 || whole.height <= 0) return;
  const double scale = std::max(place.width / whole.width, place.height / whole.height);
  const double width = place.width / scale;
  // Dividing by the scale turns the size of the place into texture units. Only x is centred; y
  // stays 0, so the top of the picture is kept.
  landscape.setTextureRect({(whole.width - width) / 2, 0, width, place.height / scale});
}

// Both dates come from `serverValue`, the part that `onChange` compares, so a moved period does
// reach the text.
std::string periodText(const ActivityInfo& activity, int textId) {
  return getString(textId, createDate(activity.serverValue.startDt).asString(),
                   createDate(activity.serverValue.endDt).asString());
}

// The common banner

CommonTitle::CommonTitle(const CommonTitleParams& params)
    : Image({.width = params.width, .height = params.height, .style = {.src = picture(params.background)}}),
      params_(params) {}

void CommonTitle::build() {
  // Must come first: `keepProportions` reads the texture and size of the finished image.
  Image::build();
  keepProportions(*this);
  // The names are bound by position, not by name. A field that is added to `CommonTitleParams` or
  // moved in it has to be matched here; two swapped strings would still compile.
  const auto& [x, y, width, height, anchor, title, time, content, src, background] = params_;
  const auto avatar =
      PVUI::newSprite({.x = width - 4, .anchorPoint = PVUI::POINT_RIGHT_BOTTOM, .src = picture(src)});
  // Measured before `setScale`, hence the later factor `scale` wherever the person's width is
  // needed.
  const Size face = avatar->getContentSize();
  // The person is fitted to the height less 2. A picture of 400 x 288 in a banner of 726 x 146
  // gets 144 / 288 = 0.5 and takes up 200, which leaves 726 - 20 - 200 = 506 for the texts.
  const double scale = face.height > 0 ? (height - 2) / face.height : 1;
  avatar->setScale(scale);
  addChild(avatar);

  const auto heading = newArtLabel("activity_name", {.anchorPoint = PVUI::POINT_CENTER, .text = title});
  heading->setPosition(width / 2, height - 24);
  addChild(heading);
  // Half the heading plus a gap of 40: a heading 200 wide puts the ornaments 140 to the left and
  // right of the middle.
  const double side = heading->getContentSize().width / 2 + 40;
  for (const double direction : {-1.0, 1.0}) {
    const auto adorn = PVUI::newSprite(
        {.x = width / 2 + direction * side, .y = height - 24, .src = picture("common_title_adorn")});
    // The left ornament keeps its direction, the right one is mirrored.
    adorn->setScaleX(-direction);
    addChild(adorn);
  }

  // The texts end beside the person.
  const double textWidth = width - 20 - face.width * scale;
  // The anchor is the centre, so that turning the strip by 180 degrees leaves it over the same
  // area.
  const auto strip = PVUI::newSprite({.x = textWidth / 2,
                                      .y = height - 75,
                                      .width = textWidth,
                                      .height = 66,
                                      .anchorPoint = PVUI::POINT_CENTER,
                                      .src = picture("one_desc")});
  strip->setRotation(180);  // it fades towards the person
  addChild(strip);
  const auto newLine = [&](double top, const std::string& markup) {
    const auto line = PVUI::newRichText(
        {.x = 10, .y = top, .width = textWidth, .text = markup, .style = {.size = TEXT_SIZE, .outline = 2}});
    addChild(line);
    return line;
  };
  // `setTimeText` and `setContentText` use these two pointers without a check, so they may be
  // called only after `build`.
  time_ = newLine(height - 46, time);
  content_ = newLine(height - 78, content);
}

// Shows the texts as given. It does not follow an activity, unlike the overload below.
std::shared_ptr<CommonTitle> newCommonTitle(const CommonTitleParams& params) {
  return PVUI::newControl<CommonTitle>(params);
}

std::shared_ptr<CommonTitle> newCommonTitle(const ActivityInfo& activity, CommonTitleParams params) {
  if (params.title.empty()) params.title = activity.activityName;
  // The two names are tried separately, so a template may bring its own person, its own background
  // or both. Names chosen by the caller get the same suffix.
  for (std::string* name : {&params.src, &params.background}) {
    const std::string own = *name + "_" + std::to_string(static_cast<int>(activity.activeTemplate));
    if (!picture(own).empty()) *name = own;
  }
  // Time and description always come from the activity; what the caller put into these two fields
  // is overwritten.
  params.actTimeDesc = periodText(activity, 120297);            // time: from, to
  params.actContent = getString(120298, activity.description);  // description
  const auto title = newCommonTitle(params);
  // Only the two texts are renewed; heading and pictures stay as they were built. The raw pointer
  // avoids a callback that owns the very banner it is scheduled on.
  onChange(*title, activity, [title = title.get()](const ActivityInfo& now) {
    title->setTimeText(periodText(now, 120297));                // time: from, to
    title->setContentText(getString(120298, now.description));  // description
  });
  return title;
}

// Single lines

std::shared_ptr<UIPublic::Plate> newTitile(const TitleParams& params) {
  PVUI::ImageParams plate{.x = params.x, .y = params.y, .anchorPoint = params.anchorPoint};
  plate.style.src = picture("title_bg");
  return PVUI::newControl<UIPublic::Plate>(
      plate, UIPublic::newActivityNameLabel({.text = params.text, .style = params.style}));
}

// The text in the params is not used here; `newActivityContent` passes it to `setText`, which puts
// the caption before it.
ActivityContent::ActivityContent(const ActivityContentParams& params)
    : RichText({.width = params.width, .style = {.size = TEXT_SIZE, .outline = 2}}),
      isNotice_(params.isNotice) {}

// The caption is an inline picture in front of the markup, so it has to be added again with each
// new text. An empty text drops the caption as well.
void ActivityContent::setText(const PVUI::Text& text) {
  const char* caption = isNotice_ ? "activity_notice_text" : "activity_content_text";
  const std::string& markup = text.text();
  RichText::setText(markup.empty() ? "" : HtmlUtil::formatImage({.src = picture(caption)}) + markup);
}

std::shared_ptr<ActivityContent> newActivityContent(const ActivityContentParams& params) {
  const auto line = PVUI::newControl<ActivityContent>(params);
  line->setText(params.text);
  return line;
}

// Reads nothing from its params; `newActivityTime` hands the text to `setString`.
ActivityTime::ActivityTime(const ActivityTimeParams&) : Box(Row, PVUI::centeredRow(0)) {}

// Caption and label are made anew each time, since neither is kept in a field. The layout is then
// forced, so that the row already fits the new text when this returns.
void ActivityTime::setString(const std::string& text) {
  removeAllChildren();
  addChild(PVUI::newImage({.style = {.src = picture("activity_content_time_text")}}));
  const auto label = newArtLabel("action_time", {.text = text});
  addLayoutChild(label, {.gravity = Gravity::CenterVertical, .top = -3});
  setAutoSize(true);
  forceDoLayout();
}

std::shared_ptr<ActivityTime> newActivityTime(const ActivityTimeParams& params) {
  const auto line = PVUI::newControl<ActivityTime>(params);
  line->setString(params.text);
  return line;
}

std::shared_ptr<ActivityTime> newPeriod(const ActivityInfo& activity) {
  const auto line = newActivityTime({.text = periodText(activity, 120223)});  // from, to
  // Uses the same text id as the first display, so that a changed period keeps its wording.
  onChange(*line, activity,
           [line = line.get()](const ActivityInfo& now) { line->setString(periodText(now, 120223)); });
  return line;
}

// The head of the VIP gifts

std::shared_ptr<PVUI::Image> newTitleBg(const VipTitleParams& params) {
  const double height = params.isBig ? 177 : 150;
  const auto back = PVUI::newImage({.x = params.x,
                                    .y = params.y,
                                    .width = itemFullWidth,
                                    .height = height,
                                    .anchorPoint = params.anchorPoint,
                                    .style = {.src = picture("vip_title_back")}});
  // The size passed above is the area to be filled, so it must be set by now.
  keepProportions(*back);
  back->addChild(PVUI::newSprite({.x = itemFullWidth,
                                  .y = height,
                                  .anchorPoint = PVUI::POINT_RIGHT_TOP,
                                  .src = picture(params.isBig ? "box_2" : "box_1")}));
  return back;
}

std::shared_ptr<PVUI::Image> newVipGiftTitle(const ActivityInfo& itemData, const VipTitleParams& params) {
  const auto back = newTitleBg(params);
  const auto column = PVUI::newVBox({.margin = params.margin, .autoSize = true});
  // Holds the self-sizing column at the full page width. Without it the column would be only as
  // wide as its widest line, and left and centre would no longer refer to the page.
  column->addChild(newSpacer(itemFullWidth));
  column->addLayoutChild(newTitile({.text = itemData.activityName}),
                         {.gravity = Gravity::CenterHorizontal, .left = 10});
  column->addLayoutChild(newPeriod(itemData), {.gravity = Gravity::Left, .left = 10, .bottom = 8});
  // With 10 on the left and 585 of text, 139 of the 734 stay free on the right, where the box
  // picture hangs.
  column->addLayoutChild(newActivityContent({.width = 585, .text = itemData.description}),
                         {.gravity = Gravity::Left, .left = 10});
  column->setAutoSize(true);
  // Anchored at its top and placed 2 below the upper edge, the column grows downwards with a
  // longer description.
  column->setAnchorPoint(PVUI::POINT_CENTER_TOP);
  column->setPosition(itemFullWidth / 2, back->getContentSize().height - 2);
  back->addChild(column);
  return back;
}

// Rows

ItemHeadTitle::ItemHeadTitle(const HeadTitleParams& params)
    : Image({.style = {.src = ResManager::getRes(ResType::PUBLIC, "text_title_bg5"),
                       .scale9Rect = Insets{40, 40, 5, 5}}}),
      text_(params.text) {}

void ItemHeadTitle::build() {
  Image::build();
  const Size size = getContentSize();
  // Kept from before any text is set; `setString` measures against this width, not against the
  // current one.
  madeWidth_ = size.width;
  label_ = newLabel(
      {.x = 20, .y = size.height / 2, .anchorPoint = PVUI::POINT_LEFT_CENTER, .style = {.size = TEXT_SIZE}});
  addChild(label_);
  // Comes last because it needs both `label_` and `madeWidth_`.
  setString(text_);
}

// With a made width of 200, a text of 199 leaves the size alone and one of 200 sets it to 280. A
// later text below `madeWidth_` does not take the width back; one that reaches it sets the width
// anew from its own length.
void ItemHeadTitle::setString(const std::string& text) {
  label_->setText(text);
  const double width = label_->getContentSize().width;
  if (width >= madeWidth_) setSize(width + 80, getContentSize().height);
}

std::shared_ptr<ItemHeadTitle> newItemHeadTitle(const HeadTitleParams& params) {
  return PVUI::newControl<ItemHeadTitle>(params);
}

VipPrice::VipPrice(const VipPriceParams& params) : Box(Row, PVUI::centeredRow(7)), params_(params) {}

void VipPrice::build() {
  Box::build();
  // `isOriginal` chooses the caption here and the red line through the amount below, so the two
  // agree.
  addChild(newLabel({.text = getString(params_.isOriginal ? 120257 : 120258), .style = params_.style}));
  money_ = UIPublic::newMoneyText({.unit = UIPublic::EPriceUnit::EPriceUnitDiamond,
                                   .price = params_.price,
                                   .isRedLine = params_.isOriginal,
                                   .margin = 3,
                                   .style = {.moneyTextStyle = params_.style}});
  addChild(money_);
}

// Needs `money_` from `build`. The row is laid out again because a new amount may be wider or
// narrower than the old.
void VipPrice::setString(std::int64_t price) {
  money_->updateByInfo({.price = price});
  setAutoSize(true);
  forceDoLayout();
}

std::shared_ptr<VipPrice> newVipPrice(const VipPriceParams& params) {
  return PVUI::newControl<VipPrice>(params);
}

std::shared_ptr<PVUI::Image> newWingItemCell(const WingItemCellParams& params) {
  const auto wing = PVUI::newImage({.x = params.x,
                                    .y = params.y,
                                    .anchorPoint = params.anchorPoint,
                                    .style = {.src = ResManager::getRes(ResType::RECHARGE, "wing")}});
  const Size size = wing->getContentSize();
  const auto cell = newItemCellReward({.x = size.width / 2, .y = size.height / 2});
  if (params.reward) cell->setReward(*params.reward);
  // The strips are centred on the upper and lower edge of the cell: with a cell 100 high around y
  // = 80 they lie at 130 and 30. Half of each reaches into the cell, which covers it.
  const double side = cell->getContentSize().height;
  for (const bool isTop : {true, false}) {
    const auto strip = PVUI::newSprite({.x = size.width / 2,
                                        .y = size.height / 2 + (isTop ? side / 2 : -side / 2),
                                        .anchorPoint = PVUI::POINT_CENTER,
                                        .src = ResManager::getRes(ResType::RECHARGE, "descW")});
    strip->setRotation(isTop ? 0 : 180);
    wing->addChild(strip);
  }
  wing->addChild(cell);  // above the strips
  return wing;
}

// Buttons

namespace {

// Ties the grey look to `setEnabled`. As that is virtual, it also works through the
// `ControlButton` pointer that `newSpriteBtn` returns.
class SpriteBtn : public PVUI::ControlButton {
 public:
  using ControlButton::ControlButton;
  void setEnabled(bool on) override {
    ControlButton::setEnabled(on);
    setDiscolored(!on);
  }
};

}  // namespace

std::shared_ptr<PVUI::ControlButton> newSpriteBtn(const SpriteBtnParams& params) {
  const std::string back = params.bgSrc.empty() ? picture("orange_btn") : params.bgSrc;
  // Captures copies, because the button may ask for a face after `params` is gone. Each call
  // builds a new background with the caption in its middle.
  const auto newFace = [back, faces = params.dataSrc](const PVUI::Key& key) -> Node::Ptr {
    const auto* name = std::get_if<std::string>(&key);
    // A key that is not a string is looked up as an empty one. If no face has the key, the result
    // is null.
    const auto caption = std::ranges::find(faces, name ? *name : "", &SpriteFace::key);
    if (caption == faces.end()) return nullptr;
    const auto face = PVUI::newSprite({.src = back});
    const Size size = face->getContentSize();
    face->addChild(PVUI::newSprite({.x = size.width / 2, .y = size.height / 2, .src = caption->src}));
    return face;
  };
  // With the faces "get" and "done" and no `curFace`, the button starts with "get". The check for
  // an empty list protects `front()`; without any faces the key stays empty.
  const std::string first =
      params.curFace.empty() && !params.dataSrc.empty() ? params.dataSrc.front().key : params.curFace;
  return PVUI::newControl<SpriteBtn>(PVUI::ControlButtonParams{.x = params.x,
                                                               .y = params.y,
                                                               .anchorPoint = params.anchorPoint,
                                                               .createFace = newFace,
                                                               .curFace = first,
                                                               .onClick = params.onClick});
}

std::shared_ptr<UIPublic::PictureButton> newGetButton(const GetButtonParams& params) {
  // An empty text counts as not given, so the button can't be made without words this way.
  const auto button =
      UIPublic::newButtonType2({.x = params.x,
                                .y = params.y,
                                .anchorPoint = PVUI::POINT_CENTER,
                                .text = params.text.empty() ? getString(2081502) : params.text,  // claim
                                .onClick = params.onClick});
  button->showButtonEffect();
  return button;
}

// The time left

std::shared_ptr<PVUI::Label> newLeftTime(const LeftTimeParams& params) {
  PVUI::LabelParams look{
      .x = params.x, .y = params.y, .anchorPoint = params.anchorPoint, .style = params.style};
  // A style without a size gets the usual one; a size set by the caller is kept.
  if (!look.style.size) look.style.size = TEXT_SIZE;
  const auto label = newLabel(look);
  // Asks for the end at each run, so a moved end shows up without a new label. `endDt` serves
  // while the cache has no activity of that id.
  const auto show = [label = label.get(), id = params.activityId, end = params.endDt, text = params.textId] {
    const GlobalUtil::Span left = GlobalUtil::getTime(GlobalUtil::getLeftTime(currentEndOf(id, end)));
    label->setText(getString(text, left.day, left.hour, left.min, left.sec));
  };
  // The direct call below fills the label before it is returned, the schedule keeps it running,
  // and `Enter` renews it at once when it comes on stage.
  label->on(Node::Enter, show);
  label->schedule(show, 0);
  show();
  return label;
}

Node::Ptr newTimePlate(pv::Size banner, const ActivityInfo& activity) {
  constexpr pv::Size size{280, 34};
  const auto plate = PVUI::newImage({.x = banner.width - 6,
                                     .y = banner.height - 6,
                                     .width = size.width,
                                     .anchorPoint = PVUI::POINT_RIGHT_TOP,
                                     .style = {.src = picture("time")}});
  // Only the width was given above; this fixes both measures, so the plate is 280 x 34 whatever
  // its picture.
  plate->setSize(size.width, size.height);
  // The label's default anchor is its right centre, so the time ends 10 before the edge of the
  // plate and grows to the left.
  plate->addChild(newLeftTime({.x = size.width - 10,
                               .y = size.height / 2,
                               .endDt = activity.serverValue.endDt,
                               .activityId = activity.id}));
  return plate;
}

Node::Ptr newCommonTop(const CommonTopParams& params) {
  // The banner sits at x and y inside a node of its own, so a caller can move the node without
  // losing that offset.
  const auto top = PVUI::newNode();
  const double height = params.height.value_or(106);
  const auto banner = PVUI::newImage({.x = params.x,
                                      .y = params.y,
                                      .width = params.width,
                                      .height = height,
                                      .anchorPoint = PVUI::POINT_LEFT_TOP,
                                      .style = {.src = params.src.empty() ? picture("desc2") : params.src}});
  keepProportions(*banner);
  // With an activity the text moves down by 12 to make room for the time. In a banner 134 high it
  // is centred at 55 instead of 67, while the plate covers 94 to 128.
  banner->addChild(newArtLabel(params.font, {.x = 20,
                                             .y = height / 2 - (params.activity ? 12 : 0),
                                             .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                             .text = params.description}));
  // The activity is read only during this call, so the pointer need not stay valid afterwards.
  if (params.activity) banner->addChild(newTimePlate(banner->getContentSize(), *params.activity));
  top->addChild(banner);
  return top;
}

Node::Ptr createKaiFuActivityTitle(const ActivityInfo& activity, CommonTopParams params) {
  if (params.description.empty()) params.description = "这是个活动标题~";
  // Must be set here, as `newCommonTop` would otherwise take 106; the extra 28 gives the time
  // plate its room. A height from the caller is kept.
  if (!params.height) params.height = 134;
  // Replaces any activity that the caller put into the params, so the time left belongs to the
  // first argument.
  params.activity = &activity;
  return newCommonTop(params);
}

}  // namespace ActivityComs
