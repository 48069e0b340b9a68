// Fishing at the table's spots: a cast takes a bait, and the catch goes into the fish bag.
#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "config/Items.h"
#include "config/Scenes.h"
#include "rules/LifeSkills.h"
#include "rules/scene/Encounters.h"
#include "rules/scene/Occupation.h"
#include "rules/scene/Riding.h"
#include "rules/scene/Stage.h"
#include "rules/scene/Walking.h"
#include "schema/binary/chat.h"
#include "schema/binary/lifeskill.h"

namespace standin {
namespace {

constexpr EBagType FISH_BAG = EBagType::ipFish;
constexpr int ROD = 27001, BASKET = 27002, SHOPKEEPER = 618;
constexpr int DAILY_BAIT = 20, EXP_PER_CATCH = 10;

// Saved with the role. `baitDay` is the day of the last free bait, not of the last cast.
struct Tackle {
  std::map<int, Stack> worn;  // by `ETIMETYPE`
  int baitDay = 0;
  SAVED(Tackle, worn, baitDay);
};

// Lives only as long as the session. A line goes from `in` to `cast`, by the timer to `bitten`,
// and through reelIn back to `in`. `bite` means something only while the line is out.
struct Angler {
  enum class Line { in, cast, bitten };
  bool isAtSpot = false;
  Line line = Line::in;
  Timers::Id bite = 0;
};
using Line = Angler::Line;

void giveToFishBag(Role& role, const std::vector<Cost>& items) {
  trade(role, {.give = items, .to = FISH_BAG});
}

// Tackle

ServerRepFishingEquipInfo listTackle(Role& role, const ClientReqFishingEquipinfo&) {
  const auto& worn = role.state<Tackle>().worn;
  ServerRepFishingEquipInfo info;
  // Both parts are always listed, with id 0 for one that is not worn.
  for (const int part : {number(ETIMETYPE::itFishRod), number(ETIMETYPE::itFishBasket)})
    info.fishingEquipList.push_back({.part = static_cast<std::uint8_t>(part),
                                     .id = worn.contains(part) ? worn.at(part).baseData.wItemId : 0});
  return info;
}

/// The worn basket adds cells to the fish bag.
void fitBasket(Role& role) {
  const auto& worn = role.state<Tackle>().worn;
  const auto basket = worn.find(number(ETIMETYPE::itFishBasket));
  const int cells = basket == worn.end() ? 0 : rowOf(basket->second).buffId;
  // Only the difference is added. With a basket of 10 cells the first call adds 10, a second adds
  // 0, and after the basket is off the next adds -10. That is why it can run after each change and
  // at each entry.
  addCells(role, cells - bagOf(role, FISH_BAG).extraCells, FISH_BAG);
}

void takeOff(Role& role, std::int64_t part) {
  auto& worn = role.state<Tackle>().worn;
  // The number comes from the client with 64 bits, so it has to fit an int before it is narrowed.
  require(std::in_range<int>(part) && worn.contains(static_cast<int>(part)), "没有装备这件渔具");
  if (part == number(ETIMETYPE::itFishBasket)) {
    const int without = capacityOf(role, FISH_BAG) - bagOf(role, FISH_BAG).extraCells;
    // Less, not equal, because the basket itself needs a cell. With 30 cells, 10 of them from the
    // basket, 20 remain, so at most 19 stacks may lie there.
    require(std::ssize(bagOf(role, FISH_BAG).stacks) < without, "鱼篓里还装着东西");
  }
  putStack(role, worn.at(static_cast<int>(part)), FISH_BAG);
  worn.erase(static_cast<int>(part));
}

void putOn(Role& role, std::int64_t guid) {
  const Stack* stack = bagOf(role, FISH_BAG).find(guid);
  require(stack, "没有这件物品");
  const ItemRow& row = rowOf(*stack);
  require(row.itemType == ETIMETYPE::itFishRod || row.itemType == ETIMETYPE::itFishBasket, "这不是渔具");
  // Takes one piece even if the stack holds more. It leaves before the old one comes back, which
  // may free the cell that one needs. `stack` must not be used after this, but `row` belongs to
  // the table.
  trade(role, {.takeStacks = {{.count = 1, .guid = guid}}, .from = FISH_BAG});
  auto& worn = role.state<Tackle>().worn;
  if (worn.contains(row.itemType)) giveToFishBag(role, {item(rowOf(worn.at(row.itemType)).code())});
  // What is worn is a new stack of the same item, with a guid of its own.
  worn[row.itemType] = newStack(role.world(), row.code());
}

ServerRepFishingEquipInfo changeTackle(Role& role, const ClientReqFishingEquip& ask) {
  const TackleMove move{ask.flag};
  require(move == TackleMove::putOn || move == TackleMove::takeOff, "没有这个操作");
  if (move == TackleMove::putOn)
    putOn(role, ask.guid);
  else
    takeOff(role, ask.guid);
  // After either move, since the cells follow from what is worn now.
  fitBasket(role);
  return listTackle(role, {});
}

// A cast

/// Bait that was bought or won lies in the main bag, and a cast takes it from the fish bag.
void moveBait(Role& role) {
  const Cost bait = item(fishingconfig::BAIT, bagOf(role).count(fishingconfig::BAIT));
  const Trade move{.take = {bait}, .give = {bait}, .to = FISH_BAG};
  // All of the bait moves or none. If the fish bag has no room, it stays where it is and the cast
  // goes on with what the fish bag holds.
  if (bait.count > 0 && canTrade(role, move)) trade(role, move);
}

void reelIn(Role& role) {
  Angler& angler = role.session<Angler>();
  // Makes a second call harmless: with the line already in, nothing is released or sent. The line
  // is marked first, so a call that came back here from below would end at once.
  if (std::exchange(angler.line, Line::in) == Line::in) return;
  release(role);
  // Otherwise a bite could still come to a line that is in.
  role.server().cancel(angler.bite);
  role.send(ServerRepFishingOver{});
}

ServerRepFishingReading cast(Role& role, const ClientReqFishing&) {
  Angler& angler = role.session<Angler>();
  require(angler.isAtSpot, "这里不能钓鱼");
  require(angler.line == Line::in, "钓竿已经抛出去了");
  require(role.state<Tackle>().worn.contains(number(ETIMETYPE::itFishRod)), "请先在技艺的钓鱼中装备钓竿");
  moveBait(role);
  // Without bait the cast is refused here, before the role is occupied or the line goes out.
  trade(role, {.take = {item(fishingconfig::BAIT)}, .from = FISH_BAG});
  // reelIn goes along as the way to end the cast when something else interrupts it.
  occupy(role, reelIn);
  angler.line = Line::cast;
  // The timer only reports the bite. Which fish it is gets drawn in pullIn.
  angler.bite = role.after(fishingconfig::fishTime(), [](Role& self) {
    self.session<Angler>().line = Line::bitten;
    self.send(ServerRepFishingFinish{});
  });
  return {};
}

int drawCatch(Role& role) {
  const auto& catches = fishingconfig::catches();
  std::vector<std::int64_t> weights;
  // Fish above the role's skill get weight 0 instead of being left out, so that the picked index
  // still fits `catches`. Weights of 50, 30 and 5 become 50, 30 and 0 if the third is too hard.
  for (const auto& fish : catches)
    weights.push_back(fish.level <= lifeSkillLevel(role, LifeSkill::FISHING) ? fish.weight : 0);
  return catches[pickByWeight(role.server().dice, weights)].itemId;
}

void pullIn(Role& role, const ClientReqFishingFinish&) {
  require(role.session<Angler>().line == Line::bitten, "还没有鱼上钩");
  const int caught = drawCatch(role);
  // Comes before reelIn: if the bag is full, the line stays bitten, and the role can make room and
  // pull again. That pull draws anew.
  require(tryToGive(role, item(caught), FISH_BAG), "鱼篓满了，鱼还在钩上");
  reelIn(role);
  practiseLifeSkill(role, LifeSkill::FISHING, EXP_PER_CATCH);
  role.tip("钓到了" + rowOf(caught).name);
}

/// The shopkeeper buys the whole catch for what it is said to be worth.
void sellCatch(Role& role, const NpcTalkedTo& talk) {
  if (talk.npcId != SHOPKEEPER) return;
  Trade sale{.from = FISH_BAG};
  std::int64_t worth = 0;
  for (const auto& fish : fishingconfig::catches()) {
    // Kinds that the role has none of go in with count 0 and add nothing to the price: 3 fish at
    // 20 and 2 at 50 make 160.
    sale.take.push_back(item(fish.itemId, bagOf(role, FISH_BAG).count(fish.itemId)));
    worth += sale.take.back().count * rowOf(fish.itemId).sellPrice;
  }
  // Nothing to sell, so talking to the shopkeeper stays without a trade or a message.
  if (worth == 0) return;
  sale.give = {coins(worth)};
  trade(role, sale);
  const std::string price = std::to_string(worth) + "银币";
  role.tip("鱼获卖了" + price);
  // The tip is soon gone.
  role.send(ServerSendChat{.channelId = number(EChannelId::ciChannelAll),
                           .content = "这篓鱼我全收了，" + price + "，点一点",
                           .name = scenesReader::findNpcInfo(SHOPKEEPER)->name,
                           .sex = number(ESexType::enSexBoy)});
}

// The spots

bool standsAtSpot(Role& role) {
  const Stage& stage = stageOf(role);
  const pv::Point tile = stage.terrain.tileOf(positionOf(role));
  // The distance is counted in tiles and includes the edge: with a reach of 3, the third tile
  // still counts.
  return std::ranges::any_of(fishingconfig::spots(), [&](const fishingconfig::Spot& spot) {
    return spot.scene == stage.scene.id && tilesBetween(tile, pointOf(spot)) <= spot.reach;
  });
}

/// Nobody has to buy bait: a role finds some at its first visit of a day.
void topUpBait(Role& role) {
  // Fills up to the daily number: 13 left means 7 more, and with 20 or more the day is used up
  // without a gift. Bait in the main bag does not count, as it is moved over only afterwards.
  const std::int64_t missing = DAILY_BAIT - bagOf(role, FISH_BAG).count(fishingconfig::BAIT);
  if (int& day = role.state<Tackle>().baitDay; isNewDay(day)) {
    day = today();
    if (missing > 0) giveToFishBag(role, {item(fishingconfig::BAIT, missing)});
  }
  moveBait(role);
}

/// Nobody fishes from a carriage.
void onMoved(Role& role) {
  const bool isAtSpot = !isRiding(role) && standsAtSpot(role);
  // Runs at every walk, so the client hears only of a change.
  if (std::exchange(role.session<Angler>().isAtSpot, isAtSpot) == isAtSpot) return;
  if (isAtSpot) topUpBait(role);
  role.send(ServerRepAllowFishing{.flag = isAtSpot});
}

/// Whoever fishes past midnight need not leave and come back for the new day's bait.
void onDayBegun(Role& role, const DayBegun&) {
  const Angler& angler = role.session<Angler>();
  if (!angler.isAtSpot) return;
  topUpBait(role);
  if (angler.line == Line::in) role.send(ServerRepAllowFishing{.flag = true});  // the button shows the bait
}

/// A client that has just entered the game knows of no spot, so it is told in any case.
void onSceneEntered(Role& role, const SceneEntered&) {
  // Forgetting the spot makes onMoved see a change and send the message again.
  if (standsAtSpot(role)) role.session<Angler>().isAtSpot = false;
  onMoved(role);
}

void packTackle(Role& role, const RoleCreated&) {
  // Given only if the item is neither in the fish bag nor worn, so a repeated event adds no second
  // one.
  for (const int itemId : {ROD, BASKET})
    if (bagOf(role, FISH_BAG).count(itemId) == 0 &&
        !role.state<Tackle>().worn.contains(rowOf(itemId).itemType))
      putStack(role, newStack(role.world(), itemId), FISH_BAG);
}

void equipDemoRole(Role& role, const DemoRoleCreated&) {
  if (!role.state<Tackle>().worn.empty()) return;
  // A copy, because putOn changes the bag during the loop.
  const std::vector<Stack> tackle = bagOf(role, FISH_BAG).stacks;
  for (const Stack& piece : tackle) putOn(role, piece.baseData.guid);
  fitBasket(role);
  giveToFishBag(role, {item(ROD), item(fishingconfig::BAIT, DAILY_BAIT)});
  // The weight serves as the number too, so the demo role has the most of what bites most often.
  for (const auto& fish : fishingconfig::catches()) giveToFishBag(role, {item(fish.itemId, fish.weight)});
}

}  // namespace

void addFishingRules(GameServer& server) {
  server.on(listTackle);
  server.on(changeTackle);
  server.on(cast);
  server.on(pullIn);
  server.on([](Role& role, const ClientReqFishingInterrupt&) { reelIn(role); });
  // Walking, getting in and getting out all lead to onMoved, because each can change whether the
  // role may fish.
  server.listen([](Role& role, const WalkBegan&) { onMoved(role); });
  server.listen([](Role& role, const GotIn&) { onMoved(role); });
  server.listen([](Role& role, const GotOut&) { onMoved(role); });
  server.listen(onSceneEntered);
  server.listen(onDayBegun);
  server.onEntry(Entry::other, fitBasket);
  server.listen(sellCatch);
  server.listen(packTackle);
  server.listen(equipDemoRole);
}

}  // namespace standin
