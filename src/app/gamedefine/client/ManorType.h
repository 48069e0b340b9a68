// The parts of the first estate that other screens can open.
#pragma once

enum class ManorType { MANOR_PLANT, MANOR_OFFICE };
