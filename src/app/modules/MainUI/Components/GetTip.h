#pragma once

#include "app/modules/MainUI/NodeTipEvents.h"

/// A small panel that offers a new item. It removes itself after its button, or a tap outside it.
class GetTip : public pv::Node {
 public:
  explicit GetTip(GetTipParams params) : params_(std::move(params)) {}
  void build() override;

 private:
  void closeOnOutsideTap();
  void addItem();
  Ptr newCaption() const;

  GetTipParams params_;
};
