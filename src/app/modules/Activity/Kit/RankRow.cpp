/*
 * Builds the cells of a ranking and joins them into a row. Each cell function returns a width and
 * a node whose origin is the middle of the cell, so positions inside a cell run from -width / 2 to
 * width / 2. `newRankRow` then sets the cells side by side and draws a line below them. All cells
 * are laid out for the fixed `HEIGHT`.
 */
#include "app/modules/Activity/Kit/RankRow.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemDisplayComponents.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/custom/CustomAvatar.h"
#include "app/gamebase/pvui/custom/CustomPhoto.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "schema/remote/gamepublic.h"

namespace {

constexpr int BADGES = 3;
constexpr double HEIGHT = 92, NOTE_HEIGHT = 28, PHOTO = 72, USUAL_REWARDS = 154;

pv::Node::Ptr newText(const std::string& text, double size, double y = 0) {
  return PVUI::newLabel({.y = y, .anchorPoint = PVUI::POINT_CENTER, .text = text, .style = {.size = size}});
}

/// Adds a smaller line below a node. The two are centred on the origin.
pv::Node::Ptr withNote(const pv::Node::Ptr& node, const std::string& note) {
  // The outer node keeps the offsets: `newRankRow` sets the position of a cell's node and would
  // overwrite them if the text itself were the cell.
  const auto both = PVUI::newNode();
  // With a note the node moves up 14 and the note stands at -46 + 14 + 8 = -24; without one the
  // node stays in the middle.
  node->setPosition(0, note.empty() ? 0 : NOTE_HEIGHT / 2);
  both->addChild(node);
  if (!note.empty()) both->addChild(newText(note, 22, -HEIGHT / 2 + NOTE_HEIGHT / 2 + 8));
  return both;
}

}  // namespace

RankCell rankCell(double width, int rank) {
  // Ranks 1 to 3 have a badge; the others, 0 and below included, are written as numbers.
  if (rank < 1 || rank > BADGES) return {width, newText(std::to_string(rank), 28)};
  return {width,
          PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER,
                           .src = ResManager::getRes(ResType::PUBLIC, "icon_rank" + std::to_string(rank))})};
}

RankCell textCell(double width, const std::string& text, const std::string& note) {
  return {width, withNote(newText(text, 24), note)};
}

RankCell playerCell(double width, const Proto::Public::SPublicMiniPlayer& player) {
  // An id of 0 means that there is no player to look up, so the name stands alone, without photo
  // or level.
  if (player.entityId.id == 0) return textCell(width, player.name);
  const auto cell = PVUI::newNode();
  // Measured from the cell's left edge, the photo is placed at 40 and the text begins at 84,
  // whatever the width.
  cell->addChild(PVUI::CustomPhoto::createSquare({.x = PHOTO / 2 + 4 - width / 2,
                                                  .scale = PHOTO / 72,
                                                  .defaultSrc = PVUI::headOf(player),
                                                  .actorId = player.entityId.id,
                                                  .serverId = player.entityId.typeEx,
                                                  .playerName = player.name,
                                                  .photo = player.photo}));
  const auto addLine = [&](double y, double size, const std::string& text) {
    cell->addChild(PVUI::newLabel({.x = PHOTO + 12 - width / 2,
                                   .y = y,
                                   .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                   .text = text,
                                   .style = {.size = size}}));
  };
  addLine(15, 24, player.name);
  addLine(-17, 22, langReader::getString(120317, player.level));  // level %s
  return {width, cell};
}

RankCell rewardCell(double width, const std::vector<Reward>& reward,
                    const std::optional<std::string>& condition) {
  // The null node leaves the column blank, but its width still counts in the row.
  if (reward.empty()) return {width, nullptr};
  const auto items = newItemRow(reward, {.anchorPoint = PVUI::POINT_LEFT_CENTER});
  const auto note = newText(condition.value_or(""), 20);
  const double noteRoom = condition.value_or("").empty() ? 0 : note->getContentSize().width + 8;
  // The note's room is taken off first, but the items keep at least 40, even if the cell is then
  // too narrow for both.
  const double room = std::max(width - 10 - noteRoom, 40.0);
  const pv::Size size = items->getContentSize();
  // For example, a cell 250 wide with a note of 60 leaves 250 - 10 - 68 = 172; items of 200 by 84
  // then shrink to 0.86, as the width is tighter than the height's 78 / 84.
  const double scale = std::min({1.0, (HEIGHT - 14) / size.height, room / size.width});
  // In a list with conditions the rewards of all rows begin at one place; else two of them stand in the
  // middle.
  const double length = size.width * scale,
               left = condition ? 5 - width / 2 : -std::min(std::max(length, USUAL_REWARDS), width) / 2;
  items->setScale(scale);
  // An empty condition still counts as one and starts the items 5 from the left edge. Without any,
  // a length of 60 is treated as 154 and starts at -77, so rows with one or two rewards line up.
  items->setPositionX(left);
  // The note is centred in its room, which leaves 4 free on either side of it.
  note->setPositionX(left + length + noteRoom / 2);
  const auto both = PVUI::newNode();
  both->addChild(items);
  both->addChild(note);
  return {width, both};
}

pv::Node::Ptr newRankRow(const std::vector<RankCell>& cells) {
  double width = 0;
  const auto row = PVUI::newNode();
  for (const RankCell& cell : cells) {
    if (cell.node) {
      // `width` is still the left edge of this cell: after one of 80, a cell of 200 has its middle
      // at 180.
      cell.node->setPosition(width + cell.width / 2, HEIGHT / 2 + 3);  // clear of the line
      row->addChild(cell.node);
    }
    width += cell.width;
  }
  row->setContentSize({width, HEIGHT});
  row->addChild(PVUI::newImage(
      {.x = width / 2, .y = 1, .width = width, .style = PVUI::uiSkin(UIType::WINDOW, "sep_line16")}));
  return row;
}
