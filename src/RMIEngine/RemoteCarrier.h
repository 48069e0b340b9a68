// Remote calls over the game socket.
#pragma once

#include "RMIEngine/RemoteCalls.h"
#include "schema/binary/remotecall.h"

/// Wraps each call in a socket message and dispatches the server's replies and pushes. The socket's owner
/// passes incoming messages to the static functions.
class RemoteCarrier : public RemoteCalls {
 public:
  /// `send` returns false without a connection. `whenDealtWith` calls back when the server has dealt with all
  /// that was sent.
  RemoteCarrier(std::function<bool(pv::RecordRef message)> send,
                std::function<void(std::function<void()>)> whenDealtWith);

  void invoke(const Call& call) override;

  static void onAnswer(const Protos::ServerRemoteAnswer& answer);
  static void onRefusal(const Protos::ServerRemoteRefusal& refusal);
  static void onPush(const Protos::ServerRemotePush& push);
  static void onDisconnected();

 private:
  std::function<void(std::function<void()>)> whenDealtWith_;
};
