#include "app/modules/Meditate/MeditateData.h"

#include "app/common/langReader.h"

std::string MeditateData::getOperateText() const {
  const bool isInvitation = type == MeditateConfig::EMeditateModule::EAskModule;
  return langReader::getString(isInvitation ? 116208 : 116201);  // agree; pair up
}

std::string MeditateData::getPlayerLevelName() const {
  const int level = static_cast<std::uint8_t>(miniPlayer.level);  // the wire has one byte for up to 255
  return langReader::getString(116207, level, miniPlayer.name);   // level %s, %s
}
