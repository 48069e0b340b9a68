// Explains what the player tapped. Of each kind of tooltip there is one, which is filled anew each time.
#pragma once

#include "app/managers/TopTipManager.h"
#include "app/modules/ToolTip/ToolTipTypes.h"

/// What a node is that holds an item.
class ItemCellNode {
 public:
  virtual ~ItemCellNode() = default;
  virtual std::optional<ToolTipType> getTipType() const = 0;
  virtual TopTipManager::Id getId() const = 0;
  /// Before hiding: whether its tooltip may take the place of another. False for cells within a tooltip.
  virtual bool onShow(TopTipManager::Phase) { return true; }
};

namespace ToolTipManager {

struct Params {
  std::optional<ToolTipType> tipType = {};  // that of the cell, else `SIMPLE`
  /// Content that is ready (`std::shared_ptr<ToolTipData>`), or what the kind makes it from. With neither
  /// this nor a cell the tooltip shows what it showed last.
  std::any data = {};
  pv::Node::Ptr cell = {};  // if it is an `ItemCellNode`, node and id are its own
  std::optional<pv::Rect> rect = {};
  pv::Node::Ptr referNode = {};
  TopTipManager::Id id = {};
  pv::Node::Ptr father = {};
  std::optional<pv::Point> curPos = {};
  std::function<bool(TopTipManager::Phase)> onShow = {};
};
/// Nothing happens when there is nothing to tell.
void show(const Params& params);

void hide();
void hide(const TopTipManager::Id& id);
inline bool isShow(const TopTipManager::Id& id) { return TopTipManager::isShow(id); }

/// The one of its kind; null when the kind has no class.
std::shared_ptr<ToolTip> getTemplate(ToolTipType tipType);
/// The one shown last, until something is hidden.
std::shared_ptr<ToolTip> getCurToolTip();
void setCurToolTipData(const std::shared_ptr<ToolTipData>& data);
/// Lets go of all of them.
void clear();

}  // namespace ToolTipManager
