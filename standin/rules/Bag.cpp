/*
 * Keeps the stacks of a role in one bag for each type, and answers the client's requests to show,
 * enlarge, split, merge and empty them. Most functions work on a copy of the stacks and hand it to
 * `setStacks`, which stores it and tells the client the differences. A change made to a copy alone
 * therefore has no effect. The number of cells goes its own way, through `addCells`.
 */
#include "rules/Bag.h"

#include <charconv>

#include "Rules.h"
#include "config/Consts.h"
#include "config/Gems.h"
#include "config/Items.h"
#include "schema/binary/bag.h"
#include "schema/remote/bag.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

namespace standin {
namespace {

constexpr std::size_t PAGE_SIZE = 50;  // stacks
constexpr std::uint16_t FULL_DURABILITY = 100;
constexpr int WASHED_ATTRIBUTES = 4, WASHED_FROM_GRADE = 3;
constexpr int MAX_BOUGHT_CELLS = 200, CELL_PRICE = 2;  // ingots

struct Bags {
  std::map<EBagType, Bag> byType;
  SAVED(Bags, byType);
};

// The way to write to a bag; `bagOf` gives the same one for reading. Makes an empty bag when a
// type is first asked for.
Bag& editBag(Role& role, EBagType type) { return role.state<Bags>().byType[type]; }

/// Only the main bag is large enough to come in pages.
void pushBag(Role& role, EBagType type) {
  const auto& stacks = bagOf(role, type).stacks;
  const std::size_t pageSize = type == EBagType::ipBag ? PAGE_SIZE : stacks.size();
  std::size_t start = 0;
  // The test comes last, so an empty bag still sends one message, with a total of 0. A main bag of
  // 120 stacks goes out in three, which start at 0, 50 and 100.
  do {
    const std::size_t end = std::min(start + pageSize, stacks.size());
    role.send(ServerInitBagItem{.type = static_cast<std::uint8_t>(type),
                                .totalCount = static_cast<int>(stacks.size()),
                                .startIdx = static_cast<int>(start),
                                .userItem_list = {stacks.data() + start, stacks.data() + end}});
    start = end;
  } while (start < stacks.size());
}

void queryBag(Role& role, const ClientQueryItem& ask) {
  // Comes before the cast, since looking up a bag adds an entry for whatever type it is given.
  require(ask.type <= number(EBagType::ipTemp), "没有这个背包");
  pushBag(role, static_cast<EBagType>(ask.type));
}

void pushCapacity(Role& role) {
  role.push(Proto::Command::EGateCommand::ECmdGateBagCapacityChange,
            Proto::Game::SIntType{.value = capacityOf(role)});
}

void pushMainBag(Role& role) {
  pushBag(role, EBagType::ipBag);
  if (bagOf(role).extraCells > 0) pushCapacity(role);
}

void buyCells(Role& role, int cells) {
  // The limit holds for the whole capacity, with the cells a role has from the start: at 60 cells
  // it can buy 140 more, for 280 ingots. A negative number would turn the price around.
  require(cells > 0 && cells <= MAX_BOUGHT_CELLS - capacityOf(role), "不能再开启更多格子");
  // Paying comes first, so a role that can't pay gets no cells.
  take(role, {ingots(cells * CELL_PRICE)});
  addCells(role, cells);
}

void openCells(Role& role, const Proto::Game::IBagProxy::addBagCapacity& call) {
  require(call.posType == 0, "没有这个背包");
  buyCells(role, call.amount);
}

/// The client sends no count, which means one cell.
void enlargeBag(Role& role, const ClientEnlargeBag& ask) {
  require(ask.type == number(EBagType::ipBag), "没有这个背包");
  buyCells(role, ask.count == 0 ? 1 : ask.count);
}

/// The sample world has no items beyond those of the client's table.
ServerItemConfigInfo describeItems(Role&, const ClientItemConfigInfo&) { return {}; }

void deleteStack(Role& role, const ClientDelItem& ask) {
  // The client names only the stack, so the count comes from the bag and the whole stack goes.
  trade(role, {.takeStacks = {{.count = stackOf(role, ask.guid).baseData.count, .guid = ask.guid}}});
}

void splitStack(Role& role, const ClientBagSplit& ask) {
  Stack rest = stackOf(role, ask.guid);
  // Both parts keep at least one item.
  require(ask.count > 0 && ask.count < rest.baseData.count, "数量不对");
  // The new part goes first, since it needs a free cell and may be refused; the old stack is still
  // whole then. Splitting 3 from 10 adds a stack of 3, and then the old one becomes 7.
  putStack(role, newStack(role.world(), rowOf(rest).code(), ask.count));
  rest.baseData.count -= ask.count;
  putStack(role, rest);
}

/// Without guids it merges all that it can.
void mergeStacks(Role& role, const ClientBagMerge& ask) {
  const bool mergesAll = ask.srcSeries == 0 && ask.destSeries == 0;
  std::vector<Stack> stacks = bagOf(role).stacks;
  for (Stack& target : stacks) {
    CommItemBaseData& to = target.baseData;
    // Stacks that were emptied into an earlier one take nothing back.
    if (to.count == 0 || rowOf(target).isEquipment()) continue;
    for (Stack& source : stacks) {
      CommItemBaseData& from = source.baseData;
      // The addresses follow the order in the vector, so when all are merged, later stacks fill up
      // earlier ones and never the other way round.
      const bool isAsked =
          mergesAll ? &source > &target : from.guid == ask.srcSeries && to.guid == ask.destSeries;
      if (!isAsked || from.guid == to.guid || from.wItemId != to.wItemId) continue;
      // If a stack could hold 99, then 90 and 20 would become 99 and 11. The lower bound keeps a
      // target that is over the limit from giving items back.
      const auto moved =
          static_cast<std::uint16_t>(std::clamp<int>(Bag::MAX_STACK - to.count, 0, from.count));
      from.count -= moved;
      to.count += moved;
    }
  }
  // Only now, because erasing inside the loops would shift the stacks under their references.
  std::erase_if(stacks, [](const Stack& stack) { return stack.baseData.count == 0; });
  setStacks(role, EBagType::ipBag, std::move(stacks));
}

/// Moves the fish bag or the temporary bag into the main one, as far as that has room.
void collectBag(Role& role, const ClientGetItemToBag& ask) {
  const auto type = static_cast<EBagType>(ask.type);
  require(type == EBagType::ipFish || type == EBagType::ipTemp, "没有这个背包");
  // A copy, since `removeStack` changes the bag during the loop.
  const std::vector<Stack> stacks = bagOf(role, type).stacks;
  require(!stacks.empty(), "没有可以领取的物品");
  // A stack leaves its bag only once the main one has taken it. One that doesn't fit is passed
  // over, and a later one may still find room.
  for (const Stack& stack : stacks)
    if (tryToGive(role, item(rowOf(stack).code(), stack.baseData.count)))
      removeStack(role, stack.baseData.guid, type);
  require(bagOf(role, type).stacks.empty(), "背包放不下了，其余的还在原处");
}

}  // namespace

// The pointer is good only until the stacks change.
const Stack* Bag::find(std::int64_t guid) const {
  for (const Stack& stack : stacks)
    if (stack.baseData.guid == guid) return &stack;
  return nullptr;
}

std::int64_t Bag::count(int itemId) const {
  std::int64_t sum = 0;
  for (const Stack& stack : stacks)
    if (std::cmp_equal(stack.baseData.wItemId, itemId)) sum += stack.baseData.count;
  return sum;
}

const Bag& bagOf(Role& role, EBagType type) { return editBag(role, type); }

int capacityOf(Role& role, EBagType type) {
  // `at` throws for a type that the table of the constants doesn't cover.
  return consts().minGridCnt.at(static_cast<std::size_t>(type)) + bagOf(role, type).extraCells;
}

void addCells(Role& role, int cells, EBagType type) {
  editBag(role, type).extraCells += cells;
  if (type == EBagType::ipBag) pushCapacity(role);
}

const ItemRow& rowOf(std::int64_t itemId) {
  const ItemRow* row = srditemReader::getItemConfig(itemId);
  require(row, "没有这件物品");
  return *row;
}

// Returns a copy, so a change to it counts only after `putStack`.
Stack stackOf(Role& role, std::int64_t guid) {
  const Stack* stack = bagOf(role).find(guid);
  require(stack, "没有这件物品");
  return *stack;
}

std::int64_t toGuid(const std::string& uid) {
  std::int64_t guid = 0;
  // Text that is no number, or too large a one, leaves the 0. `World::newId` starts above 10000,
  // so no new stack has that guid.
  std::from_chars(uid.data(), uid.data() + uid.size(), guid);
  return guid;
}

// Uses up an id of the world but puts the stack in no bag; the caller does that.
Stack newStack(World& world, int itemId, int count) {
  const ItemRow& row = rowOf(itemId);
  Stack stack{.baseData = {.guid = world.newId(),
                           .wItemId = static_cast<std::uint32_t>(itemId),
                           .count = static_cast<std::uint16_t>(count),
                           .color = static_cast<std::uint8_t>(row.color)}};
  if (!row.isEquipment()) return stack;
  stack.dura = stack.maxDura = FULL_DURABILITY;
  // One hole less than the grade: grade 1 has none and grade 3 has two, as far as MAX_HOLES
  // allows.
  stack.inlayCanCount = static_cast<std::uint8_t>(std::clamp(row.color - 1, 0, Gems::MAX_HOLES));
  stack.hole.resize(stack.inlayCanCount);
  // The loop below divides by the number of attributes, so it must not be 0.
  if (row.color < WASHED_FROM_GRADE || row.washAttrs.empty()) return stack;
  for (std::size_t line = 0; line < WASHED_ATTRIBUTES; ++line) {
    // Starts again when the row has fewer than four: with three, the lines take 0, 1, 2 and 0.
    // Types and values alternate in one flat list, each value at half its maximum.
    const ItemRow::WashAttr& attr = row.washAttrs[line % row.washAttrs.size()];
    stack.bapList.insert(stack.bapList.end(), {attr.type, attr.maxValue / 2});
  }
  return stack;
}

void putStack(Role& role, const Stack& stack, EBagType type) {
  Bag bag = bagOf(role, type);
  // A known guid is replaced in its place and needs no free cell, so this works in a full bag too.
  if (const Stack* old = bag.find(stack.baseData.guid)) {
    bag.stacks[static_cast<std::size_t>(old - bag.stacks.data())] = stack;
  } else {
    require(std::ssize(bag.stacks) < capacityOf(role, type), "背包已满");
    bag.stacks.push_back(stack);
  }
  setStacks(role, type, std::move(bag.stacks));
}

Stack removeStack(Role& role, std::int64_t guid, EBagType type) {
  Bag bag = bagOf(role, type);
  require(bag.find(guid), "没有这件物品");
  const Stack stack = *bag.find(guid);
  // Compares whole stacks, guid included, so others of the same item stay.
  std::erase(bag.stacks, stack);
  setStacks(role, type, std::move(bag.stacks));
  return stack;
}

void setStacks(Role& role, EBagType bagType, std::vector<Stack> stacks) {
  Bag& bag = editBag(role, bagType);
  // Keeps the old stacks for comparison; the new ones are in place before any message goes out.
  const Bag before{.stacks = std::exchange(bag.stacks, std::move(stacks))};
  const auto type = static_cast<std::uint8_t>(bagType);
  for (const Stack& stack : before.stacks)
    if (!bag.find(stack.baseData.guid)) role.send(ServerDelItem{.guid = stack.baseData.guid, .type = type});
  for (const Stack& stack : bag.stacks) {
    const CommItemBaseData& base = stack.baseData;
    if (!before.find(base.guid)) {
      role.send(ServerAddItem{.type = type, .userItem = stack});
      continue;
    }
    Stack old = *before.find(base.guid);
    // Evens out the counts, so that the comparison below sees only other differences. A new count
    // alone sends just the short message; if the durability changes as well, both go out.
    if (std::exchange(old.baseData.count, base.count) != base.count)
      role.send(ServerItemCountChange{.guid = base.guid, .count = base.count, .type = type});
    if (old != stack) role.send(ServerItemInfoChange{.userEquip = stack, .type = type});
  }
}

void addBagRules(GameServer& server) {
  server.on(queryBag);
  server.on(openCells);
  server.on(enlargeBag);
  server.on(describeItems);
  server.on(deleteStack);
  server.on(splitStack);
  server.on(mergeStacks);
  server.on(collectBag);
  server.on([](Role& role, const ClientSortBag&) { pushMainBag(role); });  // the client sorts what it gets
  // On entry only the main bag is sent here; the client gets the others through `queryBag`.
  server.onEntry(Entry::bag, pushMainBag);
}

}  // namespace standin
