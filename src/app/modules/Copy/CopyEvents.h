// What other features ask of the dungeons. EXIT_COPY and ENTER_DUNGON have no payload.
#pragma once

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/server/SystemParamDef.h"

/// Opens or closes the entrance window of a kind of dungeon.
struct EventType::ShowCopyEntrance {
  Define::ECopyType copyType = {};
  bool isShow = false;
};
