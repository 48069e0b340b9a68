/*
 * Builds an item description and updates it twice with partial data, checking that texts from
 * earlier calls stay on the screen.
 */
#include "Toolkit.h"
#include "app/gamebase/item/ItemDescription.h"

using ItemDescriptions = Toolkit;

TEST_F(ItemDescriptions, AnUpdateKeepsWhatItDoesNotName) {
  const auto head =
      put(UIPublic::newItemDescription({.x = 100,
                                        .y = 600,
                                        .vboxLabelParams = {.dataProvider = {{.value = "武器"}}},
                                        .dataProvider = {.name = "柴刀"}}));
  // Taken before both updates, so the last check only asks that the description has grown wider
  // since it was built.
  const double width = head->getContentSize().width;
  head->updateDataProvider({.item = newItemCellData({.itemData = ItemData(20049, 12)})});
  EXPECT_TRUE(app.has("柴刀") && app.has("武器") && app.has("12"));

  head->updateDataProvider({.infoDataProvider = {{.value = "湖滩上拾来的材料"}}});
  EXPECT_TRUE(app.has("柴刀") && app.has("湖滩上拾来的材料") && app.has("12"));
  EXPECT_GT(head->getContentSize().width, width);
}
