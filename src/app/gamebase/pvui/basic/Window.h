// The framed window that nearly every screen uses.
#pragma once

#include "app/gamebase/pvui/basic/Button.h"

namespace pv {
class Sprite;
}

namespace PVUI {

class Label;
class Window;

enum class WinTitleLayout { CENTER = 1, LEFT };

struct WindowStyle {
  std::string titleIcon = {};  // left of a title at the left
  SkinStyle bgSkin = {};
  ButtonStyle closeBtnSkin = {}, backBtnSkin = {};
  double closeBtnOpacity = 255;
};

/// The opening animation. The first option that is set is used; with none the window appears in the next
/// frame.
struct WindowAction {
  bool fromLeft = false, fromRight = false, fromBottom = false,
       fromTop = false;               // from an edge of the screen
  bool scale = false;                 // grows in place, or beside one of these:
  pv::Node::Ptr referNode = {};       // a node
  std::optional<pv::Rect> rect = {};  // a screen area
  double duration = 0.5;
};

struct WindowParams {
  std::optional<double> x = {}, y = {};  // default: the screen centre
  double width = 911, height = 636;
  pv::Point anchorPoint = POINT_CENTER;
  Text title = "", orangeTitle = "";  // the second one stands on a band of its own
  WinTitleLayout titleLayout = WinTitleLayout::LEFT;
  bool showCloseBtn = true, showBackBtn = false;
  bool blackScreen = false;  // modal: dims the screen and blocks its touches
  bool isOrangeStyle = false;
  bool isInnerBorderFrame = false,
       isBigInnerBorderFrame = false;  // the first leaves room for tabs at the left
  std::optional<int> innerBorderFrameStyle = {};
  std::optional<double> innerBorderFramePadding = {};  // the room for tabs
  pv::Node::Ptr borderFrame = {};                      // positioned relative to the window's centre
  WindowStyle style = {};
  Callback<Window&> onClose = {}, onBack = {};
  std::optional<WindowAction> actionParams = {};
};

/// Children go into its content node, above the frame, relative to the lower-left corner. A window wider than
/// the screen is scaled down to fit. Its buttons only call their callbacks: the owner removes the window.
class Window : public pv::Node {
 public:
  explicit Window(const WindowParams& params);
  void build() override;

  void setTitle(const Text& text);
  void setTitleIcon(const std::string& path);
  /// Resizes the frame around its centre. The touch area keeps its original size.
  void setContentSize(pv::Size size) override;
  pv::Size getInnerBackSize() const { return {made_.width - 24, made_.height - 56}; }
  /// The area inside the inner frame, in content coordinates.
  struct InnerFrameRect {
    double left = 15, bottom = 15, top = 0, right = 0, width = 0, height = 0, cx = 0, cy = 0;
  };
  InnerFrameRect getInnerFrameRect() const;
  /// Whether the window blocks touches from the nodes beneath.
  void setSwallowsTouches(bool flag);
  const std::shared_ptr<Button>& getCloseButton() const { return close_; }

  using Node::addChild;
  void addChild(const Ptr& child, std::int64_t z, std::int64_t tag) override {
    content_->addChild(child, z, tag);
  }
  void removeChild(const Ptr& child, bool cleanup = true) override { content_->removeChild(child, cleanup); }
  void removeAllChildren(bool cleanup = true) override { content_->removeAllChildren(cleanup); }
  std::vector<Ptr> getChildren() const override { return content_->getChildren(); }
  Ptr getChildByTag(std::int64_t tag) const override { return content_->getChildByTag(tag); }
  Ptr getChildByName(std::string_view name) const override { return content_->getChildByName(name); }

 private:
  void addBackground();
  void addTitles();
  void addButtons();
  void takeTouches();
  void arrange();
  double fitting() const;
  void open();
  void grow(const WindowAction& action);

  WindowParams params_;
  pv::Size made_;
  Ptr mask_, holder_, frame_, content_, innerFrame_;
  std::shared_ptr<pv::Sprite> background_, decoration_, band_, titleIcon_;
  std::shared_ptr<Label> title_;
  std::shared_ptr<Button> close_, back_;
};
std::shared_ptr<Window> newWindow(const WindowParams& params = {});

}  // namespace PVUI
