#pragma once

#include "schema/remote/broadcast.h"

class EntityData;

/// How the remote layer names an entity. One that stands still is named by its type and its row of the
/// tables.
Proto::Public::SEntityId entityIdOf(const EntityData& entity);
