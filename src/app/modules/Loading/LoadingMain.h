// The way into the update for a start of the game from within.
#pragma once

#include <functional>

namespace LoadingMain {

void run(std::function<void()> onLoadEnd, bool restart = false);

}  // namespace LoadingMain
