// The features that the game server plays, in the order in which they greet a role that enters.
#include "rules/Login.h"
#include "GameServer.h"

void addRules(GameServer& server) { addLoginRules(server); }
