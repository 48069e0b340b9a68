// Raises the events that pushed bag records lead to.
#pragma once

#include "app/modules/Player/ItemUpdateEvents.h"

namespace PackUpdater {

/// `posType` is an `EPlayerItemPosType`; only the slot bag and the role have events.
void handleBagInited(int posType);
void handleBagUpdate(const Proto::Game::SPlayerItemUpdate& update);
/// Passes the prizes of the lucky draw and of egg smashing to their screens.
void handleUpdateCode(const Proto::Game::SSeqPlayerItemUpdate& push);

}  // namespace PackUpdater
