/*
 * Takes pushed messages off the incoming stream and hands them to the handler at once or keeps
 * them in a queue. The mode begins as Holding; startReceiveCommand makes it Draining, in which
 * handOut delivers the oldest first, and once the queue is empty it becomes Receiving and new
 * messages skip the queue. While draining, new ones join the end, which keeps their order, and
 * only login commands overtake. All functions share one State, and a handler may call back into
 * them, so its fields must be read again after each handler.
 */
#include "RMIEngine/MessageManager.h"

#include <deque>
#include <map>
#include <optional>

#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Timers.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/RecordType.h"
#include "schema/remote/command.h"

namespace MQ::MessageManager {
namespace {

using namespace Proto::Command;

// Checked between messages, so a frame can run over by the length of one handler.
constexpr double BUDGET = 20;  // milliseconds a frame
constexpr std::size_t MAX_KEPT = 4096;

enum class Mode { Holding, Draining, Receiving };

struct Push {
  int command;
  pv::AnyRecord message;
  std::optional<IMessageEx> extension;
};

struct State {
  std::map<std::int32_t, const pv::RecordType*> types;
  std::deque<Push> kept;
  Mode mode = Mode::Holding;
  pv::Timers::Id drain = 0;  // the next drain step
  const Push* current = nullptr;
  Handler handler = [](int command, const pv::AnyRecord& message) {
    pv::Log::line("command " + std::to_string(command) + ": " +
                  (message ? pv::Record::text(*message) : "unknown"));
  };
  std::function<void(int, const Cost&)> test;
  std::map<int, Cost> costs;

  State() {
    for (const pv::SchemaFile* file : pv::schemaFiles()) {
      for (const pv::RecordType* type : file->records) {
        // Types with a negative uid stay out of the table, so they can share one without counting
        // as duplicates.
        if (type->uid >= 0) add(*type);
      }
    }
  }
  void add(const pv::RecordType& type) {
    if (types.emplace(type.uid, &type).second) return;
    throw pv::Error("[MessageManager] structUid duplicate, the structUid is:" + std::to_string(type.uid));
  }
};

State& state() { return pv::moduleState<State>(); }

/// Whether a command belongs to the login, and so can't wait until the game is ready.
bool isUrgent(int command) {
  return command == static_cast<int>(ECmdCoreCommand::ECmdCoreKillUser) ||
         command == static_cast<int>(EPublicCommand::ECmdPublicLoginNeedQueue) ||
         command == static_cast<int>(EPublicCommand::ECmdPublicLoginQueueEnd);
}

void handle(const Push& push) {
  const double start = pv::steadyMilliseconds();
  // Handlers can nest, when one of them causes another message to be handled. The outer push is
  // put back afterwards, so extension() again answers for the right message.
  const Push* outer = std::exchange(state().current, &push);
  const Handler handler = state().handler;  // it may set another
  pv::guard([&] { handler(push.command, push.message); });
  state().current = outer;
  if (!state().test) return;
  const double taken = pv::steadyMilliseconds() - start;
  Cost& cost = state().costs[push.command];
  // Calls of 3 ms and then 2 ms give {3, 1} and {3, 2}. Only calls made while a test callback is
  // set are counted.
  cost = {std::max(cost.maxCost, taken), cost.times + 1};
  state().test(push.command, cost);
}

/// Hands on the oldest message. It leaves the queue first, since its handler may bring in more.
void handleFirst() {
  const Push push = std::move(state().kept.front());
  state().kept.pop_front();
  handle(push);
}

void cancelDrainStep() { pv::Timers::unschedule(std::exchange(state().drain, 0)); }

/// One drain step. A handler may stop or clear the manager, so the mode is checked after each.
void handOut() {
  // Ends the timer that led here; a new one is scheduled only if the budget runs out.
  cancelDrainStep();
  const double start = pv::steadyMilliseconds();
  while (state().mode == Mode::Draining) {
    if (state().kept.empty()) {
      state().mode = Mode::Receiving;
    } else if (pv::steadyMilliseconds() - start <= BUDGET) {
      handleFirst();
    } else {
      // A handler that stopped and restarted the manager may have scheduled a step already, and
      // there must not be two.
      if (state().drain == 0) state().drain = pv::Timers::schedule(handOut, 0);
      return;
    }
  }
}

}  // namespace

void onMessage(int command) {
  auto& stream = pv::CPimCdeSerializestream::getInstance(false);
  Push push{command, {}, {}};
  // With an unknown id the rest is left unread, and the push goes on with an empty message.
  const auto type = state().types.find(stream.readInt());
  if (type != state().types.end()) {
    push.message = pv::Record::read(stream, *type->second);
    // The braces matter: they guarantee that ex1 is read before ex2, which parentheses would not.
    if (stream.readByte() > 0) push.extension = IMessageEx{stream.readInt(), stream.readInt()};
  }
  if (state().mode == Mode::Receiving || isUrgent(command)) return handle(push);
  // A full queue keeps its oldest messages and drops the new one.
  if (state().kept.size() >= MAX_KEPT)
    return pv::Log::line("too many early commands, dropped: " + std::to_string(command));
  state().kept.push_back(std::move(push));
  pv::Log::line("Warnning early command which:" + std::to_string(command));
}

void setOnMessageCallback(Handler handler) {
  if (handler) state().handler = std::move(handler);
}

const IMessageEx* extension() {
  // The result points into the push being handled, so it must not be kept after the handler
  // returns.
  const Push* push = state().current;
  return push && push->extension ? &*push->extension : nullptr;
}

void startReceiveCommand() {
  if (state().mode != Mode::Holding) return;
  state().mode = Mode::Draining;
  handOut();
}

void stopReceiveCommand() {
  // Read before the cancelling sets it to 0. It is also 0 inside a handler that a drain step
  // calls, so the backlog then stays queued.
  const bool flush = state().drain != 0;
  cancelDrainStep();
  state().mode = Mode::Holding;
  while (flush && !state().kept.empty()) handleFirst();
}

void clear() {
  // Emptied first, so that the stop finds nothing to flush.
  state().kept.clear();
  stopReceiveCommand();
}

void setTestOnMessageCallback(std::function<void(int, const Cost&)> callback) {
  state().test = std::move(callback);
}

void regist(const pv::RecordType& type) { state().add(type); }

}  // namespace MQ::MessageManager
