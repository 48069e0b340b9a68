// The chat's channels and notices.
#pragma once

#include "Role.h"
#include "schema/binary/chat.h"
#include "schema/remote/gamepublic.h"

namespace standin {

/// A role has been heard on a channel.
struct Spoke {};

/// Passes a line of that role to everybody on its channel. The role need not be online.
void say(Role& role, const Protos::ClientSendChat& line);
/// Whether a text holds nothing that can be seen.
bool isBlank(const std::string& text);
/// What others get to read of a line. The server throws the dice, so that nobody can choose the number.
/// Refuses a line that is too long.
std::string contentOf(Role& role, const std::string& text, int flags);
/// The stacks of the bag and the worn pieces that the text names as "[posType,guid]". Other brackets stay
/// text.
std::vector<Protos::CommChatItem> itemsIn(Role& role, const std::string& text);
/// Sends a notice to everybody who is online.
void announce(World& world, const Proto::Public::SPublicNotice& notice);

}  // namespace standin
