#pragma once

namespace MeditateConfig {

/// The window of the invitations that have come, and that of the players who can be invited.
enum class EMeditateModule { EAskModule = 1, EInviteModule };
/// The looks of the panel. A union is a meditation with a partner.
enum class EMeditateState { ENoVipNoUnion = 1, ENoVipUnion, EVipNoUnion, EVipUnion };

}  // namespace MeditateConfig
