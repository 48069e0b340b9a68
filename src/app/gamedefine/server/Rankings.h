// The rankings of players and guilds, and the activities that reward their first places.
#pragma once

#include "app/gamedefine/server/Number.h"
#include "schema/remote/activedef.h"
#include "schema/remote/toplist.h"

namespace Define {
using Proto::Game::EImmediateToplistCode;
using Proto::Public::EActiveType;
}  // namespace Define

/// A ranking, by its code on the wire. 0 is none.
enum class RankKind {
  RANK_POWER = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodePlayerWarfare),
  RANK_LEVEL = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodePlayerLevel),
  RANK_GUILD = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodeGuild),
  RANK_MOUNT = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodePlayerMount),
  RANK_PET_LIGHT = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodePetLight),
  // The stages that players have reached with their looks and pets
  RANK_WEAPON_STAGE = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodeWeaponUpgrade),
  RANK_WING_STAGE = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodeWingUpgrade),
  RANK_FOOT_STAGE = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodeTrackUpgrade),
  RANK_LIGHT_STAGE = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodeLightUpgrade),
  RANK_HALO_STAGE = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodeHaloUpgrade),
  RANK_PET_STAGE = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodePetUpgrade),
  RANK_SEND_FLOWER = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodeProtectFlowerDaily),
  RANK_REC_FLOWER = Define::number(Define::EImmediateToplistCode::EImmediateToplistCodeFlowerDaily),
};

namespace Define {

// Toplists that `EActiveType` does not name
inline constexpr EActiveType TOPLIST_MOUNT{4008}, TOPLIST_WEAPON{4068};

/// The ranking that a toplist shows and rewards.
constexpr RankKind rankingOf(EActiveType toplist) {
  using enum EActiveType;
  using enum RankKind;
  switch (toplist) {
    case EActiveTypeToplistPlayerWarfare:
      return RANK_POWER;
    case EActiveTypeToplistPlayerLevel:
      return RANK_LEVEL;
    case EActiveTypeToplistGuildLevel:
      return RANK_GUILD;
    case TOPLIST_MOUNT:
      return RANK_MOUNT;
    case TOPLIST_WEAPON:
      return RANK_WEAPON_STAGE;
    case EActiveTypeToplistWingUpgrade:
      return RANK_WING_STAGE;
    case EActiveTypeToplistTrackUpgrade:
      return RANK_FOOT_STAGE;
    case EActiveTypeToplistLightUpgrade:
      return RANK_LIGHT_STAGE;
    case EActiveTypeToplistHaloUpgrade:
      return RANK_HALO_STAGE;
    case EActiveTypeToplistPetUpgrade:
      return RANK_PET_STAGE;
    case EActiveTypeToplistPetLight:
      return RANK_PET_LIGHT;
    case EActiveTypeSendFlowerToplist:
      return RANK_SEND_FLOWER;
    case EActiveTypeRecvFlowerToplist:
      return RANK_REC_FLOWER;
    default:
      return {};
  }
}

}  // namespace Define
