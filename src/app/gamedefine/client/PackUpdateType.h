// What changed in a bag update.
#pragma once

enum class PackUpdateType { ALL, ITEM, SIZE };
