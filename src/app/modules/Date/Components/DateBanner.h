#pragma once

#include "engine/scene/Node.h"

/// A banner over the dimmed screen. Any tap closes it.
class DateBanner : public pv::Node {
 public:
  void build() override;

  static constexpr double MIDDLE = 375;
  /// A line of markup, centred on `x`.
  void addLine(double x, double y, const std::string& markup);
  /// The icon of experience, and the amount beside it.
  void addExperience(double x, double y, int amount);
  /// Positions count from the banner's lower left.
  void add(const Ptr& child) { plate_->addChild(child); }

 private:
  Ptr plate_;
};
