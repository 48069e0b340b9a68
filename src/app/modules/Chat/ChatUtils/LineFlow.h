#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/scene/Node.h"

/// Places labels and elements in a container, left to right and line by line downwards.
class LineFlow {
 public:
  struct Params {
    pv::Point start = {};  // the lower left corner of the first piece
    double contentWidth = 0;
    double contentOffsetX = 0;  // where further lines start
    double xGap = 0, yGap = 0;
    double lineH = 0;
  };
  LineFlow(pv::Node& container, const Params& params)
      : container_(container), params_(params), position_(params.start) {}

  pv::Point position() const { return position_; }
  double height() const { return params_.lineH - position_.y; }

  void newLine();
  /// Adds each text as a label, on a new line from the second on. Leaves out a lone punctuation mark, unless
  /// it ends a line that has begun.
  void addLines(const std::vector<std::string>& lines, const PVUI::TextStyle& style);
  /// Adds the node at the position, after a line break if it does not fit.
  void addElement(const pv::Node::Ptr& node);
  /// The same for a text of several lines, which extends downwards.
  void addBlock(const pv::Node::Ptr& node);

 private:
  void breakBefore(const pv::Node& node);
  void add(const pv::Node::Ptr& node);

  pv::Node& container_;
  Params params_;
  pv::Point position_;
};
