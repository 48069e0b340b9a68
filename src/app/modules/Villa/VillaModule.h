#pragma once

#include "app/gamebase/mvc/View.h"

/// The module's main view, which is empty: every window of the estate is opened by path.
class VillaModule : public View {};
