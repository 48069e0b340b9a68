// The stack of pages in a module's window.
#pragma once

#include <map>

#include "app/gamebase/pvui/Style.h"
#include "app/modules/Public/WindowEvents.h"
#include "engine/scene/Node.h"

namespace UIPublic {

struct WindowPage {
  std::function<pv::Node::Ptr(const WindowPageArgs& args)> creator;
  bool hideOther = true;  // false: shown together with the top page
};

struct WindowStackParams {
  double x = 0, y = 0, width = 0, height = 0;
  std::optional<pv::Point> anchorPoint = {};
  ModuleType moduleType = {};
  std::map<std::string, WindowPage> dataProvider = {};  // by key
  WindowPageArgs args = {};                             // the first page
};

/// Follows `PUBLIC_OPEN_WINDOW_LAYER`, `PUBLIC_CLOSE_WINDOW_LAYER` and `PUBLIC_OPEN_MODULE` of its module,
/// and closes the module when the last page goes. Its children hold a page each, and are named by the keys.
class WindowStack : public pv::Node {
 public:
  explicit WindowStack(WindowStackParams params) : params_(std::move(params)) {}
  void build() override;

 private:
  void push(const WindowPageArgs& args);
  void pop(const std::string& key);
  std::int64_t topZ() const;
  void showTop();

  WindowStackParams params_;
  std::int64_t nextZ_ = 1;
};
std::shared_ptr<WindowStack> newWindowStack(const WindowStackParams& params);

}  // namespace UIPublic
