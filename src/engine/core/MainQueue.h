// The way from workers back to the one thread that runs the game.
#pragma once

#include <functional>
#include <memory>

namespace pv::MainQueue {

using Call = std::function<void()>;

/// Runs `job` on a worker. What it returns is called on the main loop at the start of a later frame, or
/// never, if the game has restarted by then. `job` touches nothing of the game, but may carry what belongs to
/// it: that ends on the game's thread. A job that throws only writes a log line.
void work(std::function<Call()> job);

/// Calls `call` at the start of the next frame.
void later(Call call);

/// For workers of their own (HTTP, socket): made on the main thread, answered from any. Copies are one debt,
/// which `settle()` waits for until it is paid by `last` or by the end of the last copy.
class Reply {
 public:
  Reply();
  /// An answer after which more may come.
  void send(Call call) const;
  void last(Call call) const;
  /// For connections that may stay silent for ever: nobody waits for them.
  void idle() const;

 private:
  struct Debt;
  std::shared_ptr<Debt> debt_;
};

/// The frame's first phase: calls what has arrived.
void deliver();
/// Waits until no worker owes an answer or `seconds` of real time are over; true if none does.
bool settle(double seconds);
/// Whether something has arrived that the next frame will call.
bool waiting();
/// Nothing of what is under way arrives any more.
void forget();

}  // namespace pv::MainQueue
