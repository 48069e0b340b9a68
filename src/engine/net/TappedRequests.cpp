/*
 * Keeps weak references to the requests that taps have sent, and decides whether a new one may
 * join them. `add` compares it with those still alive and records it only if none forbids it.
 * Nobody takes a request off the list when it ends: letting go of its last shared pointer is
 * enough, and its destructor then ends the wait if no other order is left.
 */
#include "engine/net/TappedRequests.h"

#include <algorithm>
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
  std::function<void(bool)> wait;
};

void wait(bool waits) {
  if (const auto& show = moduleState<State>().wait) show(waits);
}

/// Those under way, newest first.
std::vector<std::shared_ptr<TappedRequest>> underWay() {
  std::vector<std::shared_ptr<TappedRequest>> found;
  for (const auto& weak : moduleState<State>().sent | std::views::reverse)
    if (auto request = weak.lock()) found.push_back(std::move(request));
  return found;
}

}  // namespace

bool isOrder(const RecordType& request) { return TouchDispatch::currentTap() != 0 && !request.repeatable; }

TappedRequest::TappedRequest(RecordRef request)
    : type(&request.type()), tap(TouchDispatch::currentTap()), isOrder(pv::isOrder(*type)) {
  CPimCdeSerializestream all;
  Record::write(all, request);
  content = all.bytes().data();
  TouchDispatch::guardTap();
}

TappedRequest::~TappedRequest() {
  if (!isSent) return;
  TouchDispatch::guardAnswer(/*hadToWait=*/isOrder);  // now, since a slow device takes a while to show it
  // The weak reference to this object has expired by now, so the list holds only the others.
  if (isOrder && std::ranges::none_of(underWay(), &TappedRequest::isOrder)) wait(false);
}

std::shared_ptr<TappedRequest> TappedRequests::add(const std::shared_ptr<TappedRequest>& request) {
  if (!request->tap) return nullptr;
  auto others = underWay();
  // Requests of one tap don't hinder each other.
  std::erase_if(others, [&](const auto& other) { return other->tap == request->tap; });
  const auto forbids = [&](const auto& other) {
    if (request->isOrder) return other->isOrder;
    // The newest comes first, so only the latest other tap counts: with taps 3 and 4 under way,
    // tap 5 is compared with 4.
    return other->tap == others.front()->tap && other->type == request->type &&
           other->content == request->content;
  };
  const auto found = std::ranges::find_if(others, forbids);
  if (found == others.end()) {
    auto& sent = moduleState<State>().sent;
    std::erase_if(sent, [](const auto& each) { return each.expired(); });
    sent.push_back(request);
    request->isSent = true;
  }
  if (request->isOrder) wait(true);
  return found == others.end() ? nullptr : *found;
}

void TappedRequests::onWait(std::function<void(bool)> show) { moduleState<State>().wait = std::move(show); }

}  // namespace pv
