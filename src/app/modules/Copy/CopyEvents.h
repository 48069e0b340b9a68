// What other features ask of the dungeons. EXIT_COPY and ENTER_DUNGON have no payload.
#pragma once

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/server/SystemParamDef.h"

/// Opens or closes the entrance window of a kind of dungeon.
struct EventType::ShowCopyEntrance {
  Define::ECopyType copyType = {};
  bool isShow = false;
};

struct EventType::EnterCopy {
  int fubenId = 0, floor = 0;
};
/// Asks to be taken to that tile of a scene.
struct EventType::EnterScene {
  int sceneId = 0, x = 0, y = 0;
};
struct EventType::FubenReqResucePep {
  int npcId = 0;
};
struct EventType::FubenReqSelectAnswer {
  int questionIdx = 0;
  int result = 0;  // the button that was pressed, 1 or 2
};
