// The login form for channels with accounts of their own: one button, which starts the SDK's login.
#pragma once

#include "engine/scene/Node.h"

pv::Node::Ptr newSdkLoginView();
