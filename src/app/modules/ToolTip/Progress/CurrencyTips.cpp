/*
 * Builds two tooltips about expedition currencies. The first turns the player's progress into a
 * range of tollgate ids, adds up their rewards by currency and draws one line for each sum. The
 * second describes the currency of a single tollgate. Both look tollgates up by id and cope with
 * ids that are not found.
 */
#include "app/modules/ToolTip/Progress/CurrencyTips.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/queries/ExpeditionQueries.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"

using namespace pv;

namespace {

using SumsByUnit = std::map<int, std::int64_t>;

// Limits the loop over ids in ToolTipCurrency, whatever number arrives.
constexpr int MAX_TOLLGATE = 10'000;  // the ids come from the server

// A range of tollgates, both ends included, and the heading that goes with it. If first is above
// last, the range is empty.
struct Span {
  int first, last;
  int textId;
};

// Both ids are brought into the range from 0 to MAX_TOLLGATE before they are compared, so negative
// numbers count as none.
Span spanOf(const CurrencyTip& progress) {
  const int passed = std::clamp(progress.latestPassedId, 0, MAX_TOLLGATE);
  const int collected = std::clamp(progress.lastestRewardId, 0, MAX_TOLLGATE);
  if (passed == 0) return {0, 0, 109622};               // none passed yet
  if (collected == passed) return {1, passed, 109621};  // earned so far
  // With 16 passed and 5 collected, the range is 6 to 16. Tollgate 5 is left out because it has
  // been paid already.
  return {collected + 1, passed, 109620};               // ready to collect
}

/// `number` counts from 1.
std::string currencyImage(int number) {
  return ResManager::getRes(ResType::EXPEDITION_HOLISOM, formatText("currency%d", number));
}

// Lines go from the top down by rising unit, the order of the map. Three sums give a height of 168
// and centres at 153, 97 and 41. No sums give a block of size zero.
Node::Ptr newSums(const SumsByUnit& sums) {
  constexpr double rowHeight = 56, imageRight = 50, labelLeft = imageRight + 10;
  const auto block = PVUI::newNode();
  Size size{0, rowHeight * static_cast<double>(sums.size())};
  double centre = size.height - 15;
  for (const auto& [unit, sum] : sums) {
    // Units count from 0 but the pictures from 1, hence the added 1.
    block->addChild(PVUI::newSprite({.x = imageRight,
                                     .y = centre,
                                     .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                                     .src = currencyImage(unit + 1)}));
    const auto amount = PVUI::newLabel({.x = labelLeft,
                                        .y = centre - 6,
                                        .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                        .text = formatText("X %d", sum),
                                        .style = {.size = 20, .color = Color{0xff, 0xde, 0x00}}});
    block->addChild(amount);
    // The width of a label is known only once it is made, so the widest line is found along the
    // way and the block gets its size after the loop.
    size.width = std::max(size.width, labelLeft + amount->getContentSize().width);
    centre -= rowHeight;
  }
  block->setContentSize(size);
  return block;
}

Node::Ptr newCurrencyName(const std::string& src, const std::string& currencyName) {
  const auto image = PVUI::newSprite({.anchorPoint = PVUI::POINT_LEFT_CENTER, .src = src});
  const auto name = PVUI::newLabel({.anchorPoint = PVUI::POINT_LEFT_CENTER, .text = currencyName});
  // The name starts 5 to the right of the picture, and both are centred on a line slightly taller
  // than the picture.
  const double nameLeft = image->getContentSize().width + 5, height = image->getContentSize().height + 3;
  image->setPosition(0, height / 2);
  name->setPosition(nameLeft, height / 2);

  const auto line = PVUI::newNode({.width = nameLeft + name->getContentSize().width, .height = height});
  line->addChild(image);
  line->addChild(name);
  return line;
}

/// The chapter in a tollgate's name: all up to the first blank, and that too.
std::string chapterOf(const std::string& tollgateName) {
  // If there is no blank, the whole name is returned.
  const std::size_t blank = tollgateName.find(' ');
  return blank == tollgateName.npos ? tollgateName : tollgateName.substr(0, blank + 1);
}

}  // namespace

void ToolTipCurrency::fill(const CurrencyTip& progress, ToolTipProvider& tip) {
  const auto [first, last, textId] = spanOf(progress);
  SumsByUnit sums;
  // Unknown ids add nothing. A currency seen for the first time starts at 0, so only currencies
  // that occur in the range get a line.
  for (int id = first; id <= last; ++id)
    if (const auto tollgate = featureQueries<ExpeditionQueries>().getExpeditionTollgateInfo(id))
      sums[tollgate->rewardUnit] += tollgate->reward;

  tip.head.richText({.text = langReader::getString(109619, progress.latestPassedId)});  // passed %s tollgates
  tip.head.label({.text = langReader::getString(textId)});
  tip.content.add([sums] { return newSums(sums); }, {.top = 10});
}

void ToolTipCurrencyDesc::fill(const CurrencyDescTip& input, ToolTipProvider& tip) {
  const auto tollgate = featureQueries<ExpeditionQueries>().getExpeditionTollgateInfo(input.id);
  // Cancels the tooltip for an unknown id, and the return keeps the code below from reading a
  // missing tollgate.
  tip.isCancelled = !tollgate;
  if (!tollgate) return;

  // Rounds up so that the last tollgate of a chapter still belongs to it. The divisor is a double
  // because a division of whole numbers would drop the fraction before it could be rounded.
  const auto chapter =
      static_cast<int>(std::ceil(input.id / double{ExpeditionQueries::TOLLGATES_PER_CHAPTER}));
  tip.head.add(
      [chapter, name = tollgate->currencyName] { return newCurrencyName(currencyImage(chapter), name); });
  tip.content.richText({.text = langReader::getString(109624, tollgate->currencyDesc)});     // use: %s
  tip.content.richText({.text = langReader::getString(109625, chapterOf(tollgate->name))});  // source: %s
}
