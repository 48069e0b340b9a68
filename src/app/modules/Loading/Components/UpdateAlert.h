// The dialog of the update's screen. It needs nothing but pictures, since no part of the game runs yet.
#pragma once

#include <functional>
#include <string>

#include "engine/scene/Node.h"

namespace UpdateAlert {

struct Params {
  double x = 0, y = 0;
  double width = 440, height = 290;
  std::string text = {};  // its heading goes before a "#"
  std::function<void()> onConfirm = {};
  std::string confirmText = {};
  bool addCancel = false;
  std::function<void()> onCancel = {};
  std::string cancelText = {};
};
/// A tap on a button removes it first.
pv::Node::Ptr createAlert(const Params& params);

}  // namespace UpdateAlert
