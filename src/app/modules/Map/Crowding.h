#pragma once

#include <memory>
#include <vector>

namespace MapDefines {

class BaseEntity;

/// Keeps the names readable where many stand together: a headwear fades out while it would cover the head of
/// the player's own figure, or a more important headwear. First comes the selected entity, then NPCs and
/// teleports, the player, other players, and the rest; among equals the nearest to the player. Call it a few
/// times a second.
void thinOutHeadwears(const std::vector<std::shared_ptr<BaseEntity>>& entities);

}  // namespace MapDefines
