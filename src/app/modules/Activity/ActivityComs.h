// The widgets that activity pages share. Their sizes are fixed, since pages count on them.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/ControlButton.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/public/MoneyText.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/gamebase/pvui/public/Plates.h"
#include "app/modules/Activity/ActivityInfo.h"

namespace ActivityComs {

inline constexpr double itemWidth = 726;      // a row
inline constexpr double itemFullWidth = 734;  // the page
inline constexpr double viewHeight = 573;
inline constexpr double listHeight = 860;  // the page, if it has a long list

/// A picture of the group of activities.
std::string picture(std::string_view name);
/// Lets a landscape fill the size of its image without being stretched: what is too much is cut off at both
/// sides or at the foot.
void keepProportions(PVUI::Image& landscape);

/// When the activity of that id ends, which the server may move; the default if there is none any more.
std::int64_t currentEndOf(std::int64_t activityId, std::int64_t byDefault);
/// "YYYY-MM-DD hh:mm:ss" of the start and the end, in a text with two arguments.
std::string periodText(const ActivityInfo& activity, int textId);

struct CommonTitleParams {
  double x = 0, y = 0;
  double width = itemWidth, height = 146;
  pv::Point anchorPoint = PVUI::POINT_LEFT_TOP;
  std::string title = {};
  std::string actTimeDesc = {}, actContent = {};  // markup
  // Names of pictures in the group of activities
  std::string src = "common_title_avatar";  // the person
  std::string background = "common_title_bg";
};
/// The banner at the top of most pages: title, time and description beside a person.
class CommonTitle : public PVUI::Image {
 public:
  explicit CommonTitle(const CommonTitleParams& params);
  void build() override;
  void setTimeText(const std::string& markup) { time_->setText(markup); }
  void setContentText(const std::string& markup) { content_->setText(markup); }

 private:
  CommonTitleParams params_;
  std::shared_ptr<PVUI::RichText> time_, content_;
};
std::shared_ptr<CommonTitle> newCommonTitle(const CommonTitleParams& params);
/// The banner of an activity, with `title` as its heading, else the activity's own. Pictures that are listed
/// as "common_title_bg_8" and "common_title_avatar_8" replace the usual ones for the template 8.
std::shared_ptr<CommonTitle> newCommonTitle(const ActivityInfo& activity, CommonTitleParams params = {});

struct TitleParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::string text = {};
  PVUI::TextStyle style = {};
};
std::shared_ptr<UIPublic::Plate> newTitile(const TitleParams& params = {});

struct ActivityContentParams {
  double x = 0, y = 0, width = itemWidth;
  pv::Point anchorPoint = PVUI::POINT_LEFT_TOP;
  std::string text = {};  // markup
  bool isNotice = false;
};
/// A description behind its caption. Without a text it is empty.
class ActivityContent : public PVUI::RichText {
 public:
  explicit ActivityContent(const ActivityContentParams& params);
  void setText(const PVUI::Text& text = "") override;

 private:
  bool isNotice_;
};
std::shared_ptr<ActivityContent> newActivityContent(const ActivityContentParams& params = {});

struct ActivityTimeParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  std::string text = {};
};
/// A time behind its caption.
class ActivityTime : public PVUI::Box {
 public:
  explicit ActivityTime(const ActivityTimeParams& params);
  void setString(const std::string& text);
};
std::shared_ptr<ActivityTime> newActivityTime(const ActivityTimeParams& params = {});
/// When that activity begins and ends.
std::shared_ptr<ActivityTime> newPeriod(const ActivityInfo& activity);

struct VipTitleParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_TOP;
  bool isBig = false;
  double margin = 0;  // between the lines
};
std::shared_ptr<PVUI::Image> newTitleBg(const VipTitleParams& params = {});
/// The same with the activity's name, time and description.
std::shared_ptr<PVUI::Image> newVipGiftTitle(const ActivityInfo& itemData, const VipTitleParams& params = {});

struct HeadTitleParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_TOP;
  std::string text = {};
};
/// The head of a row. It grows with a long text, and stays so.
class ItemHeadTitle : public PVUI::Image {
 public:
  explicit ItemHeadTitle(const HeadTitleParams& params);
  void build() override;
  void setString(const std::string& text);

 private:
  std::string text_;
  double madeWidth_ = 0;
  std::shared_ptr<PVUI::Label> label_;
};
std::shared_ptr<ItemHeadTitle> newItemHeadTitle(const HeadTitleParams& params = {});

struct VipPriceParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  std::int64_t price = 0;
  bool isOriginal = false;  // the former price, struck through
  PVUI::TextStyle style = {};
};
class VipPrice : public PVUI::Box {
 public:
  explicit VipPrice(const VipPriceParams& params);
  void build() override;
  void setString(std::int64_t price = 0);

 private:
  VipPriceParams params_;
  std::shared_ptr<UIPublic::MoneyText> money_;
};
std::shared_ptr<VipPrice> newVipPrice(const VipPriceParams& params = {});

struct WingItemCellParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::optional<Reward> reward = {};
};
std::shared_ptr<PVUI::Image> newWingItemCell(const WingItemCellParams& params);

struct SpriteFace {
  std::string key, src;  // the picture of the caption
};
struct SpriteBtnParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::string bgSrc = {};  // default: the orange button
  std::vector<SpriteFace> dataSrc = {};
  std::string curFace = {};  // default: the first
  PVUI::Callback<PVUI::ControlButton&> onClick = {};
};
/// A button whose captions are pictures. `setFace` changes the caption. It is grey while it is disabled.
std::shared_ptr<PVUI::ControlButton> newSpriteBtn(const SpriteBtnParams& params);

struct GetButtonParams {
  double x = 0, y = 0;
  std::string text = {};  // default: "claim the reward"
  PVUI::Callback<PVUI::ControlButton&> onClick = {};
};
/// The button that claims a reward. Running sparks frame it; `showButtonEffect(true)` hides them.
std::shared_ptr<UIPublic::PictureButton> newGetButton(const GetButtonParams& params);

struct LeftTimeParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_RIGHT_CENTER;
  std::int64_t endDt = 0;
  std::int64_t activityId = 0;  // follows the end of that activity, which the server may move
  int textId = 120208;          // days, hours, minutes, seconds
  PVUI::TextStyle style = {};
};
/// The time until `endDt`, while it is on stage.
std::shared_ptr<PVUI::Label> newLeftTime(const LeftTimeParams& params);
/// The time left on a plate, for the upper right corner of a banner of that size.
pv::Node::Ptr newTimePlate(pv::Size banner, const ActivityInfo& activity);

struct CommonTopParams {
  double x = 3, y = 570, width = 723;  // from its upper left corner
  std::optional<double> height = {};   // default: 106; with the time of an open-server activity 134
  std::string description = {};
  const char* font = "activity_loop_title";
  std::string src = {};                    // default: "desc2"
  const ActivityInfo* activity = nullptr;  // shows the time left
};
pv::Node::Ptr newCommonTop(const CommonTopParams& params);
/// The banner of the open-server activities.
pv::Node::Ptr createKaiFuActivityTitle(const ActivityInfo& activity, CommonTopParams params = {});

}  // namespace ActivityComs
