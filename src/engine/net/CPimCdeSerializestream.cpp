/*
 * Keeps one outgoing and one incoming stream per module state. An `Incoming` swaps its data into
 * the incoming stream and puts the earlier bytes back when it goes, so one message can be handled
 * inside another.
 */
#include "engine/net/CPimCdeSerializestream.h"

#include "engine/core/Base.h"
#include "engine/core/Runtime.h"

namespace pv {
namespace {

struct State {
  CPimCdeSerializestream outgoing, incoming;
};

}  // namespace

CPimCdeSerializestream& CPimCdeSerializestream::getInstance(bool outgoing) {
  auto& state = moduleState<State>();
  return outgoing ? state.outgoing : state.incoming;
}

CPimCdeSerializestream::Incoming::Incoming(std::string data)
    : before_(std::exchange(getInstance(false).bytes_, Bytes(std::move(data)))) {}
CPimCdeSerializestream::Incoming::~Incoming() { getInstance(false).bytes_ = std::move(before_); }

void CPimCdeSerializestream::checkEnd() const {
  if (bytes_.failed()) throw Error("the message ends too early");
}

}  // namespace pv
