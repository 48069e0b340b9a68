// The pages of the test window. Behind the tabs of a page lie galleries: one for each control, with its
// samples. A new gallery is a function in a file of its own in `UITests`, and a row in TestPages.cpp.
#pragma once

#include "engine/scene/Node.h"

/// The pages behind their tab bar. Only the first is listed, unless a setting lists them all. The tabs that
/// were seen last are shown again, also by the next window.
pv::Node::Ptr newTestPages();
