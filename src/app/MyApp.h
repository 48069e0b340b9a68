// The start of the client.
#pragma once

namespace MyApp {

/// Begins on a clean slate, with `settings()` set. The update comes first, unless a setting says otherwise;
/// then the game flow takes over.
void startup();

}  // namespace MyApp
