#pragma once

#include "app/modules/Activity/ActivityInfo.h"
#include "engine/scene/Node.h"

/// Whether the page of that code has the header below in place of the usual banner.
bool hasUpgradeHeader(EActiveType code);
/// A banner with the hours, minutes and seconds left, without whole days.
pv::Node::Ptr newUpgradeHeader(const ActivityInfo& activity);
