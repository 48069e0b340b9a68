// The publisher's logo and the notice on healthy playing, one after the other on white.
#pragma once

#include "engine/scene/Node.h"

namespace LogoLayer {

/// Opens the login scene at its end, after 3.4 s.
pv::Node::Ptr createLogoLayer();

}  // namespace LogoLayer
