// The buttons that float above an NPC's head while its dialog is open.
#pragma once

#include <functional>

#include "engine/scene/Node.h"

struct NpcRow;

enum class HeadTopButton { fight, tutor, zhuzha, assess, openui, teleport };

/// A button for each of the NPC's functions, the first three at most; null if it has none. The origin is at
/// the head.
pv::Node::Ptr newHeadTopBar(const NpcRow& npc, const std::function<void(HeadTopButton)>& onTap);
