// What follows from a role's sex and school, for the client as for the server.
#pragma once

#include "app/gamedefine/server/SystemParamDef.h"

namespace Define {

/// The school whose things a role uses and is given. Who has joined none counts as one of the first.
constexpr int careerOf(int job) { return job > 0 ? job : 1; }

/// How many hairstyles a role can have, counted from 1. A head id above is another head.
inline constexpr int HAIRSTYLES = 3;
/// The figure of a role of that `ESexType`.
constexpr int modelOf(int sex) { return sex == ESexType::enSexGirl ? 1004 : 1001; }

}  // namespace Define
