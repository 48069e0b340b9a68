#pragma once

/// The rankings of the server.
enum class RankKind {
  RANK_POWER,
  RANK_LEVEL,
  RANK_GUILD,
  RANK_MOUNT,
  RANK_PET_LIGHT,
  // The stages that players have reached with their looks and pets
  RANK_WEAPON_STAGE,
  RANK_WING_STAGE,
  RANK_FOOT_STAGE,
  RANK_LIGHT_STAGE,
  RANK_HALO_STAGE,
  RANK_PET_STAGE,
  RANK_SEND_FLOWER,
  RANK_REC_FLOWER,
};
