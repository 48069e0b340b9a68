/*
 * Holds a controller for each kind that has an entrance, and sends show and hide to the right one.
 * The map owns the controllers; open_ only points at the one that was shown last. That one may
 * have closed in the meantime, so isOpenedAny also asks the controller itself.
 */
#include "app/modules/Copy/CopyEntrance/CopyEntranceManager.h"

#include "app/modules/Copy/CopyEntrance/Gold/GoldCopyEntranceController.h"
#include "app/modules/Copy/CopyEntrance/VipCopy/VipCopyEntranceController.h"

using Define::ECopyType;

CopyEntranceManager::CopyEntranceManager()
    : entrances_{{ECopyType::ECopyGold, pv::make<GoldCopyEntranceController>()},
                 {ECopyType::ECopyVipCopy, pv::make<VipCopyEntranceController>()}} {}

void CopyEntranceManager::showEntrance(ECopyType kind) {
  // Runs before the lookup, so a kind that is already open is closed and shown again.
  hideEntrance();
  open_ = getCopyEntranceByType(kind);
  if (open_) open_->show();
}

void CopyEntranceManager::hideEntrance() {
  // open_ is emptied before hide runs, so a nested call finds nothing left to close.
  if (Controller* entrance = std::exchange(open_, nullptr)) entrance->hide();
}

bool CopyEntranceManager::isOpenedAny() const { return open_ && open_->isShow(); }

Controller* CopyEntranceManager::getCopyEntranceByType(ECopyType kind) const {
  const auto found = entrances_.find(kind);
  return found == entrances_.end() ? nullptr : found->second.get();
}

void CopyEntranceManager::hide() {
  hideEntrance();
  static_cast<GoldCopyEntranceController&>(*entrances_.at(ECopyType::ECopyGold)).dropEndPanel();
}
