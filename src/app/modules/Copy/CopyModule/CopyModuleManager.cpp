/*
 * Creates the controllers for the gold and the VIP dungeon together at construction and finds them
 * by kind; callers get a plain pointer, while the map keeps ownership.
 */
#include "app/modules/Copy/CopyModule/CopyModuleManager.h"

#include "app/modules/Copy/CopyModule/Gold/GoldCopyController.h"
#include "app/modules/Copy/CopyModule/VipCopy/VipCopyController.h"

using Define::ECopyType;

CopyModuleManager::CopyModuleManager()
    : controllers_{{ECopyType::ECopyGold, pv::make<GoldCopyController>()},
                   {ECopyType::ECopyVipCopy, pv::make<VipCopyController>()}} {}

Controller* CopyModuleManager::getCopyByType(ECopyType kind) const {
  const auto found = controllers_.find(kind);
  return found == controllers_.end() ? nullptr : found->second.get();
}
