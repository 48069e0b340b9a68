/*
 * Plays the shared cruise and its heart of two halves on the player's screen, while partners act
 * by direct calls, then checks the stroke filter alone. After the first, the screen cases get
 * their ride from rideWith. Whoever begins first has the right half, which decides each isLeft. A
 * case that drops the line enters again with the same role to find its ride.
 */
#include "DateTest.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"
#include "rules/friends/Friends.h"
#include "rules/scene/People.h"

using HeartScreens = DateTest;

namespace {

// Needs no touches and no stroke filter: the template is sent as it is, each coordinate cut to a
// whole number.
ITaskProxy::loveTaskTelepathy perfectHalf() {
  ITaskProxy::loveTaskTelepathy half;
  for (const Point dot : DateConfig::getConfigDots())
    half.points.push_back({static_cast<std::int16_t>(dot.x), static_cast<std::int16_t>(dot.y)});
  return half;
}

std::vector<Point> strokeOf(int count) {
  std::vector<Point> stroke;
  for (int i = 0; i < count; ++i) stroke.push_back({100 + 90 * std::sin(i * 0.1), 300.0 - i});
  return stroke;
}

}  // namespace

TEST_F(HeartScreens, OneOfTwoInvitersIsChosenAndDrawsFirst) {
  startStrolling(server());
  enterGame();
  dispatchEvent(DATE_GET_INVITED_PARTNERS);
  waitFor("beInvitedPanel");
  shoot("date/inviters");
  tap("答应[2]");
  waitFor("这就去", 12);
  wait(5);  // the inviter books a carriage
  picture("date/booked_for_you.png");
  tap("这就去");
  waitUntil([this] { return has("叫一声") || has("cruise"); });
  if (has("叫一声")) tap("叫一声");
  waitFor("cruise");
  wait(1);
  picture("date/ride_along_the_river.png");
  skipTime(35);
  waitFor("heartWindow");
  picture("date/draw_second.png");
  drawHalfHeart(/*isLeft=*/true);
  tapAndWait("heartWindow/发送");
  tap("dateAlert/取消");
  waitFor("heartResult");
  wait(3);
  picture("date/heart_second.png");
}

TEST_F(HeartScreens, WhoeverIsSlowerKeepsTheHalfThatHeHasBegun) {
  enterGame();
  OtherPlayer& stone = rideWith("石头");
  tapAndWait("cruise/心有灵犀");
  // His half arrives while the player's window is already open, so the player still draws the
  // right side, as the positions below confirm.
  stone.call(perfectHalf());
  wait();
  drawHalfHeart(/*isLeft=*/false);
  tapAndWait("heartWindow/发送");
  waitFor("heartResult");
  EXPECT_GT(find("heartResult/你的一半")->getPosition().x, find("heartResult/对方的一半")->getPosition().x);
}

TEST_F(HeartScreens, WhoeverComesBackCompletesTheHeart) {
  enterGame();
  Role& player = role();
  OtherPlayer& stone = rideWith("石头");
  befriend(player, stone.role());
  server().drop();
  wait();
  // Sent while the player is offline, so on his return the heart window opens without a tap and
  // leaves him the left half.
  stone.call(perfectHalf());
  enterGame(player);
  waitFor("heartWindow");
  drawHalfHeart(/*isLeft=*/true);
  tapAndWait("heartWindow/发送");
  waitFor("heartResult");
  const auto* friendship = Cache::firendSystemCache().getFriendInfoById(stone.role().id());
  EXPECT_EQ(stone.last<STelepathyResultInfo>().addSweetDegree, 9);
  EXPECT_EQ(friendship->friendly, 9u) << "what the banner promises";
  wait(1);
  EXPECT_FALSE(has("你和石头的情谊+9")) << "a tip would lie over the heart";
}

TEST_F(HeartScreens, ALostLineDoesNotEndTheRide) {
  enterGame();
  Role& player = role();
  OtherPlayer& stone = rideWith("石头");
  tapAndWait("cruise/心有灵犀");
  drawHalfHeart(/*isLeft=*/false);
  tapAndWait("heartWindow/发送");
  EXPECT_EQ(stone.last<STelepathyPushInfo>(), STelepathyPushInfo{});
  server().drop();
  wait();
  EXPECT_FALSE(stone.last<SLoveTaskPlayerOnlineStatus>().online);
  enterGame(player);
  waitFor("cruise");
  EXPECT_FALSE(dateCache().isInviter());
  EXPECT_EQ(dateCache().selfDots->size(), 46u);
  wait(2);
  shoot("date/back_again");
  EXPECT_FALSE(has("dateAlert"));

  EXPECT_THROW(stone.call(ITaskProxy::giveUpCruise{}), Refusal) << "an old question may still be open";
  wait();
  EXPECT_TRUE(has("cruise"));

  server().drop();
  // The first absence was short and the ride went on; after this long one it is over, and the
  // banner shows instead.
  skipTime(130);
  enterGame(player);
  waitFor("dateBanner");
  EXPECT_FALSE(has("cruise"));
}

TEST_F(HeartScreens, AHalfThatIsRefusedCanBeDrawnAgainQuicklyOrWithCare) {
  enterGame();
  rideWith("石头");
  server().replace([](Role&, const ITaskProxy::loveTaskTelepathy&) { refuse("河上起雾了"); });
  // If the template has 46 dots, 1.5 makes 67 moves and 5 about 224, both within the 51 to 260
  // points that filterDots accepts.
  for (const double movesPerDot : {1.5, 5.0}) {
    tapAndWait("cruise/心有灵犀");
    drawHalfHeart(/*isLeft=*/false, movesPerDot);
    tap("heartWindow/发送");
    waitFor("河上起雾了");
    tapAndWait("dateAlert/取消", 3);
  }
}

TEST(HeartStroke, HasAPointForEachOfTheTemplate) {
  for (const auto& [count, isAccepted] : {std::pair{50, false}, {51, true}, {260, true}, {261, false}})
    EXPECT_EQ(HeartStroke::filterDots(strokeOf(count), false).has_value(), isAccepted) << count;

  const auto stroke = strokeOf(200);
  std::vector<Point> mirrored;
  // Mirrors the same stroke for the left side. Both results must agree point by point, so
  // filterDots has to return a left half in the coordinates of the right one.
  for (const Point point : stroke) mirrored.push_back({HeartStroke::CANVAS.width - point.x, point.y});
  const auto right = HeartStroke::filterDots(stroke, false), left = HeartStroke::filterDots(mirrored, true);
  ASSERT_EQ(right->size(), 46u);
  for (std::size_t i = 0; i < right->size(); ++i)
    EXPECT_NEAR(Point::distance((*right)[i], (*left)[i]), 0, 1e-9);
}
