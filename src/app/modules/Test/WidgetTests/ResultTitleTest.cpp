/*
 * Builds a page with the winning title, the failing title and a grid of ten medals, each made for
 * another tollgateIndex.
 */
#include "app/gamebase/pvui/public/CopyWidget.h"
#include "app/modules/Test/WidgetTests/WidgetTests.h"

using namespace pv;
using namespace UIPublic;

namespace WidgetTests {

Node::Ptr ResultTitleTest() {
  auto gallery = make<Gallery>();
  gallery->frame("createWinTitle", 230)->addChild(createWinTitle({.x = Gallery::WIDTH / 2, .y = 110}));
  gallery->frame("createFailTitle", 230)->addChild(createFailTitle({.x = Gallery::WIDTH / 2, .y = 115}));

  // The caption repeats the index as text, so the two must be changed together. The values rise by
  // 8 from 1 to 49 and then jump to 85, 95 and 140.
  const std::pair<const char*, int> stages[] = {{"1", 1},   {"9", 9},   {"17", 17}, {"25", 25}, {"33", 33},
                                                {"41", 41}, {"49", 49}, {"85", 85}, {"95", 95}, {"140", 140}};
  std::vector<Gallery::Named> medals;
  for (const auto& [name, stage] : stages)
    medals.emplace_back(name, newHolisomMedal({.tollgateIndex = stage, .offsetX = 60, .offsetY = 72}));
  gallery->grid("newHolisomMedal: tollgateIndex", medals, 5, 176);
  return gallery;
}

}  // namespace WidgetTests
