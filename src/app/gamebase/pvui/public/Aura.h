#pragma once

#include "engine/scene/Node.h"

struct Model;

namespace UIPublic {

/// A foot ring, a halo or the like, at the model's scale for windows. A ".sprite" or an ".effect" loops, and
/// a picture pulses.
pv::Node::Ptr newAura(const Model& model);

}  // namespace UIPublic
