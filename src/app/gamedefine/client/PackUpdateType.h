// What a notice about the bag is about.
#pragma once

enum class PackUpdateType { ALL, ITEM, SIZE };
