// The alert dialog: a text, up to three buttons, and a "don't ask again today" check box. Features open it
// through `AlertManager`.
#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/CheckBox.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"

namespace Alert {

inline constexpr const char *ALERT_YES_TEXT = "是", *ALERT_NO_TEXT = "否", *ALERT_CANCEL_TEXT = "取消";
std::string ALERT_NO_AGAIN_TEXT();

// The values of `Event::detail`, and the names of the dialog's parts
inline constexpr std::string_view ALERT_CLOSE = "close", ALERT_YES = "yes", ALERT_NO = "no",
                                  ALERT_CANCEL = "cancel", ALERT_NO_AGAIN = "no_again", ALERT_TITLE = "title",
                                  ALERT_CONTENT = "content", ALERT_BACK = "back",
                                  ALERT_INNER_SKIN = "inner_skin";

inline constexpr double ALERT_LR_GAP = 30,  // left and right of all
    ALERT_TM_GAP = 30,                      // from the title to the body
    ALERT_MB_GAP = 25,                      // from the body to what follows
    ALERT_BB_GAP = 31,                      // below the buttons
    ALERT_BLR_GAP = 35,                     // more, left and right of the body
    ALERT_BUTTON_GAP = 87,                  // between buttons
    ALERT_NO_GAP = 24,                      // between the check box and the buttons
    ALERT_BUTTON_WIDTH = PVUI::BUTTON_SIZE.width;

class Dialog;

struct Event {
  std::string_view detail;       // the button; empty when no button closed it
  std::optional<bool> no_again;  // whether the box is ticked, if there is one
  std::shared_ptr<Dialog> node;
};

struct Style {
  std::optional<PVUI::ButtonStyle> allBtn = {};  // the default for the next three
  std::optional<PVUI::ButtonStyle> yesBtn = {}, noBtn = {}, cancelBtn = {}, closeBtn = {};
  PVUI::SkinStyle bgSkin = {}, innerSkin = {};
  std::optional<PVUI::RichTextStyle> contentText = {};
  std::optional<PVUI::TextStyle> title = {};  // only its alignment is used; default: centred
  PVUI::CheckBoxStyle no_again = {};
};
Style ALERT_DEDAULT();
/// The overrides of the orange style.
Style ALERT_ORANGE();

struct Params {
  struct Margin {
    double left = 10, top = 12, right = 0, bottom = 0;
  };
  std::optional<double> x = {}, y = {};  // default: the screen centre
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::optional<std::string> title = {};
  bool titleCenter = true;
  Margin titleMargin = {};
  pv::Node::Ptr content = {};                   // the body, unless there is a text
  std::optional<std::string> contentText = {};  // markup
  double contentTextWidth = 0;                  // wrap width; 0: no wrapping
  bool yes = false, no = false, cancel = false, yes_no = false, yes_no_cancel = false, yes_cancel = false,
       no_cancel = false;
  std::string yesText = ALERT_YES_TEXT, noText = ALERT_NO_TEXT, cancelText = ALERT_CANCEL_TEXT;
  bool no_again = false;
  std::optional<std::string> no_againText = {};
  double no_again_x = ALERT_LR_GAP;
  std::string alertType = {};  // the key that a ticked box and a yes silence for today
  bool mask = false;
  bool isInnerBorderFrame = false, isOrangeStyle = false;
  double lr_gap = ALERT_LR_GAP, tm_gap = ALERT_TM_GAP, mb_gap = ALERT_MB_GAP, bb_gap = ALERT_BB_GAP,
         blr_Gap = ALERT_BLR_GAP, button_gap = ALERT_BUTTON_GAP, no_gap = ALERT_NO_GAP;
  Style style = {};
  /// Creates a custom node for the named part; return null for the default.
  std::function<pv::Node::Ptr(std::string_view part)> itemTemplate = {};
  pv::OwnedCallback<const Event&> onClose = {};  // gets any answer
  pv::OwnedCallback<> onYes = {}, onNo = {};
  bool noClose = false;  // stays open after a click
  std::function<void()> onEnter = {}, onExit = {};
  pv::Node::Ptr father = {};  // default: the top layer
};

/// Sized to fit its parts when it is built. It does not resize later. It goes when the owner of a callback
/// ends.
class Dialog : public pv::Widget {
 public:
  explicit Dialog(const Params& params);
  void build() override;

  /// Acts as if `sender` had been tapped.
  void onClose(const pv::Node* sender);
  void closeAlert() { onClose(nullptr); }
  const Ptr& getTitle() const { return title_; }
  const std::shared_ptr<pv::Widget>& getYesBtn() const { return yes_; }
  const std::shared_ptr<pv::Widget>& getNoBtn() const { return no_; }

 private:
  Ptr fromTemplate(std::string_view name) const;
  Ptr newTitle() const;
  Ptr newBody() const;
  std::shared_ptr<pv::Widget> newButton(std::string_view name, const PVUI::ButtonParams& params);
  std::shared_ptr<PVUI::CheckBox> newNoAgain() const;
  Ptr newPicture(std::string_view name, PVUI::SkinStyle Style::*skin) const;
  void addButtons();
  void arrange();

  Params params_;
  Ptr mask_, back_, inner_, row_, title_, body_;
  std::shared_ptr<pv::Widget> close_, yes_, no_, cancel_;
  std::shared_ptr<PVUI::CheckBox> noAgain_;
};

/// Shows a dialog. Before the scene has layers it is returned without a parent.
std::shared_ptr<Dialog> show(const Params& params = {});

}  // namespace Alert
