#include "engine/net/TappedRequests.h"

#include <ranges>
#include <vector>

#include "engine/core/Runtime.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/RecordType.h"
#include "engine/scene/Touch.h"

namespace pv {
namespace {

struct State {
  std::vector<std::weak_ptr<TappedRequest>> sent;  // oldest first
};

}  // namespace

TappedRequest::TappedRequest(RecordRef request) : type(&request.type()), tap(TouchDispatch::currentTap()) {
  if (!tap) return;
  CPimCdeSerializestream all;
  Record::write(all, request);
  content = all.bytes().data();
  subject = Record::subject(request);
}

std::shared_ptr<TappedRequest> TappedRequests::findRepeated(const TappedRequest& next) {
  if (!next.tap) return nullptr;
  auto& sent = moduleState<State>().sent;
  std::erase_if(sent, [](const auto& request) { return request.expired(); });
  int lastTap = 0;
  for (const auto& weak : sent | std::views::reverse) {
    const auto request = weak.lock();
    if (request->tap == next.tap) continue;
    if (!lastTap) lastTap = request->tap;
    const bool isSame = request->type == next.type && request->subject == next.subject;
    if (isSame && (request->tap == lastTap || !next.type->repeatable)) return request;
  }
  return nullptr;
}

void TappedRequests::add(const std::shared_ptr<TappedRequest>& request) {
  if (request->tap) moduleState<State>().sent.push_back(request);
}

}  // namespace pv
