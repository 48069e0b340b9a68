#include "rules/Bag.h"

#include "Rules.h"
#include "config/Consts.h"
#include "config/Items.h"
#include "schema/binary/bag.h"

namespace standin {
namespace {

constexpr std::size_t PAGE_SIZE = 50;  // stacks
constexpr std::uint16_t FULL_DURABILITY = 100;

struct Bags {
  std::map<EBagType, Bag> byType;
  SAVED(Bags, byType);
};

Bag& editBag(Role& role, EBagType type) { return role.state<Bags>().byType[type]; }

/// Only the main bag comes in pages: the client replaces the others with each message.
void pushBag(Role& role, EBagType type) {
  const auto& stacks = bagOf(role, type).stacks;
  const std::size_t pageSize = type == EBagType::ipBag ? PAGE_SIZE : stacks.size();
  std::size_t start = 0;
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
  require(ask.type <= number(EBagType::ipTemp), "没有这个背包");
  pushBag(role, static_cast<EBagType>(ask.type));
}

}  // namespace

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
  const config::ShippedTables tables;
  return consts().minGridCnt.at(static_cast<std::size_t>(type)) + bagOf(role, type).extraCells;
}

void addCells(Role& role, int cells, EBagType type) { editBag(role, type).extraCells += cells; }

Stack newStack(World& world, int itemId, int count) {
  const config::ShippedTables tables;
  const ItemRow* row = srditemReader::getItemConfig(itemId);
  require(row, "没有这件物品");
  const std::uint16_t durability = row->isEquipment() ? FULL_DURABILITY : 0;
  return {.baseData = {.guid = world.newId(),
                       .wItemId = static_cast<std::uint32_t>(itemId),
                       .count = static_cast<std::uint16_t>(count),
                       .color = static_cast<std::uint8_t>(row->color)},
          .dura = durability,
          .maxDura = durability};
}

void putStack(Role& role, const Stack& stack, EBagType type) {
  Bag bag = bagOf(role, type);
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
  std::erase(bag.stacks, stack);
  setStacks(role, type, std::move(bag.stacks));
  return stack;
}

void setStacks(Role& role, EBagType bagType, std::vector<Stack> stacks) {
  Bag& bag = editBag(role, bagType);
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
    if (std::exchange(old.baseData.count, base.count) != base.count)
      role.send(ServerItemCountChange{.guid = base.guid, .count = base.count, .type = type});
    if (old != stack) role.send(ServerItemInfoChange{.userEquip = stack, .type = type});
  }
}

void addBagRules(GameServer& server) {
  server.on(queryBag);
  server.onEntry(Entry::bag, [](Role& role) { pushBag(role, EBagType::ipBag); });
}

}  // namespace standin
