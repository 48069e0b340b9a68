// The features that the game server plays, in the order in which they greet a role that enters.
#include "GameServer.h"
#include "rules/Login.h"

void addRules(GameServer& server) { addLoginRules(server); }
