#pragma once

#include "GameServer.h"
#include "Headless.h"

/// A second connection that plays a role at wire level, without a client. `GameTest::join` makes one. Each
/// call returns when the server and the game's client have dealt with it.
class OtherPlayer {
 public:
  /// Logs in and enters the game.
  OtherPlayer(pv::Headless& app, standin::Role& role, const std::string& password);

  standin::Role& role() const { return role_; }
  void send(pv::RecordRef message);
  /// Returns the operation's results, if it has any. Throws `standin::Refusal` if the server refuses.
  template <class Operation>
  auto call(const Operation& arguments) {
    const pv::AnyRecord results = call(Operation::OPERATION, arguments);
    if constexpr (requires { typename Operation::Results; })
      return *results.get<typename Operation::Results>();
  }
  /// A call of any operation, whatever comes of it.
  void tryToCall(const pv::Operation& operation, pv::RecordRef arguments);
  void leave();

  /// What the server has sent. A remote push is followed by its record.
  standin::Messages received;
  template <class Message>
  Message last() const {
    return received.last<Message>();
  }

 private:
  pv::AnyRecord call(const pv::Operation& operation, pv::RecordRef arguments);
  void receive(std::string_view bytes);

  pv::Headless& app_;
  standin::Role& role_;
  std::unique_ptr<pv::Link> link_;
  pv::Frames frames_;
  std::uint32_t lastCall_ = 0;
};
