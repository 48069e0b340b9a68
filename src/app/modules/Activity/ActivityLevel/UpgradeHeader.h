#pragma once

#include "app/modules/Activity/ActivityInfo.h"
#include "engine/scene/Node.h"

/// Whether the page of that code has the header below in place of the usual banner.
bool hasUpgradeHeader(EActiveType code);
/// A banner with the time left in hours, minutes and seconds: 50:04:09.
pv::Node::Ptr newUpgradeHeader(const ActivityInfo& activity);
