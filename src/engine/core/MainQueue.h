// Runs jobs on worker threads and delivers their callbacks on the main thread.
#pragma once

#include <functional>
#include <memory>

namespace pv::MainQueue {

using Call = std::function<void()>;

/// Runs `job` on a worker thread. The callback that it returns runs on the main loop at the start of a later
/// frame, unless the game has restarted. `job` must not touch game state; what it captures is destroyed on
/// the main thread. An exception in `job` is only logged.
void work(std::function<Call()> job);
/// The same for work that nobody waits for. It gives way to all other jobs, and leaves some workers free.
void workInBackground(std::function<Call()> job);

/// Calls `call` at the start of the next frame.
void later(Call call);

/// Lets another thread (HTTP, socket) post callbacks to the main loop. Create it on the main thread. Copies
/// share one pending reply, which `settle()` waits for until `last` is called or the last copy is destroyed.
class Reply {
 public:
  Reply();
  /// Posts a callback; more may follow.
  void send(Call call) const;
  void last(Call call) const;
  /// Stops `settle()` from waiting for this reply, for connections that may stay idle.
  void idle() const;

 private:
  struct Debt;
  std::shared_ptr<Debt> debt_;
};

/// Runs the queued callbacks. The first phase of each frame.
void deliver();
/// Waits until no reply is pending, with a timeout in real seconds. False on timeout.
bool settle(double seconds);
/// Whether callbacks are queued for the next frame.
bool waiting();
/// Discards all queued and pending callbacks.
void forget();

}  // namespace pv::MainQueue
