// What the formation screens ask of the server, and how others refresh the formation window.
#pragma once

#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "config/Formations.h"
#include "schema/binary/comm.h"

/// The values of `PUBLIC_VIEW_UPDATE` for `UIMap::METHODLAYER`.
enum class MethodPage {
  saveAndLeave = 1,
  lineUp,  // the board, both panels and the knight column; unsaved moves are dropped
  topBar,
  formations  // the strip and both panels
};

/// Asks for the whole state, which otherwise comes unasked.
struct EventType::MethodArrayinfo {};
/// Asks for one line-up.
struct EventType::MethodArrayposinfo {
  LineUpType battleArrayType = LineUpType::attack;
};
/// Saves one line-up.
struct EventType::MethodArraydata {
  LineUpType battleArrayType = LineUpType::attack;
  int battleArrayId = 0;
  int actorPosIdx = 0;
  std::vector<Protos::CommZFPosData> zfPosList = {};
};
struct EventType::MethodLearn {
  int battleArrayId = 0;
};
/// Feeds items to a learned formation.
struct EventType::MethodPromote {
  int battleArrayId = 0;
  std::vector<Protos::CommConsumeData> guidDatalist = {};
};
