// The type of an event's key. Who dispatches and who listens agree on the payload, or the code does not
// compile.
#pragma once

/// The payload is defined where its feature lives; an event that carries nothing never needs a definition of
/// it.
template <class Payload>
struct Event {
  const char* name;
  int id;
};

/// Below it lie the numbers of the server's commands, keys of the same bus.
constexpr int FIRST_EVENT = 1'000'000'000;
