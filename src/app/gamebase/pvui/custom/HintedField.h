#pragma once

#include "engine/widgets/TextField.h"

namespace PVUI {

/// Fades an input field while it is empty and shows only its hint. Call it at the start, and at each event of
/// the field.
void fadeWhileEmpty(pv::TextField& field);

}  // namespace PVUI
