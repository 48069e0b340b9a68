#pragma once

#include "app/gamebase/queries/FeatureQueries.h"

namespace Proto::Public {
struct SPublicMiniPlayer;
}

/// What the chat asks about teams, marriage, the passing on of power, and scenes that several servers share.
struct ChatQueries {
  Query<bool()> getIsHaveTeam;
  Query<bool(const Proto::Public::SPublicMiniPlayer&)> canPropose;
  /// A line for the player's menu; empty if no power can be passed between the two.
  Query<std::string(const Proto::Public::SPublicMiniPlayer&)> getInheritDesc;
  Query<bool()> isInCrossScene;

  static ChatQueries sample() {
    ChatQueries chat;
    chat.isInCrossScene.answer(true);
    return chat;
  }
};
