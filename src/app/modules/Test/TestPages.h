// The pages of the test window. Behind the tabs of a page lie galleries: one for each control, with its
// samples. A new gallery is a function in a file of its own in `UITests`, and a row in TestPages.cpp.
#pragma once

#include "engine/scene/Node.h"

/// The pages behind their tab bar. Only the first is listed, unless `TEST_PAGES` lists them all, with "界面"
/// last. A new window shows the tabs that were selected last.
pv::Node::Ptr newTestPages();
