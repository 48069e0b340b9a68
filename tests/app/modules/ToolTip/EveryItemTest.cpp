// Shows every item of the sample world as the game does, without the gallery's sample answers.
#include "ToolTipTest.h"
#include "app/modules/Player/Pack/PackCache.h"
#include "app/modules/ToolTip/ToolTipSamples.h"

using namespace ToolTipSamples;

namespace {

class EveryItem : public ToolTipTest {
 protected:
  // The demo role takes the place of a new one, so that its level and its bag give the tooltips
  // something to work on.
  EveryItem() { enter(demoRole()); }

  // Shows the source in the kind of tooltip that its cell names. A cell that names none makes
  // value() throw, which fails the test.
  void showOwnTip(const std::shared_ptr<ItemCell>& source) { show(source->getTipType().value(), source); }
};

}  // namespace

TEST_F(EveryItem, HasATidyTooltipAsAReward) {
  for (const ItemRow& row : srditemReader::all()) {
    SCOPED_TRACE(row.name);
    // Empty options leave the cell without a type, which is why no buttons are expected.
    showOwnTip(cell(ItemData(row.id), {}));
    EXPECT_NE(head().find(row.name), std::string::npos);
    EXPECT_NE(content(), "");
    EXPECT_EQ(buttons(), "");
    EXPECT_EQ(problems(), std::vector<std::string>{});
  }
}

TEST_F(EveryItem, SurvivesHostileExtras) {
  constexpr const char* HOSTILE[] = {
      "[not JSON",
      R"({"strengthen":2147483647,"e_s":-9,"e_e_h1":7,"e_e_h2":{"e_e_l":1e300},"e_rune":[21001,-1,"<b>",{}],
          "je_ln":2147483647,"je_sln":-5,"je_sn":99,"me_level":-2,"me_star":"x","f_level":1e9,"f_swnum":2147483647})"};
  // Hostile extras are tried on the first item of each pair of tooltip type and category, since
  // later ones with the same pair would repeat the case.
  std::set<std::pair<ToolTipType, int>> seen;
  for (const ItemRow& row : srditemReader::all()) {
    if (!seen.emplace(ItemData(row.id).getTipType(), row.category).second) continue;
    for (const char* extras : HOSTILE) {
      showOwnTip(cell(item(row.id, INT_MAX, extras), {.cellType = ItemCellType::EQUIPMENT_CHAT_PANEL}));
      EXPECT_TRUE(isShown()) << row.name;
    }
  }
}

// The fixture fails on any error of the client or the server.
TEST_F(EveryItem, InTheBagHasButtonsThatWork) {
  for (const ItemRow& row : srditemReader::all()) {
    SCOPED_TRACE(row.name);
    const auto stacks = Cache::packCache().backPackCache.getItemsByCode(row.id);
    // An item that the bag lacks is shown as a stack of two that the bag does not know.
    const auto inBag = cell(stacks.empty() ? item(row.id, 2) : stacks.front());
    showOwnTip(inBag);
    for (const std::string& caption : StringUtil::split(buttons(), " ")) {
      if (caption.empty()) continue;
      // A tap closes the tooltip, so it is shown afresh for each caption.
      showOwnTip(inBag);
      if (!has("funNode/" + caption)) continue;  // an earlier button has changed the item
      // The prefix limits the search to the button area, as the caption may also occur in the
      // text.
      tap("funNode/" + caption);
      EXPECT_FALSE(isShown()) << caption;
      wait(0.1);
    }
  }
}
