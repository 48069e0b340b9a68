// The galleries of the test window, a file each.
#pragma once

#include "engine/scene/Node.h"

namespace UITests {

pv::Node::Ptr LabelTest();
pv::Node::Ptr RichTextTest();
pv::Node::Ptr TextInputTest();
pv::Node::Ptr TextAreaTest();
pv::Node::Ptr ImageTest();

pv::Node::Ptr ButtonTest();
pv::Node::Ptr ControlButtonTest();
pv::Node::Ptr ToggleButtonTest();
pv::Node::Ptr CheckBoxTest();
pv::Node::Ptr RadioButtonTest();
pv::Node::Ptr TabBarTest();
pv::Node::Ptr LayerStackTest();

pv::Node::Ptr ScrollViewTest();
pv::Node::Ptr PageViewTest();
pv::Node::Ptr PageTileViewTest();
pv::Node::Ptr TileListTest();
pv::Node::Ptr AdaptListTest();
pv::Node::Ptr AccordionTest();
pv::Node::Ptr BoxTest();

pv::Node::Ptr WindowTest();
pv::Node::Ptr AlertTest();
pv::Node::Ptr TipsTest();
pv::Node::Ptr ProgressBarTest();
pv::Node::Ptr NumericKeypadTest();
pv::Node::Ptr SliderTest();
pv::Node::Ptr ScrollBarTest();
pv::Node::Ptr SlideSwitchTest();
pv::Node::Ptr UIPublicTest();

/// A page of samples, in frames from the top of the page down.
class Gallery : public pv::Node {
 public:
  void build() override;
  /// What the whole page is about, if one caption can say it.
  void title(const std::string& text);
  /// A new frame. Samples go into the node that it gives, which is `WIDTH` × `height`.
  Ptr frame(const std::string& caption, double height);
  /// The same on a bright ground, for what is made to stand on a map.
  Ptr ground(const std::string& caption, double height);
  static constexpr pv::Color GROUND{188, 205, 160};
  /// A new frame of cells, `height` each: a sample in the middle of each, and its name below it.
  using Named = std::pair<const char*, Ptr>;
  void grid(const std::string& caption, const std::vector<Named>& samples, int columns, double height);
  static constexpr double WIDTH = 670;
  /// The middle of one of several columns, from 0.
  static constexpr double column(int index, int count) { return WIDTH * (index + 0.5) / count; }

 private:
  double top_ = 0;
};

/// Adds a sample on a dark ground with a rim, as lists have it in windows.
void addFramed(pv::Node& parent, const pv::Node::Ptr& sample);

/// A random number from `from` to `to`, both included.
int randomNumber(int from, int to);

}  // namespace UITests
