// The event notices, which tell the player what he has gained or used.
#pragma once

#include <optional>

#include "schema/remote/gamedef.h"
#include "schema/remote/gamepublic.h"

class ItemData;

namespace EventMsgCreator {

using Notice = Proto::Public::SPublicNotice;

// These two give nothing for a change of 0.
std::optional<Notice> createItemEventMsg(const ItemData& itemData, std::int64_t change);
std::optional<Notice> createMoneyMsg(Proto::Public::EPriceUnit unit, std::int64_t change);

Notice createExperienceMsg(std::int64_t amount);
Notice createGuildContribution(std::int64_t amount);

}  // namespace EventMsgCreator
