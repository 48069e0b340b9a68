// What taps have sent, until the server has dealt with it.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/net/Record.h"

namespace pv {

/// Whether a request that is sent now is an order, for which the player waits: a tap sends it, and the schema
/// doesn't call it `repeatable`.
bool isOrder(const RecordType& request);

/// A request that a tap sends. It is under way as long as somebody holds it, and guards the screen against
/// the second half of a double tap, at its start and at its end.
struct TappedRequest {
  explicit TappedRequest(RecordRef request);
  virtual ~TappedRequest();

  const RecordType* type;
  std::string content;
  int tap;  // 0 if no tap sends it
  bool isOrder, isSent = false;
};

namespace TappedRequests {

/// Notes a request that is about to be sent. If it must not be, returns the one under way that forbids it: of
/// orders a single tap's are sent at a time, and a repeatable request isn't sent again by the next tap.
std::shared_ptr<TappedRequest> add(const std::shared_ptr<TappedRequest>& request);

/// Sets what makes the player wait, and with false lets him go on. It is called for each order, also for one
/// that must not be sent.
void onWait(std::function<void(bool waits)> show);

}  // namespace TappedRequests

}  // namespace pv
