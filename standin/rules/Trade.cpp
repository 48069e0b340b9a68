/*
 * Works out an exchange of items, currencies and experience in full before any of it touches the
 * role. Building a `Draft` copies the bags and balances, takes the costs from the copies, then
 * adds the awards, and throws at the first thing that doesn't fit. `apply` then writes the results
 * back, runs the grants that features have registered, and notifies listeners last. Checking
 * whether a trade is possible is the same work without `apply`, so both follow the same rules.
 */
#include "rules/Trade.h"

#include "Rules.h"
#include "config/Items.h"
#include "schema/remote/gamedef.h"

namespace standin {
namespace {

using enum EAwardType;

/// An amount that is kept in a property of the role.
struct Currency {
  int type;
  PropertyIndex property;
  const char* name;
};

// Types are compared as plain numbers, which lets members of two enums share the table. A new
// currency needs only a row here to be taken, given and named.
constexpr Currency CURRENCIES[] = {{number(qatMoney), PropActor::P_COIN, "银币"},
                                   {number(EMoneyType::mtBindYuanbao), PropActor::P_BIND_YB, "绑定元宝"},
                                   {number(qatYuanbao), PropActor::P_YB, "元宝"},
                                   {number(qatRenown), PropActor::P_RENOWN, "声望"},
                                   {number(qatLiLian), PropActor::P_LILIAN, "历练"},
                                   {number(qatRootExp), PropActor::P_ROOT_EXP, "分解值"},
                                   {number(qatHonor), PropActor::P_HONOR, "荣誉"}};
constexpr std::int64_t MAX_BALANCE = UINT32_MAX;
constexpr std::int64_t MAX_COUNT = std::int64_t{1} << 48;  // sums of such counts can't overflow

// Kept per server and filled by `addAwardKind`, so a kind has to be registered before a trade
// gives it.
struct AwardKinds {
  std::map<int, std::function<void(Role&, const Cost&)>> grants;
};

const Currency* findCurrency(int type) {
  for (const Currency& currency : CURRENCIES)
    if (currency.type == type) return &currency;
  return nullptr;
}

/// The name of an award; empty for those that features hand out themselves.
std::string nameOf(const Cost& award) {
  if (award.type == qatItem) return rowOf(award.id).name;
  if (award.type == qatExp) return "经验";
  const Currency* currency = findCurrency(award.type);
  return currency ? currency->name : "";
}

/// Works a trade out on copies, so that a refusal leaves the role as it was. `apply` makes it real.
class Draft {
 public:
  // The draft keeps references to the role and the deal, so both must outlive it. Costs come
  // before awards, so that the slots and money they free or use up count for what is given.
  // `times` is checked first, since `total` divides by it.
  Draft(Role& role, const Trade& deal) : role_(role), deal_(deal), experience_(experienceOf(role)) {
    require(deal.times > 0, "数量不对");
    // If both bags are the same, the map holds a single copy, and awards can use the room that the
    // costs have left.
    for (const EBagType type : {deal.from, deal.to}) bags_[type] = bagOf(role, type).stacks;
    for (const CommConsumeData& chosen : deal.takeStacks) takeStack(chosen.guid, total(chosen.count));
    for (const Cost& cost : deal.take) take({cost.type, cost.id, total(cost.count)});
    for (const Cost& award : deal.give) give({award.type, award.id, total(award.count)});
  }

  void apply() {
    for (auto& [type, stacks] : bags_) setStacks(role_, type, std::move(stacks));
    std::vector<Property> changes;
    // Only the difference in experience is carried over. If the role had 100 and the draft ends at
    // 150, the gain is 50; should a hook add 20 meanwhile, the result is 170 and not 150.
    for (const auto& [property, balance] : balances_) changes.push_back({property, balance});
    // A hook of the new balances may give experience, too.
    const std::int64_t gained = experience_ - experienceOf(role_);
    setProperties(role_, changes);
    if (gained != 0) setExperience(role_, std::max<std::int64_t>(0, experienceOf(role_) + gained));
    // `at` finds each kind, since `give` has let only registered ones into the list.
    for (const Cost& award : others_) grants().at(award.type)(role_, award);
    for (const ItemLost& event : lost_) role_.notify(event);
    for (const ItemGained& event : gained_) role_.notify(event);
    if (ingotsSpent_ > 0) role_.notify(IngotsSpent{ingotsSpent_});
    if (coinsGained_ > 0) role_.notify(CoinsGained{coinsGained_});
  }

