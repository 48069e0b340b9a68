// What the server pushes over the remote layer, held back until the game can take it.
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

/// `message` is empty if nobody knows its structure id.
using Handler = std::function<void(int command, const pv::AnyRecord& message)>;

/// Takes the message that the incoming stream holds: handles it, or keeps it until receiving starts. Of
/// kept messages there are 4,096 at most; later ones are dropped.
void onMessage(int command);
/// Without a handler, messages are written to the log, secrets masked.
void setOnMessageCallback(Handler handler);
/// What followed the message that is being handled; null: nothing.
const IMessageEx* extension();

/// Hands out what was kept, 20 ms a frame, and then lets messages through at once.
void startReceiveCommand();
/// Holds messages back again. Those that wait for the next drain step are handed out at once; called from a
/// handler, it leaves them in the queue.
void stopReceiveCommand();
/// Drops the kept messages unhandled, and holds back new ones.
void clear();

/// How long the handler takes for each command.
struct Cost {
  double maxCost = 0;  // milliseconds
  int times = 0;
};
void setTestOnMessageCallback(std::function<void(int command, const Cost& cost)> callback);

/// Adds a message type. A structure id can be taken only once: "[MessageManager] structUid duplicate, ...".
void regist(const pv::RecordType& type);

}  // namespace MessageManager
}  // namespace MQ
