// The login form of builds whose channel has accounts of its own: one button, behind which the channel's SDK
// asks.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newSdkLoginView();
