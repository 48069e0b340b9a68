/*
 * Rebuilds the upright name: both old nodes go first, then a ColumnPlate supplies the label, put
 * at NAME_Z, and its image.
 */
#include "app/modules/Map/Components/Headwear/HeadwearTelept.h"

#include "app/gamebase/pvui/public/ColumnPlate.h"

namespace MapDefines {

void HeadwearTelept::_undirtyName() {
  removeNode(nameView_);
  removeNode(plate_);
  if (!showsName()) return;
  const PVUI::ColumnPlate name = PVUI::newColumnPlate(getName());
  nameView_ = name.label;
  addLine(nameView_, NAME_Z);
  plate_ = name.image;
  addLine(plate_);
}

}  // namespace MapDefines
