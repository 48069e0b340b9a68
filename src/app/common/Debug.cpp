/*
 * Writes values to the log, lists the stack and outlines nodes. What `print` does depends on the
 * settings: without `DEBUG` it returns at once.
 */
#include "app/common/Debug.h"

#include "app/globalvar/Settings.h"
#include "engine/core/Log.h"
#include "engine/core/Traceback.h"
#include "engine/nodes/DrawNode.h"

namespace Debug {

void print(std::initializer_list<StringUtil::Argument> values) {
  const Settings& set = settings();
  if (!set.DEBUG || values.size() == 0) return;
  auto first = values.begin();
  // With a filter set, the first value has to equal it and is left out of the line. With 0, every
  // line passes and a leading number is printed too.
  if (set.PRINT_TYPE > 0) {
    if (first->number() != set.PRINT_TYPE) return;
    ++first;
  }
  std::string line;
  if (set.PRINT_WITH_FILE_LINE) {
    const auto frames = pv::Traceback::here(1).frames();
    line = "print from: " + (frames.empty() ? "" : frames.front()) + "\n";
  }
  for (; first != values.end(); ++first) line += first->text() + " ";
  pv::Log::line(line);
}

std::string getTraceback(int fromLevel) {
  std::string text;
  // A negative level counts as 0.
  for (const auto& frame : pv::Traceback::here(1 + std::max(fromLevel, 0)).frames())
    text += (text.empty() ? "" : "\r\n") + frame;
  return text;
}

void debugUI(const pv::Node::Ptr& node) {
  if (!node) throw pv::Error("debugUI(): node is unavailable");
  // Finds the drawing of an earlier call, which is cleared and reused instead of piling up. The
  // value needs more than 32 bits.
  constexpr std::int64_t TAG = 9231287464;
  auto drawing = std::dynamic_pointer_cast<pv::DrawNode>(node->getChildByTag(TAG));
  if (!drawing) node->addChild(drawing = pv::make<pv::DrawNode>(), 0, TAG);
  drawing->clear();
  const auto [width, height] = node->getContentSize();
  const pv::Point anchor = node->getAnchorPoint();
  constexpr pv::Color RED{255, 0, 0};
  drawing->drawRect({0, 0, width, height}, RED);
  drawing->drawDot({anchor.x * width, anchor.y * height}, 5, RED);
}

}  // namespace Debug
