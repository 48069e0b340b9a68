#pragma once

#include "engine/scene/Node.h"

struct Model;

namespace UIPublic {

/// A ".sprite" loops `action`, an ".effect" loops, and a picture pulses.
pv::Node::Ptr newEndlessEffect(const std::string& src, const std::string& action = {});
/// A foot ring, a halo or the like, at the model's scale for windows.
pv::Node::Ptr newAura(const Model& model);

}  // namespace UIPublic
