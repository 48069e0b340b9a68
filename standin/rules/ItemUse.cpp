// Using items, and the gift bags that are rewards for downloads.
#include "rules/ItemUse.h"

#include "Rules.h"
#include "config/Formations.h"
#include "config/Items.h"
#include "config/Skills.h"
#include "config/Startup.h"
#include "rules/Formations.h"
#include "rules/Skills.h"
#include "schema/binary/bag.h"
#include "schema/remote/bag.h"
#include "schema/remote/command.h"
#include "schema/remote/gamedef.h"
#include "schema/remote/gamemsgex.h"
#include "schema/remote/item.h"
#include "schema/remote/player.h"
#include "schema/remote/test.h"

namespace standin {
namespace {

using namespace Proto::Game;
using Proto::Public::EProp;

constexpr int FREE_VIP_GIFTS = 3;  // a day

// The count belongs to the stored day only. Read it through vipGiftsOpenedToday, which has it
// renewed first.
struct OpenedVipGifts {
  int day = 0;
  int count = 0;
  SAVED(OpenedVipGifts, day, count);
};

// Number of the last reward claimed, 0 before the first. One number is enough, because the rewards
// can only be claimed in order.
struct DownloadRewards {
  int lastClaimed = 0;
  SAVED(DownloadRewards, lastClaimed);
};

// Gift bags

int& vipGiftsOpenedToday(Role& role) { return renewedDaily(role.state<OpenedVipGifts>()).count; }

// Paid openings are counted too, so the difference can fall below zero: after five openings it is
// 3 - 5, which counts as 0.
int freeVipGifts(Role& role) { return std::max(0, FREE_VIP_GIFTS - vipGiftsOpenedToday(role)); }

/// A random bag gives one of its entries at each opening, any other all of them.
std::vector<Reward> drawGifts(Role& role, const ItemRow& bag, int count) {
  std::vector<Reward> gifts = FixedGiftBagConfig::getItems(bag.id, careerOf(role));
  // An empty list is not drawn from, since the dice would get a range that ends at -1.
  const bool isRandom = bag.type == number(EProp::EPropRandGiftBag) && !gifts.empty();
  // How often each entry is given. A fixed bag gives each entry once per opening, while a random
  // one starts at 0 and counts its draws below.
  std::vector<int> times(gifts.size(), isRandom ? 0 : count);
  for (int opened = 0; isRandom && opened < count; ++opened)
    ++times[static_cast<std::size_t>(role.server().dice.between(0, static_cast<int>(gifts.size()) - 1))];
  // An entry of 5 pieces that was drawn twice becomes one gift of 10.
  for (std::size_t i = 0; i < gifts.size(); ++i) gifts[i].amount *= times[i];
  // Removes what was not drawn, so that no award of nothing goes into the trade.
  std::erase_if(gifts, [](const Reward& gift) { return gift.amount == 0; });
  return gifts;
}

/// Opens as many as the bag has room for.
void openGiftBag(Role& role, const ItemRow& bag, CommConsumeData used) {
  const int wanted = used.count;
  std::vector<Reward> gifts = drawGifts(role, bag, wanted);
  // Tries one bag fewer until the gifts fit. They are drawn anew each time, because they must
  // match the smaller count. A single bag isn't tested here: the trade below decides on it.
  while (used.count > 1 && !canTrade(role, {.takeStacks = {used}, .give = toAwards(gifts)}))
    gifts = drawGifts(role, bag, --used.count);
  const int count = used.count;
  const bool isVipGift = std::ranges::count(bag.groups, "vipGift") > 0;
  // With two gifts opened today one is still free, so opening four costs 4 - 1 = 3 times the
  // price. Bags of other kinds pay for each opening.
  const std::int64_t paid = isVipGift ? std::max(0, count - freeVipGifts(role)) : count;
  tradeAndTell(role, {.take = {ingots(paid * bag.giftCost)}, .takeStacks = {used}, .give = toAwards(gifts)});
  // Must follow the calculation of the price, because freeVipGifts reads the same counter.
  if (isVipGift) vipGiftsOpenedToday(role) += count;
  if (count < wanted) role.tip("背包只放得下" + std::to_string(count) + "份，其余的还没有打开");
}

// Using

bool isDrug(const ItemRow& row) { return row.itemType == number(ETIMETYPE::itProp) && !row.attrs.empty(); }

/// How many the role can do with. What only restores life or force is of no use beyond the maximum.
int neededOf(const Role& role, const ItemRow& drug) {
  using enum PropertyIndex;
  // The largest need among the attributes counts: if life takes 3 and force takes 5, the answer is
  // 5. It stays 0 if both are full.
  std::int64_t needed = 0;
  for (const AttrValue& attr : drug.attrs) {
    const PropertyIndex restored{attr.type};
    // INT_MAX means no limit, and use() reads it as the mark of a lasting effect. Leaving here for
    // values of 0 or less also keeps them out of the division below.
    if ((restored != P_HP && restored != P_MP) || attr.value <= 0) return INT_MAX;
    const std::int64_t missing =
        getProperty(role, restored == P_HP ? P_MAXHP : P_MAXMP) - getProperty(role, restored);
    // Rounds up: 250 missing points at 100 a piece need (250 + 99) / 100 = 3.
    needed = std::max(needed, (missing + attr.value - 1) / attr.value);
  }
  return static_cast<int>(needed);
}

// Lists the gain of all pieces together, so 3 pieces of 5 show as +15. Attributes without a row
// are passed over, and the colon comes only before the first one shown.
std::string gainsOf(const ItemRow& drug, int count) {
  std::string text;
  for (const auto& [type, value] : drug.attrs)
    if (const Attr* attr = propCfgsReader::getPropConfig(type))
      text += (text.empty() ? "：" : "，") + attr->name + "+" + std::to_string(value * count);
  return text;
}

/// The manuals of formations are of the same kind, but open a screen.
bool isSkillBook(const ItemRow& row) {
  return row.itemType == number(ETIMETYPE::itXbox) &&
         row.useType == number(Proto::Public::EItemUseType::EItemUseTypeUseInBag);
}

// The effect of a manual is the id of its formation. The item counts as a manual only if that
// formation names it as its learning material in turn.
bool isFormationManual(const ItemRow& row) {
  return battlearrayReader::getLearnMaterialById(row.effect) == row.id;
}

ServerUseItemResult use(Role& role, std::int64_t guid, int count) {
  // A copy, because the trades below may use up the stack while the answer still needs its item
  // id.
  const Stack stack = stackOf(role, guid);
  const ItemRow& row = rowOf(stack);
  require(count > 0, "数量不对");
  // Compares with this one stack, even if other stacks hold the same item.
  require(count <= stack.baseData.count, row.name + "不足");
  // Comes before any trade, so a book or manual that teaches nothing new isn't used up.
  const std::string obstacle = obstacleTo(role, row);
  require(obstacle.empty(), obstacle);
  const CommConsumeData used{.count = static_cast<std::uint16_t>(count), .guid = guid};
  // The first branch that matches wins, so an item with gifts is opened as a bag whatever its
  // type.
  if (!row.gifts.empty()) {
    openGiftBag(role, row, used);
  } else if (row.itemType == number(ETIMETYPE::itTitle)) {
    // Titles, skill books and manuals use up one piece, whatever count was asked for.
    trade(role, {.takeStacks = {{.count = 1, .guid = guid}},
                 .give = {{number(EAwardType::qatTitle), row.effect, 1}}});
  } else if (isDrug(row)) {
    const int needed = neededOf(role, row);
    const bool isLasting = needed == INT_MAX;
    // Asked for 10 where 3 fill the role up, only 3 are taken. A lasting drug has no such limit.
    const int taken = std::min(count, needed);
    require(taken > 0, "现在用不着" + row.name);
    trade(role, {.takeStacks = {{.count = static_cast<std::uint16_t>(taken), .guid = guid}}});
    (isLasting ? strengthen : addAttributes)(role, row.attrs, taken);
    role.tip("你用了" + std::to_string(taken) + "个" + row.name + (isLasting ? gainsOf(row, taken) : ""));
  } else if (isSkillBook(row)) {
    trade(role, {.takeStacks = {{.count = 1, .guid = guid}},
                 .give = {{number(EAwardType::qatSkill), row.effect, 1}}});
    role.tip("学会了" + skillReader::getSkillName(row.effect) + "，在“武学”里装配后才能施展");
  } else if (isFormationManual(row)) {
    trade(role, {.takeStacks = {{.count = 1, .guid = guid}}});
    teachFormation(role, row.effect);
  } else {
    refuse("这件物品不能直接使用");
  }
  return {.wItemId = static_cast<std::uint16_t>(stack.baseData.wItemId), .result = 1};
}

ServerUseItemResult useOne(Role& role, const ClientUseItem& ask) { return use(role, ask.guid, 1); }

ServerUseItemResult useMany(Role& role, const ClientBatchUse& ask) {
  return use(role, static_cast<std::int64_t>(ask.guid), ask.count);
}

/// Uses the first stack of that item.
ServerUseItemResult useById(Role& role, const ClientQuickUse& ask) {
  // Only the first match is tried. If it holds fewer than were asked for, use() refuses and
  // doesn't go on to the next stack.
  for (const Stack& stack : bagOf(role).stacks)
    if (stack.baseData.wItemId == ask.id) return use(role, stack.baseData.guid, ask.count);
  refuse("没有这件物品");
}

/// Leaves drugs that are not needed. Stops at the first other stack that can't be used.
void useAll(Role& role, const IBagProxy::useOnOneKey& call) {
  bool isAnyUsed = false;
  for (const auto& [uid, count] : call.items) {
    const ItemRow& row = rowOf(stackOf(role, toGuid(uid)));
    // Tested here because use() would refuse such a drug and end the loop. The need is worked out
    // anew for each stack, since the ones before may have filled the role up.
    if (isDrug(row) && neededOf(role, row) == 0) continue;
    use(role, toGuid(uid), count);
    isAnyUsed = true;
  }
  // Also refuses an empty list.
  require(isAnyUsed, "这些药现在都用不着");
}

void recycle(Role& role, const IBagProxy::recycle& call) {
  const Stack stack = stackOf(role, toGuid(call.uid));
  // The trade is stated for one piece and repeated for the whole stack: 20 pieces at a price of 5
  // bring 100 coins.
  trade(role, {.takeStacks = {{.count = 1, .guid = stack.baseData.guid}},
               .give = {coins(rowOf(stack).sellPrice)},
               .times = stack.baseData.count});
}

IItemProxy::getVipGiftLeftTimes::Results countFreeVipGifts(Role& role,
                                                           const IItemProxy::getVipGiftLeftTimes&) {
  return {.leftTimes = freeVipGifts(role)};
}

void addItemForTester(Role& role, const ITestProxy::addItem& call) {
  require(call.amount > 0, "数量不对");
  const std::vector<Reward> gifts{{number(Proto::Public::EReward::ERewardItem), call.itemCode, call.amount}};
  tradeAndTell(role, {.give = toAwards(gifts)});
}

// Rewards for downloads

IPlayerProxy::getOrSetDownloadReward::Results claimDownloadReward(
    Role& role, const IPlayerProxy::getOrSetDownloadReward& call) {
  // A reference, so that the increment at the end changes the saved state.
  int& lastClaimed = role.state<DownloadRewards>().lastClaimed;
  const int giftBag = t_download_reward::itemCode(call.getOrSet);
  // Only the next number in line is accepted. After reward 2 that is 3, while 2 and 4 are refused.
  // A number without a bag ends the series.
  require(call.getOrSet == lastClaimed + 1 && giftBag != 0, "没有可以领取的奖励");
  // The bag is opened on the spot: the role gets its contents and not the bag.
  const std::vector<Reward> gifts = drawGifts(role, rowOf(giftBag), 1);
  tradeAndTell(role, {.give = toAwards(gifts)});
  return {.ret = ++lastClaimed};
}

void pushDownloadReward(Role& role) {
  // A role that has claimed nothing gets no message.
  if (const int lastClaimed = role.state<DownloadRewards>().lastClaimed)
    role.push(Proto::Command::EGateCommand::ECmdGateDownLoadRewardInfo, SIntType{.value = lastClaimed});
}

}  // namespace

// An empty text means that nothing stands in the way. The level is tested first, so a role that is
// too low hears of that before anything else.
std::string obstacleTo(Role& role, const ItemRow& item) {
  const bool hasLevel = item.itemType != number(ETIMETYPE::itGem);  // that of a gem is its grade
  if (hasLevel && role.actor.level < item.level)
    return std::to_string(item.level) + (item.isEquipment() ? "级才能穿戴" : "级才能使用");
  if (isSkillBook(item) && findSkill(role, item.effect)) return "已经学会这门武学";
  if (isFormationManual(item) && knowsFormation(role, item.effect)) return "已经学会这种阵法";
  return {};
}

void requireUse(Role& role, const ItemRow& item) {
  const std::string obstacle = obstacleTo(role, item);
  // Tells the buyer whether waiting helps. A level that is too low will be reached some day, while
  // something already learned needs no second copy.
  require(obstacle.empty(), obstacle + (role.actor.level < item.level ? "，到时再来买" : "，不用再买了"));
}

void addItemUseRules(GameServer& server) {
  server.on(useOne);
  server.on(useMany);
  server.on(useById);
  server.on(useAll);
  server.on(addItemForTester);
  server.on(recycle);
  server.on(countFreeVipGifts);
  server.on(claimDownloadReward);
  server.onEntry(Entry::other, pushDownloadReward);
}

}  // namespace standin
