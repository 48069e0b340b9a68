// Timers, count-downs and callbacks that end with the object they belong to. See docs/lifetimes.md.
#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/Timers.h"

namespace pv {

class Owner;

/// Handle of a timer or count-down. Keep it only to stop the timer early: dropping it changes nothing.
/// Assigning stops the timer that it held, so `timeout_ = scheduleOnce(…)` restarts a timeout.
class Timer {
 public:
  Timer() = default;
  explicit Timer(Timers::Id id) : id_(id) {}
  Timer(Timer&& other) noexcept : id_(std::exchange(other.id_, 0)) {}
  Timer& operator=(Timer&& other) noexcept;

  /// Does nothing for a timer that has ended. May be called from the timer's own callback.
  void stop();
  /// False from the start of its last call on.
  bool isRunning() const;

 private:
  Timers::Id id_ = 0;
};

/// A span in which an owner's timers and callbacks are valid, such as one showing of a view. For base
/// classes: features only use `Owner`.
class Lifetime {
 public:
  using Ptr = std::shared_ptr<Lifetime>;

  explicit Lifetime(Owner& owner) : owner_(&owner) {}
  /// Stops the timers and disables the callbacks that exist now.
  void cancel();
  /// The same, and nothing joins this lifetime any more.
  void end();
  bool isOver() const { return !owner_; }

  /// Marks a callback of `lifetime` as the one that is running, for as long as this object exists.
  class Call {
   public:
    explicit Call(const Lifetime* lifetime) : outer_(std::exchange(current_, lifetime)) {}
    ~Call() { current_ = outer_; }
    Call(const Call&) = delete;
    Call& operator=(const Call&) = delete;

   private:
    const Lifetime* outer_;
  };
  /// Whether the innermost running callback belongs to this lifetime.
  bool isCurrent() const { return current_ == this; }

 private:
  friend class Owner;
  template <class>
  friend class Owned;
  struct Entry {
    Timers::Id id;
    bool pauses;
  };
  std::shared_ptr<const void> holdOwner() const;

  static inline const Lifetime* current_ = nullptr;
  Owner* owner_;
  std::uint32_t cancellations_ = 0;
  std::vector<Entry> timers_;
};

/// The result of `Owner::owned`: calls its function until the owner ends, and does nothing after that.
template <class Function>
class Owned {
 public:
  Owned(Lifetime::Ptr lifetime, Function function)
      : lifetime_(std::move(lifetime)),
        cancellations_(lifetime_->cancellations_),
        function_(std::move(function)) {}

  template <class... Args>
  requires std::invocable<Function&, Args...>
  void operator()(Args&&... args) const {
    const Lifetime::Ptr lifetime = lifetime_;
    if (lifetime->cancellations_ != cancellations_) return;
    const auto held = lifetime->holdOwner();
    const Lifetime::Call call(lifetime.get());
    function_(std::forward<Args>(args)...);
  }
  /// Tells whether the owner has ended since.
  std::function<bool()> expiry() const {
    return [lifetime = lifetime_, made = cancellations_] { return lifetime->cancellations_ != made; };
  }

 private:
  Lifetime::Ptr lifetime_;
  std::uint32_t cancellations_;  // when it was made
  mutable Function function_;
};

/// A callback that is stored and called later, such as the answer to a request. It accepts only what cannot
/// dangle: the result of `owned(…)`, or a lambda without captures. An empty one does nothing.
template <class... Args>
class OwnedCallback {
 public:
  OwnedCallback() = default;
  template <std::invocable<Args...> Function>
  OwnedCallback(Owned<Function> function) : isOver_(function.expiry()), function_(std::move(function)) {}
  template <std::invocable<Args...> Function>
  OwnedCallback(Function function) : function_(std::move(function)) {
    static_assert(std::is_empty_v<Function>, "what captures something needs an owner: owned([this] { … })");
  }

  explicit operator bool() const { return static_cast<bool>(function_); }
  /// Whether the owner has ended, so that a call would do nothing.
  bool isOver() const { return isOver_ && isOver_(); }
  void operator()(Args... args) const {
    if (function_) function_(std::forward<Args>(args)...);
  }

 private:
  std::function<bool()> isOver_;
  std::function<void(Args...)> function_;
};

/// Base of nodes, views, controllers and proxies; any other class may derive from it or hold one. What is
/// started here never runs after the owner has ended, so callbacks may capture `this`. Times are in seconds,
/// and no callback comes in the frame in which it was set.
class Owner {
 public:
  Owner() = default;
  virtual ~Owner();
  Owner(const Owner&) = delete;
  Owner& operator=(const Owner&) = delete;

  /// Calls `call` every `seconds` (0: every frame), `repeatCount` times (0: without end).
  Timer schedule(std::function<void()> call, double seconds, int repeatCount = 0);
  Timer scheduleOnce(double seconds, std::function<void()> call);
  /// Unlike the two above, it does not wait for a node to be on stage.
  Timer onNextFrame(std::function<void()> call);

  /// Calls `onTick` after each second with the seconds left, last with 0, and then `onEnd`. It follows the
  /// clock: it never pauses, and skips the seconds in which the app slept.
  Timer countDown(std::int64_t seconds, std::function<void(std::int64_t left)> onTick,
                  std::function<void()> onEnd = {});
  /// The same in milliseconds, counting up.
  struct CountDown {
    std::int64_t total = INT64_MAX;  // by default without end
    std::int64_t interval = 1000;
    std::function<void(std::int64_t elapsed)> onTick = {};  // also at the end, with the total
    std::function<void()> onEnd = {};
  };
  Timer countDown(CountDown params);

  /// Wraps a callback that somebody else keeps: `.onSuccess = owned([this] { refresh(); })`.
  template <class Function>
  Owned<Function> owned(Function function) {
    return {lifetimeOfNewWork(), std::move(function)};
  }

  /// Ends all that was started so far. The owner can be used again.
  virtual void cancelAll();

 protected:
  /// The lifetime that a timer or callback gets when it is set now.
  virtual Lifetime::Ptr lifetimeOfNewWork();
  /// Keeps the owner alive during a callback, if it is shared.
  virtual std::shared_ptr<const void> holdDuringCallback() const { return nullptr; }
  /// Whether the timers of `schedule` and `scheduleOnce` wait. Call `updateTimersPaused` when the answer
  /// changes.
  virtual bool timersPaused() const { return false; }
  void updateTimersPaused();

 private:
  friend class Lifetime;
  /// `call` gets the id of its timer.
  Timer addTimer(std::function<void(Timers::Id)> call, double seconds, bool pauses);

  Lifetime::Ptr life_;  // made on first use
};

}  // namespace pv
