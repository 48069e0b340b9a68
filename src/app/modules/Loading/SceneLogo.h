// The logos of the engine and of partner firms.
#pragma once

#include <functional>

namespace SceneLogo {

/// Six seconds, then `onSceneEnd`.
void run(std::function<void()> onSceneEnd, bool restart = false);

}  // namespace SceneLogo
