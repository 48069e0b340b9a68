/*
 * Looks up a property's display text by its distance from `P_HP`, so the table has to keep the
 * order of the enum without gaps.
 */
#include "app/gamedefine/server/PropertyIdDef.h"

#include "app/common/langReader.h"

namespace Define {

std::string enplayerName(PropertyIndex property) {
  // The names of the properties from `P_HP` to `P_TALENT`, as text ids.
  constexpr int TEXTS[] = {100004, 100301, 102123, 102125, 102127, 102154, 102129, 102131, 102133, 102135,
                           102138, 102140, 102174, 102139, 102175, 102176, 102177, 102178, 102179, 102180,
                           102181, 102150, 102152, 102164, 102182, 102156, 102158, 102183, 102184, 102185,
                           102186, 102187, 102188, 102189, 102190, 102191, 102192};
  // `P_MAXHP` is 9 and `P_HP` 7, so place 2 gives text 102123. `P_LEVEL` gives -1 and `P_STATE`
  // 37, just outside the 37 entries, so both return an empty string.
  const int place = number(property) - number(PropCreature::P_HP);
  return place >= 0 && place < std::ssize(TEXTS) ? langReader::getString(TEXTS[place]) : "";
}

}  // namespace Define
