// The panels of the love date before the ride. Their owner adds them to a layer.
#pragma once

#include <vector>

#include "engine/scene/Node.h"
#include "schema/remote/gamepublic.h"

namespace DateUI {

using Players = std::vector<Proto::Public::SPublicMiniPlayer>;

/// The player's friends, each with an invitation.
pv::Node::Ptr inviteFriendPanel();
/// The players who have invited this one. One is agreed to, or all are refused.
pv::Node::Ptr beInvitedPanel(const Players& inviters);
/// The three carriages, one of which the inviter books.
pv::Node::Ptr chooseCarriagePanel();

}  // namespace DateUI
