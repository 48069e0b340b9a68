/*
 * Shares one set of mark factories, and makes a node's sparks when first shown or after they have
 * gone.
 */
#include "app/gamebase/pvui/Marks.h"

#include "engine/core/Runtime.h"

namespace PVUI {

Marks& marks() { return pv::moduleState<Marks>(); }

void ButtonEffect::show(pv::Node& node, bool shown) {
  auto sparks = sparks_.lock();
  if (!sparks && shown && marks().newParticleSquare) sparks_ = sparks = marks().newParticleSquare(node);
  if (sparks) sparks->setVisible(shown);
}

}  // namespace PVUI
