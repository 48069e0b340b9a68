// What a file of rules includes; docs/standin.md shows how to write one.
#pragma once

#include "GameServer.h"
#include "rules/Bag.h"
#include "rules/Properties.h"
#include "rules/Trade.h"

namespace standin {

using namespace Define;
using namespace Protos;

}  // namespace standin
