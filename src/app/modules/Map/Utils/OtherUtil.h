// Fight values, and conversions between kinds of attributes, dress positions and the looks of an entity.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string_view>

#include "schema/remote/entityupdate.h"
#include "schema/remote/gamedef.h"

namespace MapDefines::OtherUtil {

/// The weighted sum. Kinds without a weight count 0.
std::int64_t getFightingVal(const std::map<Proto::Public::EJewel, std::int64_t>& amounts);
/// The short name, such as "hp".
std::optional<std::string_view> getAttrStrByEAttr(Proto::Public::EJewel kind);

/// The attribute that tells the look of a dress position; nothing for a position that does not change the
/// look.
std::optional<Proto::Public::EEntityAttribute> getAttributeByDressPos(Proto::Public::EDressPos dressPos);
/// The dress position that an attribute tells the look of. For weapon and clothes it is that of the
/// equipment, not of the fashion.
std::optional<Proto::Public::EDressPos> getDressPosByAttribute(Proto::Public::EEntityAttribute attribute);

}  // namespace MapDefines::OtherUtil
