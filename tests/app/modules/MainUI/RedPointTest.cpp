/*
 * Checks red points at three levels: the stored settings, the single point on a node and the
 * warning on the player's head. Settings and warnings arrive as events, while a node's point is
 * managed by calling updateRedPoint() directly.
 */
#include "GameTest.h"
#include "Heard.h"
#include "app/managers/RedPointTipsManager.h"
#include "app/modules/Public/PublicEvents.h"
#include "app/modules/Public/ViewEvents.h"

using namespace RedPointTipsManager;
using EventDispatcher::dispatchEvent;
using RedPoints = GameTest;

TEST_F(RedPoints, EverySettingIsStoredAndAnnounced) {
  start();
  HeardNames updates(EventType::PUBLIC_RED_POINT_UPDATE);
  // A setting that was never made is nullopt, not false. Setting the same value twice still
  // announces it twice.
  EXPECT_EQ(getRedTip(10000), std::nullopt);
  dispatchEvent(EventType::PUBLIC_RED_POINT_SET, {10000, true});
  dispatchEvent(EventType::PUBLIC_RED_POINT_SET, {10000, true});
  EXPECT_EQ(getRedTip(10000), true);
  EXPECT_EQ(updates.take().size(), 2u);
}

TEST_F(RedPoints, ANodeHasOnePointThatKeepsItsPlace) {
  enterGame();
  const auto button = find("btn_bag");
  const auto point = updateRedPoint({.node = button, .visible = true, .text = "3"});
  EXPECT_EQ(find("imgRed/redNum")->caption(), "3");
  // A second call returns the existing point and ignores the new position, so it stays at {70,
  // 70}. Leaving out the text removes the number, and leaving out visible removes the point
  // itself.
  EXPECT_EQ(updateRedPoint({.node = button, .visible = true, .pos = pv::Point{1, 1}}), point);
  EXPECT_EQ(point->getPosition(), (pv::Point{70, 70}));
  EXPECT_FALSE(has("redNum"));
  EXPECT_EQ(updateRedPoint({.node = button}), nullptr);
  EXPECT_FALSE(has("imgRed"));
  EXPECT_THROW(updateRedPoint({}), pv::Error);
}

TEST_F(RedPoints, TheHeadShowsTheWarningOfTheNavigationBar) {
  enterGame();
  const auto isLit = [this] {
    return std::ranges::any_of(find("head_red_dot")->branch(), &pv::Node::isVisible);
  };
  EXPECT_FALSE(isLit());
  dispatchEvent(EventType::PUBLIC_RED_DOT, {"playerPlayerHead", true});
  EXPECT_TRUE(isLit());
}
