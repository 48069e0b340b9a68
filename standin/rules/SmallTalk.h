// What the sample people talk about, in standin/data/smalltalk.json.
#pragma once

namespace standin {

class GameServer;

/// Lets the sample people chat, and notices roll by. `./play` does so; a test does if it wants company.
void startChatting(GameServer& server);

}  // namespace standin
