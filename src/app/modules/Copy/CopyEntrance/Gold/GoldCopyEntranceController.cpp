/*
 * Passes the requests of the gold dungeon to the proxy and stores what the server pushes in the
 * shared cache, from which the view reads. The end of a run takes another way: its data goes
 * straight into a panel that a timer brings up three seconds later.
 */
#include "app/modules/Copy/CopyEntrance/Gold/GoldCopyEntranceController.h"

#include "app/managers/LayerManager.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Copy/CopyEntrance/Gold/GoldCopyEndLayer.h"
#include "app/modules/Copy/CopyEntrance/Gold/GoldCopyEntranceModule.h"
#include "app/modules/Copy/CopyProxy.h"
#include "schema/remote/command.h"

using namespace Proto::Game;

static constexpr double END_PANEL_SECONDS = 3;

static GoldCopyCache& cache() { return Cache::copyCache().goldCopyCache; }

std::shared_ptr<View> GoldCopyEntranceController::_initViewClass() {
  return pv::make<GoldCopyEntranceModule>();
}

void GoldCopyEntranceController::_onInit() {
  using Self = GoldCopyEntranceController;
  using enum Proto::Command::EPublicCommand;
  listen(EventType::COPY_ENTER_GOLDCOPY, &Self::onEnter);
  listen(EventType::COPY_BUYGOLD_TIME, &Self::onBuy);
  listen(ECmdPublicPushGoldCopyInfo, &Self::onInfo);
  listen(ECmdPublicPushGoldCopyDetail, &Self::onDetail);
  listen(ECmdPublicPushGoldCopyStartInfo, &Self::onStart);
  listen(ECmdPublicPushGoldCopyEndInfo, &Self::onEnd);
}

void GoldCopyEntranceController::onEnter(const EventType::CopyEnterGoldcopy& wish) {
  CopyProxy::get().enterGoldCopy(wish.code, 0);
}

void GoldCopyEntranceController::onBuy() { CopyProxy::get().buyGoldCopyChallengeTimes(); }
void GoldCopyEntranceController::onInfo(const SGoldCopyInfo& info) { cache().setInfo(info); }
void GoldCopyEntranceController::onDetail(const SGoldCopyDetail& detail) { cache().setDetail(detail); }
void GoldCopyEntranceController::onStart(const SGoldCopyStart& times) { cache().setTimeInfo(times); }

void GoldCopyEntranceController::onEnd(const SGoldCopyEndInfo& end) {
  // A new end replaces the earlier one, whether that panel is waiting or already on screen, so
  // there is at most one.
  dropEndPanel();
  // The message is captured by value, because the reference is good only during this call and the
  // timer fires later.
  endTimer_ = scheduleOnce(END_PANEL_SECONDS, [this, end] {
    const auto panel = pv::make<GoldCopyEndLayer>(end);
    // The weak pointer lets dropEndPanel find the panel without keeping alive one that the player
    // has already closed.
    endPanel_ = panel;
    LayerManager::add2WindowLayer(panel);
  });
}

void GoldCopyEntranceController::dropEndPanel() {
  // The timer is stopped for a panel that is still to come; the lock below finds one that was
  // shown and still exists.
  endTimer_.stop();
  if (const auto panel = endPanel_.lock()) panel->removeFromParent();
}
