#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Feature.h"
#include "schema/binary/lifeskill.h"

FEATURE(HandArt) {
  // TODO(life skills): send this through the controller's `getLifeSkillInfo`.
  feature.requestAtEntry([] { PimNetEngine::sendProto(Protos::ClientReqLifeSkillInfo{}); },
                         RequestOrder::lifeSkills);
}
