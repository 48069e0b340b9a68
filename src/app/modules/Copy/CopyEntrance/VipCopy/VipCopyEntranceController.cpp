/*
 * Creates the view of the VIP entrance, and passes a wish to enter on to the proxy together with
 * its success callback.
 */
#include "app/modules/Copy/CopyEntrance/VipCopy/VipCopyEntranceController.h"

#include "app/modules/Copy/CopyEntrance/VipCopy/VipCopyEntranceModule.h"
#include "app/modules/Copy/CopyProxy.h"
#include "app/modules/Copy/CopyUtil.h"

std::shared_ptr<View> VipCopyEntranceController::_initViewClass() {
  return pv::make<VipCopyEntranceModule>();
}

void VipCopyEntranceController::onEnter(const EventType::VipCopyEnterRes& wish) {
  // If the check fails, no request goes out and onSuccess is not passed on.
  if (CopyUtil::checkMayEnter()) CopyProxy::get().enterVipCopy(wish.code, wish.copyMark, wish.onSuccess);
}
