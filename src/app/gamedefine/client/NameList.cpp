/*
 * Looks up display names: a NameList asks Lang for its group with the number written as text,
 * while attributes and jobs are read from their configuration rows.
 */
#include "app/gamedefine/client/NameList.h"

#include "app/common/Lang.h"
#include "config/Attrs.h"
#include "config/Careers.h"

namespace Define {

std::string NameList::operator[](int kind) const { return Lang::find(group_, std::to_string(kind)); }

std::string PLAYER_PROPERTY_NAME(int attribute) {
  const Attr* attr = propCfgsReader::getPropConfig(attribute);
  return attr ? attr->name : "";
}

std::string MARTITLLAYER(int job) {
  const Career* career = t_career::find(job);
  return career ? career->sect : "";
}

}  // namespace Define
