/*
 * Lays out a test page from the top down. The member top_ is a cursor holding the y below which
 * there is still room: build sets it, and title and frame lower it by what they use. build must
 * therefore run before anything is added, and blocks appear in the order of the calls. ground and
 * grid both go through frame and fill the node it returns. addFramed and randomNumber are free
 * helpers for the pages and leave the cursor alone.
 */
#include <random>

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/public/QuickCode.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/UITests/UITests.h"
#include "engine/core/Runtime.h"

using namespace pv;

namespace UITests {
namespace {

constexpr double tabs = 112, margin = 24, padding = 16, heading = 42, gap = 14;

// A default-constructed engine starts from the library's fixed seed, so its sequence is the same
// from one start to the next.
struct Dice {
  std::minstd_rand numbers;
};

}  // namespace

void Gallery::build() {
  setContentSize(winSize());
  // y grows upwards, so the strip kept free at the top is subtracted from the height.
  top_ = winSize().height - tabs;
}

void Gallery::title(const std::string& text) {
  const auto label = UIPublic::newUITestDescLabel(text);
  label->setPositionY(top_ - 9);
  label->setColor(PVUI::COLOR_GRAY_E);
  addChild(label);
  top_ -= 70;
}

// Returns the inner node, not the border, so callers place samples from the lower left corner of
// the padded area. The height is that of this area alone. With a caption, 90 becomes 90 + 16 + 42
// = 148, and the cursor drops by 162 with the gap. With an empty caption the heading shrinks to a
// second padding, so 110 becomes 142.
Node::Ptr Gallery::frame(const std::string& caption, double height) {
  const double whole = height + padding + (caption.empty() ? padding : heading);
  const auto frame =
      PVUI::newScale9Sprite({.x = margin,
                             .y = top_ - whole,
                             .width = winSize().width - 2 * margin,
                             .height = whole,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = {.src = ResManager::getUIRes(UIType::WINDOW, "border_frame3"),
                                       .scale9Rect = {10, 10, 10, 10}}});
  addChild(frame);
  frame->addChild(PVUI::newLabel({.x = padding,
                                  .y = whole - heading / 2,
                                  .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                  .text = caption,
                                  .style = {.color = PVUI::getColorType("text_title1")}}));
  auto samples = PVUI::newNode({.x = padding, .y = padding, .width = WIDTH, .height = height});
  frame->addChild(samples);
  top_ -= whole + gap;
  return samples;
}

Node::Ptr Gallery::ground(const std::string& caption, double height) {
  auto samples = frame(caption, height);
  // Added before the caller's samples so that it lies behind them.
  samples->addChild(PVUI::newLayerColor({.width = WIDTH, .height = height, .color = GROUND}));
  return samples;
}

void Gallery::grid(const std::string& caption, const std::vector<Named>& samples, int columns,
                   double height) {
  constexpr double nameHeight = 24;
  // Rounds up, so 7 samples in 3 columns need (7 + 2) / 3 = 3 rows. An empty list gives 0 rows and
  // a frame without cells. columns must be above zero.
  const int count = static_cast<int>(samples.size()), rows = (count + columns - 1) / columns;
  const auto cells = frame(caption, rows * height);
  for (int i = 0; i < count; ++i) {
    const auto& [name, sample] = samples[static_cast<std::size_t>(i)];
    // Row 0 belongs at the top while y grows upwards, hence the reversed row number: of 3 rows,
    // the first starts at 2 * height and the last at 0.
    const double x = column(i % columns, columns), bottom = (rows - 1 - i / columns) * height;
    sample->setAnchorPoint(PVUI::POINT_CENTER);
    // Centres the sample in the part of the cell above its name. In a cell 100 high the sample
    // sits at 62 and the name at 15.
    sample->setPosition(x, bottom + (height + nameHeight) / 2);
    cells->addChild(sample);
    cells->addChild(PVUI::newLabel({.x = x,
                                    .y = bottom + nameHeight / 2 + 3,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .text = name,
                                    .style = {.size = 15, .color = PVUI::COLOR_GRAY_9}}));
  }
}

// Size, position and anchor are read once, so the sample must have its final ones before the call.
// The anchor is a fraction of the size: a sample 200 wide, centred on x = 300, gets a border from
// 300 - 100 - 8 = 192 that is 216 wide. The border is added first to stay behind the sample.
void addFramed(Node& parent, const Node::Ptr& sample) {
  constexpr double rim = 8;
  const auto [width, height] = sample->getContentSize();
  const Point anchor = sample->getAnchorPoint();
  parent.addChild(
      PVUI::newScale9Sprite({.x = sample->getPositionX() - anchor.x * width - rim,
                             .y = sample->getPositionY() - anchor.y * height - rim,
                             .width = width + 2 * rim,
                             .height = height + 2 * rim,
                             .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                             .style = {.src = ResManager::getUIRes(UIType::WINDOW, "border_frame2"),
                                       .scale9Rect = {10, 10, 10, 10}}}));
  parent.addChild(sample);
}

int randomNumber(int from, int to) {
  // Both ends can be drawn, and from must not exceed to. The engine lives in the module state, so
  // successive calls continue one sequence.
  return std::uniform_int_distribution(from, to)(moduleState<Dice>().numbers);
}

}  // namespace UITests
