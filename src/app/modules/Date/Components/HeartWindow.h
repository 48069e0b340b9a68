#pragma once

#include <vector>

#include "app/gamebase/pvui/basic/Window.h"
#include "schema/remote/task.h"

class HeartLine;

/// Takes a finger's stroke as one half of a heart and sends it to the partner. Whoever draws first gets the
/// right half.
class HeartWindow : public pv::Node {
 public:
  explicit HeartWindow(bool isSecond) : isSecond_(isSecond) {}
  void build() override;

  /// The window of the result: both halves and how well they match. Closing it calls `onClose`.
  static pv::Node::Ptr newResult(const Proto::Game::STelepathyResultInfo& info,
                                 std::function<void()> onClose);

 private:
  void addCanvas();
  void extend(pv::Point point);
  void send();

  bool isSecond_;
  std::shared_ptr<PVUI::Window> window_;
  Ptr reference_;
  std::shared_ptr<HeartLine> line_;
  std::vector<pv::Point> stroke_;
  bool isNewStroke_ = false;  // the finger has come down, and not yet touched the canvas
};
