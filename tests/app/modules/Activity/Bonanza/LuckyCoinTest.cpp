/*
 * Plays the coin lottery, in which seven rolls fill eight slots and the number is then paid out.
 * The tests read the slots back from the node tree as a string with one sign per column, and
 * compare it with the progress that the server holds. Progress is either earned by tapping the
 * button or set with show(), which also waits for the page to follow. Since columns roll for a
 * while, the length of each wait decides whether a test sees a rolling or a settled column.
 */
#include "ActivityTest.h"
#include "app/modules/Activity/ActivityLuckyGo/LuckyGoRollItem.h"

using pv::Json;

namespace {

constexpr int LUCKY_COIN = 3210;

struct LuckyCoin : ActivityTest {
  /// The digits in their slots, with "?" for those to come and "~" for a column that rolls.
  std::string shownDigits() const {
    std::string digits;
    collect(*find("slots"), digits);
    return digits;
  }
  void show(const char* progress) {
    standin::setProgress(role(), activity(LUCKY_COIN), *pv::jsonDecode(progress));
    wait();
  }

 private:
  // Goes depth first, so the signs come in the order of the branches. A slot that is a question or
  // rolls yields one sign, and its labels are not read, as they would add digits that are still
  // moving.
  static void collect(const pv::Node& node, std::string& digits) {
    const auto* slot = dynamic_cast<const LuckyGoRollItem*>(&node);
    if (slot && slot->isQuestion()) {
      digits += '?';
    } else if (slot && slot->isAction()) {
      digits += '~';
    } else if (!node.caption().empty()) {
      if (!isRolledAway(node)) digits += node.caption();
    } else {
      for (const auto& child : node.branch()) collect(*child, digits);
    }
  }
  /// The next digit waits above the window.
  static bool isRolledAway(const pv::Node& label) {
    // Climbs to the slot around the label, so a caption must have a LuckyGoRollItem above it.
    const pv::Node* slot = label.getParent();
    while (!dynamic_cast<const LuckyGoRollItem*>(slot)) slot = slot->getParent();
    // The middle of the digit is compared with the window's upper edge, and y grows upwards.
    const pv::Rect digit = label.screenRect(), window = slot->screenRect();
    return digit.y + digit.height / 2 > window.y + window.height;
  }
};
using LuckyCoinScreens = LuckyCoin;

}  // namespace

TEST_F(LuckyCoin, RollsDigitByDigitAndPaysTheNumberOnce) {
  enterGame();
  openActivity(LUCKY_COIN);
  EXPECT_EQ(shownDigits(), "????????");
  // The seventh roll fills two slots, the last digit and the multiplier: seven taps, eight digits.
  for (int rolled = 1; rolled <= 7; ++rolled) {
    tap("area/button");
    tap("area/button");  // one request at a time
    wait();
    EXPECT_EQ(shownDigits()[static_cast<std::size_t>(rolled) - 1], '~');
    wait(3);
  }
  std::string digits;
  const Json progress = standin::progressOf(role(), activity(LUCKY_COIN));
  for (const Json& digit : progress["num"].list()) digits += digit.print();
  ASSERT_EQ(digits.size(), 8u);
  EXPECT_EQ(shownDigits(), digits);
  EXPECT_TRUE(has("还可摇0次"));

  // Seven digits times the eighth: 30718426 pays 3071842 * 6 = 18431052. Leading zeros count for
  // nothing.
  const std::int64_t prize = std::stoll(digits.substr(0, 7)) * (digits[7] - '0');
  // The second tap must leave the balance alone. It equals the prize exactly, so the player has to
  // start without coins.
  for (int taps = 0; taps < 2; ++taps) {
    tap("area/button");
    wait();
    EXPECT_EQ(standin::getProperty(role(), Define::PropertyIndex::P_COIN), prize);
  }
}

TEST_F(LuckyCoin, ShowsWhatIsLeftAndWhyNothingRolls) {
  enterGame();
  openActivity(LUCKY_COIN);
  show(R"({"condt": 3, "num": [4, 0, 9]})");
  EXPECT_EQ(shownDigits(), "409?????");
  tap("area/button");
  waitFor("暂时没有摇奖次数");
  // The count arrives as text here and is still understood: 10 - 7 digits = 3 left. The button
  // refuses all the same, because seven digits are complete.
  show(R"({"condt": "10", "num": [1, 2, 3, 4, 5, 6, 7]})");
  EXPECT_TRUE(has("还可摇3次")) << "but the multiplier is never asked for";
  wait(2);
  tap("area/button");
  waitFor("暂时没有摇奖次数");
  show(R"({"condt": 1})");
  EXPECT_EQ(shownDigits(), "????????") << "a new week has begun";
}

TEST_F(LuckyCoin, ARefusedRollCanBeRepeatedAndALeftOneIsShownAtTheReturn) {
  enterGame();
  openActivity(LUCKY_COIN);
  standin::saveProgress(role(), activity(LUCKY_COIN), Json().set("condt", 0));
  tap("area/button");
  waitFor("没有摇奖次数了");
  show(R"({"condt": 2})");
  tap("area/button");
  wait(1);
  EXPECT_EQ(shownDigits(), "~???????");
  // Leaves the page while the first column still rolls. On the return it must show its digit at
  // once, so the first open slot is at index 1.
  tap("集字有礼");
  tap("七星摇钱");
  wait();
  EXPECT_EQ(shownDigits().find_first_of("~?"), 1u);
  tap("area/button");
  wait(4);
  EXPECT_EQ(shownDigits().find('?'), 2u);
}

TEST_F(LuckyCoinScreens, RollingAndComplete) {
  enterGame(demoRole());
  openActivity(LUCKY_COIN);
  show(R"({"condt": 7, "num": [3, 0, 7]})");
  tap("area/button");
  wait(1.3);
  shoot("activity/lucky_coin_rolling");
  wait(3);
  show(R"({"condt": 7, "num": [3, 0, 7, 1, 8, 4, 2, 6], "hrc_get": 1})");
  wait(1);
  shoot("activity/lucky_coin_complete");
  show(R"({"condt": 7, "num": [3, 0, 7, 1, 8, 4, 2, 6], "hGRed": 1})");
  shoot("activity/lucky_coin_claimed");
}