 private:
  // Dividing the limit avoids a multiplication that could overflow. With `times` at 1000, a count
  // may be at most 281474976710, which is 2^48 / 1000 rounded down.
  std::int64_t total(std::int64_t count) const {
    require(count >= 0 && count <= MAX_COUNT / deal_.times, "数量不对");
    return count * deal_.times;
  }

  void take(const Cost& cost) {
    if (cost.count == 0) return;
    if (cost.type == qatItem) return takeItems(cost.id, cost.count);
    if (cost.type == qatExp) {
      require(experience_ >= cost.count, "经验不足");
      experience_ -= cost.count;
      return;
    }
    const Currency* currency = findCurrency(cost.type);
    // An error rather than a refusal: `canTrade` doesn't turn it into false. Kinds from
    // `addAwardKind` can be given but not taken.
    if (!currency) throw pv::Error("costs of type " + std::to_string(cost.type) + " can't be taken");
    require(balance(*currency) >= cost.count, currency->name + std::string("不足"));
    balance(*currency) -= cost.count;
    if (cost.type == qatYuanbao) ingotsSpent_ += cost.count;
  }

  void give(const Cost& award) {
    if (award.count == 0) return;
    if (award.type == qatItem) {
      giveItems(award.id, award.count);
    } else if (award.type == qatExp) {
      experience_ += award.count;
    } else if (const Currency* currency = findCurrency(award.type)) {
      balance(*currency) += award.count;
      if (award.type == qatMoney) coinsGained_ += award.count;
      // Checked after adding, which does no harm to the role, as only the draft has changed.
      require(balance(*currency) <= MAX_BALANCE, currency->name + std::string("已达上限"));
    } else if (grants().contains(award.type)) {
      others_.push_back(award);
    } else {
      throw pv::Error("no feature gives awards of type " + std::to_string(award.type));
    }
  }

  void takeStack(std::int64_t guid, std::int64_t count) {
    auto& stacks = bags_[deal_.from];
    const auto stack = std::find_if(stacks.begin(), stacks.end(),
                                    [&](const Stack& each) { return each.baseData.guid == guid; });
    require(stack != stacks.end(), "没有这件物品");
    require(count > 0, "数量不对");
    // Read before the stack may be erased, which would invalidate the iterator. The count is
    // compared before it is narrowed to 16 bits, so the cast loses nothing.
    const int itemId = static_cast<int>(stack->baseData.wItemId);
    require(stack->baseData.count >= count, rowOf(itemId).name + "不足");
    stack->baseData.count -= static_cast<std::uint16_t>(count);
    if (stack->baseData.count == 0) stacks.erase(stack);
    lost_.push_back({itemId, count});
  }

  /// The newest stacks go first, since the older ones are the full ones.
  void takeItems(int itemId, std::int64_t count) {
    // Walks from the back. Taking 35 from stacks of 50, 50 and 20 uses up the 20 and then 15 more,
    // leaving 50 and 35. Emptied stacks are erased after the loop, since erasing within it would
    // upset the iterator.
    auto& stacks = bags_[deal_.from];
    std::int64_t missing = count;
    for (auto stack = stacks.rbegin(); stack != stacks.rend(); ++stack) {
      if (std::cmp_not_equal(stack->baseData.wItemId, itemId)) continue;
      const std::int64_t taken = std::min<std::int64_t>(missing, stack->baseData.count);
      stack->baseData.count -= static_cast<std::uint16_t>(taken);
      missing -= taken;
    }
    require(missing == 0, rowOf(itemId).name + "不足");
    std::erase_if(stacks, [](const Stack& stack) { return stack.baseData.count == 0; });
    lost_.push_back({itemId, count});
  }

