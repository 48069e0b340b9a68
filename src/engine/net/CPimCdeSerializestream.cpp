#include "engine/net/CPimCdeSerializestream.h"

#include "engine/core/Base.h"

namespace pv {

void CPimCdeSerializestream::checkEnd() const {
  if (bytes_.failed()) throw Error("the message ends too early");
}

}  // namespace pv
