// Tooltips. There is one instance of each kind, refilled each time it is shown.
#pragma once

#include "app/managers/ToolTipTypes.h"
#include "app/managers/TopTipManager.h"

/// The interface of nodes that show an item.
class ItemCellNode {
 public:
  virtual ~ItemCellNode() = default;
  virtual std::optional<ToolTipType> getTipType() const = 0;
  virtual TopTipManager::Id getId() const = 0;
  /// With `BEFORE_HIDE`: whether its tooltip may replace another. False for cells inside a tooltip.
  virtual bool onShow(TopTipManager::Phase) { return true; }
};

namespace ToolTipManager {

struct Params {
  std::optional<ToolTipType> tipType = {};  // default: the cell's, else `SIMPLE`
  /// Finished content (`std::shared_ptr<ToolTipData>`), or the input that the kind builds it from. Without
  /// `data` and `cell` the tooltip shows its previous content.
  std::any data = {};
  pv::Node::Ptr cell = {};  // an `ItemCellNode` supplies the refer node and the id
  std::optional<pv::Rect> rect = {};
  pv::Node::Ptr referNode = {};
  TopTipManager::Id id = {};
  pv::Node::Ptr father = {};
  std::optional<pv::Point> curPos = {};
  std::function<bool(TopTipManager::Phase)> onShow = {};
};
/// Does nothing if there is no content.
void show(const Params& params);

void hide();
void hide(const TopTipManager::Id& id);
inline bool isShow(const TopTipManager::Id& id) { return TopTipManager::isShow(id); }

/// The shared instance of that kind; null if the kind has no class.
std::shared_ptr<ToolTip> getTemplate(ToolTipType tipType);
/// The tooltip shown last; null after a `hide`.
std::shared_ptr<ToolTip> getCurToolTip();
void setCurToolTipData(const std::shared_ptr<ToolTipData>& data);
/// Releases all instances.
void clear();

}  // namespace ToolTipManager
