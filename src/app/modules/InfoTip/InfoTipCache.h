#pragma once

#include "app/gamebase/pvui/basic/TileListData.h"
#include "app/modules/InfoTip/InfoTipEvents.h"

/// The notices that wait for the player, at most one for each key. Positions count from 1.
/// `TIP_UPDATE_NUMBER` is raised when their number changes.
class InfoTipCache {
 public:
  using Notice = EventType::TipInfoAdd;
  using List = PVUI::TileListData<Notice>;

  /// Replaces the notice of the same key in place. Otherwise it inserts at `pos`, by default at the end.
  void insertData(Notice notice, int pos = 0);
  void removeData(int pos);
  void removeDataByKey(const std::string& key) { removeData(positionOf(key)); }
  /// What a tap does: removes the notice unless it stays, and runs its action. It takes a copy, since the
  /// removal refills the row that was tapped.
  void open(Notice notice);

  int getInfoLength() const { return list_->count(); }
  /// The notices for a list, which then follows every change.
  const std::shared_ptr<List>& getTileListData() const { return list_; }

 private:
  /// 0 without such a notice.
  int positionOf(const std::string& key) const;

  std::shared_ptr<List> list_ = std::make_shared<List>();
};

namespace Cache {
InfoTipCache& infoTipCache();
}
