// The typed key of an event. Sender and listener agree on the payload, or the code does not compile.
#pragma once

#include <cstdint>
#include <string_view>

/// A payload is defined once, in the `…Events.h` of the feature that handles the event; `tools/check` refuses
/// a second definition. An event without data needs none.
template <class Payload>
struct Event {
  const char* name;
  std::int64_t id;
};

/// Event ids start here. Below are the server's command numbers, which are keys of the same bus.
constexpr int FIRST_EVENT = 1'000'000'000;

/// A 62-bit FNV-1a hash of the name, above all ids of EventType.h.
consteval std::int64_t featureEventId(std::string_view name) {
  std::uint64_t hash = 0xcbf29ce484222325;
  for (const char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 0x100000001b3;
  return static_cast<std::int64_t>((hash >> 2) | (std::uint64_t{1} << 62));
}

/// Adds an event that EventType.h does not list. It stands in the feature's own `…Events.h`:
///
///     FEATURE_EVENT(BELL_RUNG, BellRung);
///     struct EventType::BellRung { int times = 1; };
#define FEATURE_EVENT(NAME, Payload)                                  \
  namespace EventType {                                               \
  struct Payload;                                                     \
  inline constexpr Event<Payload> NAME{#NAME, featureEventId(#NAME)}; \
  }                                                                   \
  static_assert(true)
