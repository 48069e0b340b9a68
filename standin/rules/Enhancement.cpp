// Gems, composing, and washed attributes.
#include "Rules.h"
#include "config/Consts.h"
#include "config/Gems.h"
#include "config/Items.h"
#include "rules/Equipment.h"
#include "schema/binary/equip.h"

namespace standin {
namespace {

// Every gem reply below carries this as `ret`; a refusal leaves the handler before it gets there.
constexpr std::uint8_t DONE = 1;

// Gems

std::uint32_t& holeOf(Stack& piece, std::size_t pos) {
  // Holes count from 1, so a piece with three takes 1 to 3. Position 0 has to be refused before
  // the subtraction, which would wrap around. The result points into the caller's copy of the
  // piece.
  require(pos >= 1 && pos <= piece.hole.size(), "没有这个宝石孔");
  return piece.hole[pos - 1];
}

/// The gem comes from the bag, and the one that was in the hole goes there.
void setGem(Role& role, std::int64_t guid, std::size_t pos, std::uint32_t gemId) {
  Stack piece = pieceOf(role, guid);
  const ItemRow& gem = rowOf(gemId);
  require(gem.itemType == number(ETIMETYPE::itGem), "这不是宝石");
  // The hole is emptied before the comparison, so the old gem does not stand in the way of a
  // better one of its own kind.
  const auto old = static_cast<int>(std::exchange(holeOf(piece, pos), 0));
  for (const std::uint32_t other : piece.hole)
    require(other == 0 || rowOf(other).diamondType != gem.diamondType, "同类宝石只能镶嵌一颗");
  // For an empty hole `old` is 0 and the count given is 0. The trade comes before the save: if it
  // refuses, only the local copy has changed.
  trade(role, {.take = {item(gem.code())}, .give = {item(old, old == 0 ? 0 : 1)}});
  holeOf(piece, pos) = gemId;
  savePiece(role, piece);
}

ServerRspSetGemForItem inlayGem(Role& role, const ClientReqSetGemForItem& ask) {
  Stack piece = pieceOf(role, ask.eqGuid);
  // Only this call insists on an empty hole; setGem itself would swap the gem.
  require(holeOf(piece, ask.pos) == 0, "这个孔里已有宝石");
  setGem(role, ask.eqGuid, ask.pos, ask.gemItemId);
  return {.ret = DONE};
}

ServerRspChangeGemForItem replaceGem(Role& role, const ClientReqChangeGemForItem& ask) {
  setGem(role, ask.eqGuid, ask.pos, ask.gemItemId);
  return {.ret = DONE};
}

ServerRspUpdateGemForItem upgradeGem(Role& role, const ClientReqUpdateGemForItem& ask) {
  Stack piece = pieceOf(role, ask.eqGuid);
  std::uint32_t& hole = holeOf(piece, ask.pos);
  require(hole != 0, "没有镶嵌宝石");
  const ItemRow& gem = rowOf(hole);
  require(gem.mixItemId != 0, "宝石已是最高品级");
  // The gem in the hole counts as one of those needed: if a level took five, four would come from
  // the bag.
  take(role, {item(gem.code(), Gems::FOR_NEXT_LEVEL - 1)});
  hole = static_cast<std::uint32_t>(gem.mixItemId);
  savePiece(role, piece);
  return {.ret = DONE};
}

/// Puts the gems of some holes of a piece into the bag.
void removeGems(Role& role, const Stack& piece, std::span<std::uint32_t> holes) {
  // `holes` must lie within `piece`, although that is const here: clearing a hole through the span
  // is what changes the piece that is saved at the end.
  std::vector<Cost> gems;
  for (std::uint32_t& hole : holes)
    if (hole != 0) gems.push_back(item(static_cast<int>(std::exchange(hole, 0))));
  require(!gems.empty(), "没有镶嵌宝石");
  give(role, gems);
  savePiece(role, piece);
}

ServerRspRemoveOneGem removeOneGem(Role& role, const ClientReqRemoveOneGem& ask) {
  Stack piece = pieceOf(role, ask.eqGuid);
  // A span of one element, the hole itself and not a copy of it.
  removeGems(role, piece, {&holeOf(piece, ask.pos), 1});
  return {.ret = DONE};
}

ServerRspRemoveGemForItem removeAllGems(Role& role, const ClientReqRemoveGemForItem& ask) {
  Stack piece = pieceOf(role, ask.eqGuid);
  removeGems(role, piece, piece.hole);
  return {.ret = DONE};
}

/// Gems become one of the next level, and fragments a book, as often as they suffice.
ServerRspMixItems compose(Role& role, const ClientReqMixItems& ask) {
  const ItemRow& row = rowOf(ask.itemId);
  const int needed = row.itemType == number(ETIMETYPE::itGem) ? Gems::FOR_NEXT_LEVEL : row.pieces;
  // This also keeps the division below from dividing by zero, for a row without `pieces`.
  require(row.mixItemId != 0 && needed > 0, "这件物品不能合成");
  const std::int64_t possible = bagOf(role).count(row.code()) / needed;
  require(possible > 0, row.name + "不足");
  // With 17 fragments and 5 needed, 3 books are possible; a client that asks for 2 gets 2, and one
  // that asks for 10 gets 3.
  trade(role, {.take = {item(row.code(), needed)},
               .give = {item(row.mixItemId)},
               .times = std::min<std::int64_t>(possible, ask.maxCnt)});
  return {};
}

// Washed attributes

/// The places in `bapList` of the attributes with that flag: there stands the type, and behind it the value.
std::vector<std::size_t> linesFlagged(const Stack& piece, const std::vector<std::uint16_t>& flags,
                                      bool flag) {
  // With flags 1, 0, 1 and six numbers in `bapList`, the flagged places are 0 and 4, the unflagged
  // one is 2. A flag list of another length is cut to the shorter of both. The result is never
  // empty, which the callers need for `size() - 1`.
  std::vector<std::size_t> lines;
  for (std::size_t line = 0; line < std::min(flags.size(), piece.bapList.size() / 2); ++line)
    if ((flags[line] != 0) == flag) lines.push_back(2 * line);
  require(!lines.empty(), "请先选择属性");
  return lines;
}

ServerRspEqBaptize wash(Role& role, const ClientReqEqBaptize& ask) {
  Stack piece = pieceOf(role, ask.eqGuid);
  // Here a flag locks a line, so the unflagged ones are washed. In refine() a flag selects the
  // line.
  const auto lines = linesFlagged(piece, ask.locklist, false);
  take(role, {{number(EAwardType::qatRootExp), 0, consts().washCount.at(lines.size() - 1)}});
  Dice& dice = role.server().dice;
  for (const std::size_t line : lines) {
    // Each line draws from the item's full list, so two lines may end up with the same type.
    const ItemRow::WashAttr& attr = dice.pick(rowOf(piece).washAttrs);
    piece.bapList[line] = attr.type;
    piece.bapList[line + 1] = dice.between(1, attr.maxValue);
  }
  savePiece(role, piece);
  return {};
}

/// The price is the server's own, whatever count the client names.
ServerRspEqRefine refine(Role& role, const ClientReqEqRefine& ask) {
  Stack piece = pieceOf(role, ask.eqGuid);
  const auto lines = linesFlagged(piece, ask.locklist, true);
  const auto& attrs = rowOf(piece).washAttrs;
  for (const std::size_t line : lines) {
    const auto attr = std::ranges::find(attrs, piece.bapList[line], &ItemRow::WashAttr::type);
    std::int32_t& value = piece.bapList[line + 1];
    require(attr != attrs.end() && value < attr->maxValue, "属性已达上限");
    // With a maximum of 50 a step is 1 to 11, so 45 and a throw of 8 stop at 50.
    value = std::min(attr->maxValue, value + role.server().dice.between(1, 1 + attr->maxValue / 5));
  }
  // Taken after the loop, so that a line already at its maximum refuses the whole call at no cost.
  // Until the save, only the copy has changed.
  take(role, {item(consts().refineItem, consts().refineCount.at(lines.size() - 1))});
  savePiece(role, piece);
  return {};
}

}  // namespace

void addEnhancementRules(GameServer& server) {
  server.on(inlayGem);
  server.on(replaceGem);
  server.on(upgradeGem);
  server.on(removeOneGem);
  server.on(removeAllGems);
  server.on(compose);
  server.on([](Role&, const ClientReqOpenEqBaptize&) { return ServerRspOpenEqBaptize{}; });
  server.on(wash);
  server.on(refine);
}

}  // namespace standin
