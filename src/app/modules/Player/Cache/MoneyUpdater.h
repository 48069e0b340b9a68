// Turns changes of the player's balances into events and tips.
#pragma once

#include <string>

#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/PlayerEvents.h"

namespace MoneyUpdater {

/// Stores a pushed balance and shows the gain or loss. Attributes that are no currency are ignored.
void handle(const Proto::Public::SAttributeUpdate& data, const std::string& codeName);
/// With true, tips are collected instead of shown, and any collected before are dropped. False shows them.
void holdMsg(bool isHold);

}  // namespace MoneyUpdater
