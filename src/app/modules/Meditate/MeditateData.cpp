#include "app/modules/Meditate/MeditateData.h"

#include "app/common/langReader.h"

std::string MeditateData::getOperateText() const {
  const bool isInvitation = type == MeditateConfig::EMeditateModule::EAskModule;
  return langReader::getString(isInvitation ? 116208 : 116201);  // agree; pair up
}

int MeditateData::getPlayerLevel() const {
  return static_cast<std::uint8_t>(miniPlayer.level);  // the wire has one byte for up to 255
}

std::string MeditateData::getPlayerLevelName() const {
  return langReader::getString(116207, getPlayerLevel(), miniPlayer.name);  // level %s, %s
}