  void giveItems(int itemId, std::int64_t count) {
    auto& stacks = bags_[deal_.to];
    const int limit = rowOf(itemId).isEquipment() ? 1 : Bag::MAX_STACK;
    std::int64_t left = count;
    const auto fill = [&](Stack& stack) {
      // The lower bound of 0 keeps a stack that is already over the limit from being reduced.
      const std::int64_t added = std::clamp<std::int64_t>(limit - stack.baseData.count, 0, left);
      stack.baseData.count += static_cast<std::uint16_t>(added);
      left -= added;
    };
    for (Stack& stack : stacks)
      if (std::cmp_equal(stack.baseData.wItemId, itemId)) fill(stack);
    // Existing stacks are topped up first, then new ones opened. Equipment has a limit of 1, so
    // three pieces need three free slots. The capacity check also ends the loop early for a huge
    // count.
    while (left > 0) {
      require(std::ssize(stacks) < capacityOf(role_, deal_.to), "背包已满");
      fill(stacks.emplace_back(newStack(role_.world(), itemId, 0)));
    }
    gained_.push_back({itemId, count});
  }

  // The first use reads the role's property; later ones return the draft's own value, so several
  // costs in one currency add up.
  std::int64_t& balance(const Currency& currency) {
    return balances_.try_emplace(currency.property, getProperty(role_, currency.property)).first->second;
  }

  const decltype(AwardKinds::grants)& grants() const { return role_.server().transient<AwardKinds>().grants; }

  Role& role_;
  const Trade& deal_;
  std::int64_t experience_;
  std::map<EBagType, std::vector<Stack>> bags_;
  std::map<PropertyIndex, std::int64_t> balances_;
  std::vector<Cost> others_;
  std::vector<ItemLost> lost_;
  std::vector<ItemGained> gained_;
  std::int64_t ingotsSpent_ = 0, coinsGained_ = 0;
};

}  // namespace

void trade(Role& role, const Trade& deal) { Draft(role, deal).apply(); }

void tradeAndTell(Role& role, const Trade& deal) {
  trade(role, deal);
  tellGains(role, deal.give, deal.times);
}

// Adds up awards of the same name, in the order of their first mention: coins of 100 and 50 with
// `times` at 3 make one tip of 450.
void tellGains(Role& role, const std::vector<Cost>& awards, std::int64_t times) {
  std::vector<std::pair<std::string, std::int64_t>> gains;
  for (const Cost& award : awards) {
    if (award.count == 0) continue;  // it may be of a kind that there is no more
    const std::string name = nameOf(award);
    const auto known = std::ranges::find(gains, name, &std::pair<std::string, std::int64_t>::first);
    if (known == gains.end())
      gains.emplace_back(name, award.count * times);
    else
      known->second += award.count * times;
  }
  for (const auto& [name, count] : gains)
    if (!name.empty()) role.tip("获得" + name + "×" + std::to_string(count));
}

// Builds the draft and drops it. Only a refusal means false; other errors pass through to the
// caller.
bool canTrade(Role& role, const Trade& deal) {
  try {
    const Draft draft(role, deal);
    return true;
  } catch (const Refusal&) {
    return false;
  }
}

// Both kinds of gold become the same coins, while bound and unbound diamonds stay apart. An
// unknown kind throws, so no reward is dropped silently.
std::vector<Cost> toAwards(const std::vector<Reward>& rewards) {
  using enum Proto::Public::EReward;
  std::vector<Cost> awards;
  for (const auto& [type, id, amount] : rewards) {
    switch (static_cast<Proto::Public::EReward>(type)) {
      case ERewardItem:
        awards.push_back(item(id, amount));
        break;
      case ERewardExperience:
        awards.push_back(experience(amount));
        break;
      case ERewardGold:
      case ERewardGoldBind:
        awards.push_back(coins(amount));
        break;
      case ERewardDiamond:
        awards.push_back(ingots(amount));
        break;
      case ERewardDiamondBind:
        awards.push_back(boundIngots(amount));
        break;
      case ERewardReputation:
        awards.push_back({number(qatRenown), 0, amount});
        break;
      case ERewardHonour:
        awards.push_back(honour(amount));
        break;
      default:
        throw pv::Error("rewards of type " + std::to_string(type) + " can't be given");
    }
  }
  return awards;
}

// Any refusal gives false, a currency at its upper limit as well as a full bag.
bool tryToGive(Role& role, const Cost& award, EBagType to) {
  const Trade deal{.give = {award}, .to = to};
  if (!canTrade(role, deal)) return false;
  trade(role, deal);
  return true;
}

// Registering a kind again replaces its earlier grant.
void addAwardKind(GameServer& server, EAwardType kind, std::function<void(Role&, const Cost&)> grant) {
  server.transient<AwardKinds>().grants[number(kind)] = std::move(grant);
}

}  // namespace standin
