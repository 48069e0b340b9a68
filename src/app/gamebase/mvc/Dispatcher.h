// An event bus. The listeners of a key are called highest priority first, then in order of registration.
#pragma once

#include <array>
#include <cstddef>
#include <cstring>
#include <functional>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

namespace pv {
class Lifetime;
}

/// Keys and values are untyped here; `Listener`, `EventDispatcher` and `NetDispatcher` add the types.
class Dispatcher {
 public:
  using Key = std::uint64_t;
  /// A member function, kept as its bytes: enough to compare it and to call it.
  struct Function {
    std::array<std::byte, sizeof(void (Dispatcher::*)())> bytes{};
    void (*invoke)(void* owner, const Function& self, const void* value) = nullptr;
    bool operator==(const Function&) const = default;
  };

  /// A listener keeps the handle to remove its registration.
  struct Registration;
  using Handle = std::shared_ptr<Registration>;

  /// The number of registrations that exist, for leak checks.
  static std::size_t live();

  Dispatcher();
  ~Dispatcher();
  Dispatcher(const Dispatcher&) = delete;
  Dispatcher& operator=(const Dispatcher&) = delete;

  /// The same function of the same owner is registered once; another priority moves it.
  Handle add(Key key, void* owner, const Function& function, double priority = 0);
  Handle add(Key key, std::function<void(const void*)> call, double priority = 0);
  /// The registration's function runs as a callback of `lifetime`, which must outlive the registration.
  static void setLifetime(const Handle& registration, const pv::Lifetime* lifetime);
  /// Safe after the dispatcher is gone. `forGood`: the owner is ending, so `add` must not revive it.
  static void remove(const Handle& registration, bool forGood = false);
  static bool isLive(const Handle& registration);

  /// Calls the current listeners, which may add, remove, clear and dispatch meanwhile. Allocates nothing.
  /// What a listener throws ends the dispatch and reaches the caller.
  void dispatch(Key key, const void* value) const;
  bool has(Key key) const;
  void clear();

 private:
  struct Core;
  std::shared_ptr<Core> core_;
};
