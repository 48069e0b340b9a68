// Hears of the player's death and revival. The game shows no panel for them.
#pragma once

namespace Protos {
inline namespace DefaultSystem {
struct ServerEntityDeath;
}
}  // namespace Protos

namespace MapDefines::RelivePanel {

inline void show(const Protos::ServerEntityDeath& /*killerInfo*/) {}
inline void hide() {}

}  // namespace MapDefines::RelivePanel
