#include "app/modules/Map/EntityClass/DropEntity.h"

#include "config/Models.h"

namespace MapDefines {

void DropEntity::_showData() {
  SpxEntity::_showData();
  changeModel(0);  // to that of the data
  changeModelScale(getModel().scale);
}

}  // namespace MapDefines
