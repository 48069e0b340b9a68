// Who wants to hear what. Listeners of a key are called highest priority first, then in the order of
// registration.
#pragma once

#include <array>
#include <cstddef>
#include <cstring>
#include <functional>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

/// One bus. It knows keys and untyped values; `Listener` and the buses built on it give both their types.
class Dispatcher {
 public:
  using Key = std::uint64_t;
  /// A member function, kept as its bytes: enough to compare it and to call it.
  struct Function {
    std::array<std::byte, sizeof(void (Dispatcher::*)())> bytes{};
    void (*invoke)(void* owner, const Function& self, const void* value) = nullptr;
    bool operator==(const Function&) const = default;
  };

  /// What a listener holds of its registration.
  struct Registration;
  using Handle = std::shared_ptr<Registration>;

  /// All registrations that somebody still holds.
  static std::size_t live();

  Dispatcher();
  ~Dispatcher();
  Dispatcher(const Dispatcher&) = delete;
  Dispatcher& operator=(const Dispatcher&) = delete;

  /// The same function of the same owner is registered once; another priority moves it.
  Handle add(Key key, void* owner, const Function& function, double priority = 0);
  Handle add(Key key, std::function<void(const void*)> call, double priority = 0);
  /// From here on it is not called any more; the dispatcher may be gone. `forGood`: its owner ends, too.
  static void remove(const Handle& registration, bool forGood = false);
  static bool isLive(const Handle& registration);

  /// Calls who listens now; listeners may add, remove, clear and dispatch meanwhile. Allocates nothing. What
  /// a listener throws ends the dispatch and reaches the caller.
  void dispatch(Key key, const void* value) const;
  bool has(Key key) const;
  void clear();

 private:
  struct Core;
  std::shared_ptr<Core> core_;
};
