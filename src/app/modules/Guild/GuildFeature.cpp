#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Feature.h"
#include "schema/binary/guild.h"

FEATURE(Guild) {
  // TODO(guild): send this through the controller's `getGuildInfo`.
  feature.requestAtEntry([] { PimNetEngine::sendProto(Protos::ClientGuildInfo{}); }, RequestOrder::guildInfo);
}
