/*
 * Shows a text over the running scene, one window at a time. `Show` checks the settings, strips
 * the text and queues the rest of the work; `showNow` then finds the window through a weak pointer
 * or makes a new one, and hands it the text. The state does not own the window, so closing it or
 * dropping the scene can let it go.
 */
#include "app/modules/Test/TestUtil.h"

#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/ScrollView.h"
#include "app/globalvar/Settings.h"
#include "engine/core/MainQueue.h"
#include "engine/core/Runtime.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace TestUtil {
namespace {

constexpr double margin = 24, footer = 130;
constexpr int aboveAll = 1'000'000;

class TextWindow : public Node {
 public:
  void build() override {
    const Size screen = winSize();
    setName("error_window");
    addChild(PVUI::newMaskLayer({.alpha = 0.9}));
    scroll_ = PVUI::newScrollView({.x = margin,
                                   .y = footer,
                                   .width = screen.width - 2 * margin,
                                   .height = screen.height - footer - margin,
                                   .direction = ScrollView::Vertical});
    addChild(scroll_);
    label_ = PVUI::newLabel(
        {.width = screen.width - 2 * margin, .anchorPoint = PVUI::POINT_LEFT_TOP, .style = {.size = 18}});
    label_->setName("error_text");
    scroll_->addChild(label_);
    const auto close = PVUI::newButton(
        {.x = screen.width / 2, .y = footer / 2, .text = "关闭", .onClick = [this] { removeFromParent(); }});
    close->setName("error_close");
    addChild(close);
  }

  void setText(const std::string& text) {
    if (text == label_->getString()) return;  // an error in every frame must not undo the scrolling
    label_->setString(text);
    // The label hangs from its top left corner, so its y must be the height of the inner
    // container, read back after the new size is set.
    scroll_->setInnerContainerSize(label_->getContentSize());
    label_->setPositionY(scroll_->getInnerContainerSize().height);
  }

 private:
  std::shared_ptr<ScrollView> scroll_;
  std::shared_ptr<PVUI::Label> label_;
};

struct State {
  std::weak_ptr<TextWindow> window;
};

void showNow(const std::string& text) {
  const auto scene = Scene::running();
  if (!scene) return;
  auto window = moduleState<State>().window.lock();
  // A window can outlive its place on the screen while something still holds it, so one that is
  // not running is replaced.
  if (!window || !window->isRunning()) {
    window = make<TextWindow>();
    moduleState<State>().window = window;
    scene->addChild(window, aboveAll);
  }
  window->setText(text);
}

}  // namespace

void Show(const std::string& text) {
  if (!settings().DEBUG && !settings().KVT_DEBUG) return;
  std::string plain;
  // The pieces are joined with nothing between them, so a mark leaves no line break behind.
  for (const std::string& piece : StringUtil::split(text, "<br>")) plain += piece;
  std::erase(plain, '\r');
  // An error may arise while the scene is being walked through or replaced.
  MainQueue::later([plain] { showNow(plain); });
}

}  // namespace TestUtil
