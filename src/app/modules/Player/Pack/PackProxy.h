#pragma once

#include "app/gamebase/mvc/Proxy.h"

/// The half of `PlayerProxy` that sends the requests about the bag and the equipment.
class PackProxy : public Proxy {};
