#pragma once

#include "app/modules/Activity/ActivityEvents.h"

/// The window of activities: a tab for each activity of a type, with the page that its template names. Some
/// types have a window of their own.
namespace ActivityWindow {

std::shared_ptr<pv::Node> create(const ActivityOpening& opening);

}  // namespace ActivityWindow
