/*
 * Keeps what a role and its knights wear, and makes looks and attributes follow. Changes run
 * through wear, takeOff and savePiece, which first alter the saved map of worn pieces and then
 * call exchangeEffects. That order matters: for the player, the new grants are summed from the map
 * as it stands, and set against the sum noted at the last change. Knights keep no such sum here
 * and are refreshed instead. Code that alters a piece takes a copy with pieceOf and hands it back
 * to savePiece, which finds its place again by guid.
 */
#include "rules/Equipment.h"

#include "Rules.h"
#include "config/Consts.h"
#include "config/Items.h"
#include "config/Knights.h"
#include "rules/Knights.h"
#include "schema/binary/bag.h"
#include "schema/binary/equip.h"
#include "schema/binary/lifeskill.h"
#include "schema/remote/role.h"

namespace standin {
namespace {

constexpr int PLAYER = 0;  // in place of a knight

// The maps are keyed by the item type, so a wearer has at most one piece of each kind. `granted`
// is the old side of the next exchange and has to match what the role's attributes already
// contain.
struct Worn {
  std::map<int, Stack> byType;
  std::map<int, std::map<int, Stack>> byKnight;
  int ownClothes = 0;  // the look that a worn robe hides
  Grants granted;      // by what the player wears; empty in older saves
  SAVED(Worn, byType, byKnight, ownClothes, granted);
};

std::map<int, Stack>& editWorn(Role& role, int wearer = PLAYER) {
  Worn& worn = role.state<Worn>();
  // Asking for a knight without pieces creates an empty map for him, so the reference is valid in
  // any case.
  return wearer == PLAYER ? worn.byType : worn.byKnight[wearer];
}

// The pointer leads into the saved state: writing through it changes the worn piece, and erasing
// the piece ends it.
Stack* findWorn(Role& role, std::int64_t guid, int wearer) {
  for (auto& [type, piece] : editWorn(role, wearer))
    if (piece.baseData.guid == guid) return &piece;
  return nullptr;
}

/// The knight that wears the piece, else the player.
int wearerOf(Role& role, std::int64_t guid) {
  for (const auto& [knightId, pieces] : role.state<Worn>().byKnight)
    if (findWorn(role, guid, knightId)) return knightId;
  return PLAYER;
}

/// Refuses a knight that is not recruited.
int requireWearer(Role& role, std::uint32_t id) {
  return id == PLAYER ? PLAYER : static_cast<int>(recruitedKnight(role, id).id);
}

bool hasGem(const Stack& piece) {
  return std::ranges::any_of(piece.hole, [](std::uint32_t gem) { return gem != 0; });
}

/// A weapon and a robe show on the figure, as the look in their column `effect`.
void exchangeLook(Role& role, const Stack* before, const Stack* after) {
  // At least one of the two must be there. If both are, they come from the same slot and share
  // their type.
  const auto type = static_cast<ETIMETYPE>(rowOf(before ? *before : *after).itemType);
  const int oldLook = before ? rowOf(*before).effect : 0;
  const int newLook = after ? rowOf(*after).effect : 0;
  if (newLook == oldLook) return;
  if (type == ETIMETYPE::itWeapon) setProperty(role, PropActor::P_WEAPON, newLook);
  if (type != ETIMETYPE::itDress) return;
  int& ownClothes = role.state<Worn>().ownClothes;
  // Noted only on the way from no robe look to one. With own clothes 5, a robe of look 30 notes 5,
  // a change to look 40 keeps the 5, and taking that off brings 5 back.
  if (oldLook == 0) ownClothes = static_cast<int>(role.actor.clothes);
  setProperty(role, PropActor::P_CLOTHES, newLook == 0 ? ownClothes : newLook);
}

Grants grantsOf(const std::map<int, Stack>& pieces) {
  Grants grants;
  for (const auto& [type, piece] : pieces) {
    const std::vector<AttrValue> attributes = attributesOf(piece);
    for (const AttrValue& attr : attributes) grants[attr.type] += attr.value;
    // Besides its attributes, each piece adds the power reckoned from them to the fight value.
    grants[number(PropActor::P_FIGHT_VALUE)] += static_cast<int>(propCfgsReader::getPower(attributes));
  }
  return grants;
}

/// Gives what the pieces grant by today's tables. When older saves were written, no piece had a rate to hit,
/// dodge, parry or avoid critical hits.
void followTables(Role& role) {
  Grants& granted = role.state<Worn>().granted;
  if (granted.empty()) {
    // An older save has no sum, so it is rebuilt from the worn pieces. The four rates are then
    // taken out, since the role never received them. If the pieces now give a hit rate of 20 and a
    // power of 120, the sum says 0 and 100, and the exchange below makes up the 20 in both.
    granted = grantsOf(wornBy(role));
    for (const auto rate : {PropCreature::P_HITRATE, PropCreature::P_DODGERATE, PropCreature::P_RESISTRATE,
                            PropCreature::P_DEFCRITRATE})
      granted[number(PropActor::P_FIGHT_VALUE)] -= std::exchange(granted[number(rate)], 0);
  }
  exchangeGrants(role, granted, grantsOf(wornBy(role)));
}

/// Replaces the attributes and the look of one piece by those of another. One of them may be null.
void exchangeEffects(Role& role, int wearer, const Stack* before, const Stack* after) {
  // Looks and `granted` belong to the player alone.
  if (wearer != PLAYER) return refreshKnight(role, wearer);
  exchangeLook(role, before, after);
  exchangeGrants(role, role.state<Worn>().granted, grantsOf(wornBy(role)));
}

ServerGetUserEquip listWorn(Role& role, int wearer = PLAYER) {
  ServerGetUserEquip list;
  for (const auto& [type, piece] : wornBy(role, wearer)) list.userEquipList.push_back(piece);
  return list;
}

ServerGetUserEquip askWorn(Role& role, const ClientGetUserEquip& ask) {
  require(ask.id == PLAYER || findKnight(role, ask.id), ServerGetUserEquip{});
  return listWorn(role, static_cast<int>(ask.id));
}

void takeOn(Role& role, const ClientTakeOnEquip& ask) { wear(role, ask.guid, requireWearer(role, ask.id)); }

void dress(Role& role, const Proto::Game::IRoleProxy::dress& call) { wear(role, toGuid(call.uid)); }

ServerDelEquip takeOff(Role& role, const ClientTakeOffEquip& ask) {
  const int wearer = requireWearer(role, ask.id);
  require(findWorn(role, ask.guid, wearer), "没有穿戴这件装备");
  // A copy, because the erase below destroys the worn piece while its guid, type and look are
  // still needed.
  const Stack piece = *findWorn(role, ask.guid, wearer);
  // Done before the erase: a full bag refuses here, and the piece stays on.
  putStack(role, piece);
  editWorn(role, wearer).erase(rowOf(piece).itemType);
  exchangeEffects(role, wearer, &piece, nullptr);
  return {.guid = ask.guid};
}

/// No window shows what somebody outside the team wears. What the bag has no room for comes back with him.
void handOver(Role& role, const KnightLeftTeam& left) {
  // The loop runs over a copy of the map, as takeOff erases from the original. The room is checked
  // anew for each piece, because every one that comes off fills a cell.
  for (const auto& [type, piece] : std::map(wornBy(role, left.id)))
    if (std::ssize(bagOf(role).stacks) < capacityOf(role))
      role.send(takeOff(role, {.guid = piece.baseData.guid, .id = static_cast<std::uint32_t>(left.id)}));
}

ServerRepRepairPlayerEquipment repair(Role& role, const ClientReqRepairPlayerEquipent& ask) {
  std::vector<Stack> repaired;
  std::int64_t points = 0;
  // `piece` is a copy, so nothing is mended until the coins are paid.
  for (auto [type, piece] : wornBy(role, requireWearer(role, ask.id))) {
    // Part 0 stands for all parts. Pieces that lack nothing are left out and cost nothing.
    if ((ask.part != 0 && ask.part != type) || piece.dura >= piece.maxDura) continue;
    points += piece.maxDura - piece.dura;
    piece.dura = piece.maxDura;
    repaired.push_back(piece);
  }
  require(points > 0, "装备不需要修理");
  // One price for all: pieces that lack 30 and 20 points cost 50 times `repairCount`.
  take(role, {coins(points * consts().repairCount)});
  for (const Stack& piece : repaired) savePiece(role, piece);
  return {};
}

/// A piece of each kind that its level allows; some are damaged and some have a gem.
void dressDemoRole(Role& role, const DemoRoleCreated&) {
  constexpr int GEM = 25140;
  // A role that wears anything is left as it is, so a repeated event changes nothing.
  if (!wornBy(role).empty()) return;
  for (const int itemId : {21101, 21112, 21122, 21131, 21142, 21006, 21007, 21008, 21009}) {
    Stack piece = newStack(role.world(), itemId);
    if (rowOf(piece).itemType % 3 == 0) piece.dura = piece.maxDura / 2;
    if (piece.hole.size() > 1) piece.hole.front() = GEM;
    editWorn(role)[rowOf(piece).itemType] = piece;
    exchangeEffects(role, PLAYER, nullptr, &piece);
  }
  // Comes after the pieces, whose attributes may have raised both maximums.
  setProperties(role, {{PropCreature::P_HP, role.actor.maxHp}, {PropCreature::P_MP, role.actor.maxMp}});
  give(role, {{number(EAwardType::qatRootExp), 0, 200}});  // for washing
}

}  // namespace

// The reference is to the live map. Copy it before calling anything that puts on or takes off
// pieces in a loop.
const std::map<int, Stack>& wornBy(Role& role, int knightId) { return editWorn(role, knightId); }

// Types may repeat in the result; grantsOf adds them up. The washed part is read in pairs: 10, 5,
// 12, 7 means 5 of type 10 and 7 of type 12, and an odd number at the end is ignored.
std::vector<AttrValue> attributesOf(const Stack& piece) {
  std::vector<AttrValue> attrs = rowOf(piece).attrs;
  for (const std::uint32_t gem : piece.hole)
    if (gem != 0) attrs.insert(attrs.end(), rowOf(gem).attrs.begin(), rowOf(gem).attrs.end());
  for (std::size_t i = 0; i + 1 < piece.bapList.size(); i += 2)
    attrs.push_back({piece.bapList[i], piece.bapList[i + 1]});
  return attrs;
}

void wear(Role& role, std::int64_t guid, int knightId) {
  // A copy, since the bag's stacks are replaced further down.
  const Stack piece = stackOf(role, guid);
  const ItemRow& row = rowOf(piece);
  require(row.isEquipment(), "这件物品不能穿戴");
  const bool isPlayer = knightId == PLAYER;
  const int level = isPlayer ? role.actor.level : recruitedKnight(role, knightId).level;
  const std::string wearer = isPlayer ? "" : knighterrantconfig::find(knightId)->name + "到";
  require(level >= row.level, wearer + std::to_string(row.level) + "级才能穿戴");
  require(!isPlayer || row.school == number(EJobType::enVocALL) || row.school == role.actor.job, "门派不符");

  std::optional<Stack> old;
  std::map<int, Stack>& worn = editWorn(role, knightId);
  // Has to be kept before the next line overwrites the slot.
  if (worn.contains(row.itemType)) old = worn.at(row.itemType);
  worn[row.itemType] = piece;
  if (old) role.send(ServerDelEquip{.guid = old->baseData.guid});
  role.send(ServerTakeOnEquip{.guid = guid});  // first, since the client wears its record from the bag
  // The swap is made on a copy of the content and stored in one go. One stack leaves as at most
  // one comes, so a full bag is no obstacle and the room is not checked.
  std::vector<Stack> stacks = bagOf(role).stacks;
  std::erase(stacks, piece);
  if (old) stacks.push_back(*old);
  setStacks(role, EBagType::ipBag, std::move(stacks));
  exchangeEffects(role, knightId, old ? &*old : nullptr, &piece);
  // The tip is worth giving only if the new piece has a free hole for the old gems.
  if (old && hasGem(*old) && std::ranges::count(piece.hole, 0u) > 0)
    role.tip("换下的" + rowOf(*old).name + "还镶着宝石，卸下来能再用");
  if (isPlayer) role.notify(PieceWorn{row});
}

void outfit(Role& role) {
  std::map<int, const ItemRow*> best;
  for (const ItemRow& row : srditemReader::all()) {
    if (!row.isEquipment() || row.school != number(EJobType::enVocALL) || row.level > role.actor.level)
      continue;
    const ItemRow*& chosen = best[row.itemType];
    // Only a higher level displaces the chosen row, so among equals the first in the table stays.
    if (!chosen || chosen->level < row.level) chosen = &row;
  }
  for (const auto& [type, row] : best) {
    const Stack& piece = editWorn(role)[type] = newStack(role.world(), row->id);
    exchangeEffects(role, PLAYER, nullptr, &piece);
  }
}

Stack pieceOf(Role& role, std::int64_t guid) {
  // wearerOf names the player also when nobody wears the piece. Then findWorn gives null, and the
  // bag is asked.
  const Stack* worn = findWorn(role, guid, wearerOf(role, guid));
  const Stack piece = worn ? *worn : stackOf(role, guid);
  require(rowOf(piece).isEquipment(), "这不是装备");
  return piece;
}

void savePiece(Role& role, const Stack& piece) {
  const int wearer = wearerOf(role, piece.baseData.guid);
  Stack* worn = findWorn(role, piece.baseData.guid, wearer);
  // In the bag, putStack replaces the stack with the same guid.
  if (!worn) return putStack(role, piece);
  // The old state is kept because the exchange compares the looks before and after.
  const Stack old = std::exchange(*worn, piece);
  role.send(ServerItemInfoChange{.userEquip = piece});
  exchangeEffects(role, wearer, &old, &piece);
}

void addEquipmentRules(GameServer& server) {
  server.on(askWorn);
  server.on(takeOn);
  server.on(dress);
  server.on(takeOff);
  server.on(repair);
  server.listen(handOver);
  server.listen(dressDemoRole);
  // Sent after the bag, whose first page empties the client's list.
  server.onEntry(Entry::other, [](Role& role) {
    if (wornBy(role).empty()) return;
    role.send(listWorn(role));
    // Runs at each entry, so a change in the item tables reaches roles that were dressed before
    // it.
    followTables(role);
  });
}

}  // namespace standin
