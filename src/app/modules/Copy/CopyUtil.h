// Helpers that the dungeons' controllers and result screens share.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/gamebase/item/ItemCellData.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "engine/core/Owner.h"
#include "schema/binary/fuben.h"

struct CopyResultData;

namespace CopyUtil {

/// False, after a tip, while the player follows another.
bool checkMayEnter();

/// The rows that the result's kind of dungeon shows in place of the usual ones, or null.
std::shared_ptr<const CopyResultData> getCopyResultViewData(const Protos::ServerSendFubenResult& info);

/// The items of "code,amount#code,amount". Pieces without a code or a positive amount are left out.
std::vector<CellItem> parseRewards(std::string_view text);
/// The result's reward text, followed by its experience and gold as items.
std::vector<CellItem> getAllRewards(const Protos::ServerSendFubenResult& info);

/// Calls `callback` once, at the first check at which the condition holds. Gives up after the last check.
void delayCall(pv::Owner& owner, std::function<void()> callback, std::function<bool()> condition,
               double interval = 0.2, int repeatCount = 5);

// The path of a dungeon's small map; empty without a row.
std::string getSmallMapByCopyCode(int copyCode);
std::string getSmallMapByCopyType(Define::ECopyType kind);

}  // namespace CopyUtil
