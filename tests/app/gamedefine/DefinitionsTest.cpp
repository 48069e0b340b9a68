/*
 * Holds the shared enums to fixed values: the asserts stop the build when a member moves, while
 * the tests run two lookups by text. findView turns a view's name into its UIMap value, and
 * checkNotchPhone turns a phone's model into a height.
 */
#include <gtest/gtest.h>

#include "app/gamedefine/client/ActivityIconType.h"
#include "app/gamedefine/client/AlertType.h"
#include "app/gamedefine/client/NotchPhones.h"
#include "app/gamedefine/client/UIMap.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "app/gamedefine/server/SystemParamDef.h"

using namespace Define;

// The server counts these; a name added in the wrong place shifts all behind it.
static_assert(number(PropActor::P_MAX_ACTOR) == 113 && number(PropMonster::P_MAX_MONSTER) == 56);
static_assert(number(EAwardType::qatFish) == 17 && number(ETIMETYPE::itEquipMax) == 29);
static_assert(number(ESkillRangeType::scOppositeRow) == 15 && number(EVILLAHOUSETYPE::statue) == 13);
static_assert(4 == EMoneyType::mtYuanbao && ECondType::ctTalent == 35);

TEST(Definitions, TablesNameViewsAsTheCodeDoes) {
  EXPECT_EQ(findView("GUILD_FATE_VIEW"), UIMap::GUILD_FATE_VIEW);
  EXPECT_EQ(findView("SHOP_BUY_CONFIRM"), UIMap::SHOP_BUY_CONFIRM);
  EXPECT_EQ(findView("SHARE_OPENVIEW"), findView("SHARE_VIEW"));
  // Case counts: the same name in capitals is found above, and this one gives nullopt.
  EXPECT_EQ(findView("guild_fate_view"), std::nullopt);
}

TEST(Definitions, NotchPhonesAreFoundByPartsOfTheirNames) {
  const struct {
    const char* model;
    int height;
  } cases[] = {{"iPhone XR", 50},   {"HUAWEI P20", 80},     {"Huawei Nova 3e ANE-AL00", 90},
               {"XIAOMI MI 8", 85}, {"OPPO K1 PBCM30", 75}, {"win32", 0},
               {"LG G7 Special", 0}};
  // A model that matches no entry gives 0, as win32 and the LG one do.
  for (const auto& phone : cases) EXPECT_EQ(checkNotchPhone(phone.model), phone.height) << phone.model;
}
