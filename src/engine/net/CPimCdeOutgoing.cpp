/*
 * Sends prepared calls and keeps their callbacks in `waiting_`, by number, until an answer, a
 * refusal, the timer or a lost connection ends them. `end` takes the entry out, so the first of
 * these wins and later ones find empty callbacks.
 */
#include "engine/net/CPimCdeOutgoing.h"

#include "engine/core/App.h"
#include "engine/core/MainQueue.h"
#include "engine/core/Timers.h"
#include "engine/net/CPimCdeSerializestream.h"

namespace pv {

CPimCdeOutgoing& CPimCdeOutgoing::getInstance() { return moduleState<CPimCdeOutgoing>(); }

void CPimCdeOutgoing::perpareInvoke(Response response, Exception exception, int, int operation) {
  CPimCdeSerializestream::getInstance().bytes().clear();  // of a call that was never sent
  prepared_ = {std::move(response), std::move(exception), operation};
}

void CPimCdeOutgoing::invokeAsyncInAMIF() {
  const std::uint32_t number = ++last_;
  Call& call = waiting_[number] = std::exchange(prepared_, {});
  call.timer = Timers::schedule([this, number] { refuse(number, TIME_OUT, "no answer"); }, PATIENCE);
  // Takes the arguments and leaves the stream empty for the next call.
  const std::string arguments = std::exchange(CPimCdeSerializestream::getInstance().bytes(), {}).data();
  if (transport_ && transport_(number, call.operation, arguments)) return;
  // Put off, so that the exception callback doesn't run before this method has returned to its
  // caller.
  MainQueue::later([this, number] { refuse(number, NO_CONNECTION, "no connection"); });
}

CPimCdeOutgoing::Call CPimCdeOutgoing::end(std::uint32_t call) {
  const auto found = waiting_.extract(call);
  if (!found) return {};
  Timers::unschedule(found.mapped().timer);
  return std::move(found.mapped());
}

void CPimCdeOutgoing::answer(std::uint32_t call, std::string results) {
  const Response response = end(call).response;
  // Lives until the method returns, so the callback can read the results.
  const CPimCdeSerializestream::Incoming incoming(std::move(results));
  if (response) guard(response);
}

void CPimCdeOutgoing::refuse(std::uint32_t call, int code, const std::string& what) {
  const Exception exception = end(call).exception;
  if (exception) guard([&] { exception(code, what); });
}

void CPimCdeOutgoing::lose() {
  const std::uint32_t last = last_;  // calls that the answers begin wait for their own
  // The map is sorted by number and `refuse` removes the entry. With 4 and 5 pending, a call 6
  // begun by a callback survives the loop.
  while (!waiting_.empty() && waiting_.begin()->first <= last) {
    refuse(waiting_.begin()->first, NO_CONNECTION, "the connection is lost");
  }
}

}  // namespace pv
