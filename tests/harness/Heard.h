// Records events of the global bus, for as long as the recorder exists.
#pragma once

#include <string>
#include <vector>

#include "app/gamebase/mvc/EventDispatcher.h"

class EventRecorder {
 public:
  EventRecorder() = default;
  EventRecorder(const EventRecorder&) = delete;
  ~EventRecorder() {
    for (const auto& handle : handles_) Dispatcher::remove(handle, /*forGood=*/true);
  }

 protected:
  void record(Dispatcher::Key key, std::function<void(const void*)> call) {
    handles_.push_back(EventDispatcher::bus().add(key, std::move(call)));
  }

 private:
  std::vector<Dispatcher::Handle> handles_;
};

/// The payloads of one event: `Heard prompts(EventType::PUBLIC_ADD_PROMPT);`
template <class Payload>
struct Heard : std::vector<Payload>, private EventRecorder {
  explicit Heard(const Event<Payload>& event) {
    record(EventDispatcher::keyOf(event), [this](const void* payload) {
      this->push_back(payload ? *static_cast<const Payload*>(payload) : Payload{});
    });
  }
};

/// Which of several events were raised, in order.
class HeardNames : private EventRecorder {
 public:
  template <class... Payloads>
  explicit HeardNames(const Event<Payloads>&... events) {
    (record(EventDispatcher::keyOf(events),
            [this, name = events.name](const void*) { names_.push_back(name); }),
     ...);
  }
  /// The names of the events since the last call.
  std::vector<std::string> take() { return std::exchange(names_, {}); }

 private:
  std::vector<std::string> names_;
};
