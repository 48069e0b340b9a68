// Text in mixed styles, with inline nodes.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/TextStyle.h"
#include "engine/widgets/Widget.h"

namespace pv {

class Label;

/// A text, an inline node, or a line break. Text is shown literally, never parsed as markup.
struct RichElement {
  std::string text = {};
  TextStyle style = {};
  int flags = 0;  // a bit mask of `TextFlag`
  Node::Ptr node = {};
  bool newLine = false;
};

/// Lines are as high as their tallest element. With a width the elements wrap, and the size is that width ×
/// the height of the lines; without one it is the size of the lines.
class RichText : public Widget {
 public:
  void pushBackElement(RichElement element);
  void removeAllElements();
  /// Lays out immediately; otherwise layout runs before the next draw.
  void formatText();

  void setVerticalSpace(double space);
  void setHorizontalAlignment(HAlign alignment);
  /// Sets the width at which the text wraps. The height is ignored.
  void setContentSize(Size size) override;
  std::string caption() const override;

 protected:
  void layOut() override;

 private:
  void changed();

  std::vector<RichElement> elements_;
  std::vector<Node::Ptr> labels_;
  double width_ = 0, space_ = 0;
  HAlign alignment_ = HAlign::Left;
  bool stale_ = false;
};

}  // namespace pv
