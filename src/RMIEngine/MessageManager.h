// Receives the server's remote-layer pushes, and queues them until the game is ready.
#pragma once

#include <functional>

#include "engine/net/Record.h"

namespace MQ {

/// Two numbers that may follow a pushed message. Those of a fight report begin with its map.
struct IMessageEx {
  std::int32_t ex1 = 0, ex2 = 0;
  bool operator==(const IMessageEx&) const = default;
};

namespace MessageManager {

/// `message` is empty if its structure id is unknown.
using Handler = std::function<void(int command, const pv::AnyRecord& message)>;

/// Reads a push from the incoming stream. Handles it, or queues it until receiving starts. The queue holds
/// 4,096 messages; further ones are dropped.
void onMessage(int command);
/// Without a handler, messages are written to the log, secrets masked.
void setOnMessageCallback(Handler handler);
/// The extension of the message being handled; null if it has none.
const IMessageEx* extension();

/// Delivers the queued messages, up to 20 ms a frame, and after that delivers new ones immediately.
void startReceiveCommand();
/// Starts queueing again. A backlog that is still being delivered is flushed first, unless this is called
/// from a handler.
void stopReceiveCommand();
/// Discards the queued messages and starts queueing again.
void clear();

/// Profiling: the handler's longest time and number of calls for a command.
struct Cost {
  double maxCost = 0;  // milliseconds
  int times = 0;
};
void setTestOnMessageCallback(std::function<void(int command, const Cost& cost)> callback);

/// Registers a message type. A second one with the same structure id is an error: "[MessageManager] structUid
/// duplicate, ...".
void regist(const pv::RecordType& type);

}  // namespace MessageManager
}  // namespace MQ
