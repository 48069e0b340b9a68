// The requests that taps have sent and that are still under way, so that no other tap sends the same again.
#pragma once

#include <memory>
#include <string>

#include "engine/net/Record.h"

namespace pv {

/// A request that a tap sends. It is under way as long as somebody holds it.
struct TappedRequest {
  explicit TappedRequest(RecordRef request);
  virtual ~TappedRequest() = default;

  const RecordType* type;
  std::string content, subject;  // the subject leaves out the fields that the schema marks as a choice
  int tap;                       // 0 if no tap sends it
};

namespace TappedRequests {

/// The request under way that `next` would repeat, so that `next` must not be sent; null if there is none.
/// What a tap buys, uses or claims is not sent again while an earlier tap's request about the same thing is
/// under way, even if another amount is chosen by now. A repeatable request is held back only if the last tap
/// that sent anything sent the same.
std::shared_ptr<TappedRequest> findRepeated(const TappedRequest& next);

/// Notes a request that is being sent. Ignores one that no tap sends.
void add(const std::shared_ptr<TappedRequest>& request);

}  // namespace TappedRequests

}  // namespace pv
