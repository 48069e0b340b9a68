// What other features ask of the dungeons. EXIT_COPY, ENTER_DUNGON, SHOWED_COPY_ENTRANCE,
// FUBEN_REQ_QIYU_YIRONG and COPY_BUYGOLD_TIME have no payload.
#pragma once

#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "engine/core/Owner.h"

/// Opens or closes the entrance window of a kind of dungeon.
struct EventType::ShowCopyEntrance {
  Define::ECopyType copyType = {};
  bool isShow = false;
};

struct EventType::EnterCopy {
  int fubenId = 0, floor = 0;
};
/// Asks whether the player may enter a dungeon, without entering it.
struct EventType::OpenCopy {
  int copyCode = 0;
};
/// Asks to be taken to that tile of a scene.
struct EventType::EnterScene {
  int sceneId = 0, x = 0, y = 0;
};
/// Asks whether to leave the gold or VIP dungeon.
struct EventType::CopyShowExitAlert {
  bool hide = false;
};

struct EventType::FubenReqEnterQiyufuben {
  int floor = 0;
};
struct EventType::FubenReqResucePep {
  int npcId = 0;
};
struct EventType::FubenReqSelectAnswer {
  int questionIdx = 0;
  int result = 0;  // the button that was pressed, 1 or 2
};
/// Hands stacks of the bag to an NPC of the adventure.
struct EventType::FubenReqQiyuSubitem {
  struct Entry {
    int count = 0;
    std::int64_t guid = 0;
  };
  int npcId = 0;
  std::vector<Entry> entries = {};
};

/// The server has asked a question, which the cache has by now.
FEATURE_EVENT(COPY_QUESTION_ASKED, CopyQuestionAsked);
struct EventType::CopyQuestionAsked {};

struct EventType::CopyEnterGoldcopy {
  int code = 0;
};
struct EventType::VipCopyEnterRes {
  int code = 0, copyMark = 0;
  pv::OwnedCallback<> onSuccess = {};
};

// The buttons of the sweep's result window.
struct EventType::CopySweepClosePanel {
  int copyCode = 0;  // 0 before the first record
};
struct EventType::CopySweepOverNotity {
  int time = 0;  // how many sweeps are asked for
  int copyCode = 0;
};
