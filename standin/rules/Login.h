#pragma once

class GameServer;

/// Accounts, roles, and the way into the game.
void addLoginRules(GameServer& server);
