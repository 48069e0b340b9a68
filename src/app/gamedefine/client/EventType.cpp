// Its line in the header gives an event its id. All lie above the command numbers, keys of the same bus.
#define EVENT(NAME, Payload) \
  struct Payload;            \
  extern constinit const Event<Payload> NAME = {#NAME, 1'000'000'000 + __LINE__}

#include "app/gamedefine/client/EventType.h"
