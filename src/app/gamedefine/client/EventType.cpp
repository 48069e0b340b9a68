// Its line in the header gives an event its id.
#define EVENT(NAME, Payload) \
  struct Payload;            \
  extern constinit const Event<Payload> NAME = {#NAME, FIRST_EVENT + __LINE__}

#include "app/gamedefine/client/EventType.h"
