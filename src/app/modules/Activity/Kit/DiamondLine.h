#pragma once

#include "app/gamebase/pvui/basic/Label.h"

/// A text with a diamond behind it, such as the amount that the player has spent.
class DiamondLine : public pv::Node {
 public:
  void build() override;
  void setText(const std::string& text);
  double width() const;

 private:
  std::shared_ptr<PVUI::Label> label_;
  Ptr diamond_;
};
