// Sounds and music by key: the name of a click, the number of a scene.
#pragma once

#include <string>
#include <string_view>

namespace Sounds {

/// The file; empty for an unknown key.
std::string get(std::string_view key);

}  // namespace Sounds
