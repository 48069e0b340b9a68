#pragma once

#include <string>

#include "app/modules/Player/Pack/PackProxy.h"
#include "app/modules/Player/PlayerEvents.h"

/// Sends the player's requests. The answers arrive as messages, which `PlayerController` handles.
class PlayerProxy : public PackProxy {
 public:
  void GetServerTime();
  void ChangeActorName(const std::string& name);
  void StartMeditation();

  void ReqActiveTitle(const EventType::ActivaTitle& params);
  void SetTitleDisplay(const EventType::ShowHeroTitle& params);
  void ReqAchieveList();
  void ReqGetReward(const EventType::AchievementAward& params);

  /// Tells the server the number of the uploaded photo, or 0 for the default head. The result is raised as
  /// `CUSTOM_PHOTO_UPLOAD_RES`, after a lost line only when the next entry has told it again.
  void updateCustomPhoto(int photoId);
  /// Tells the number whose result was lost with the line, if there is one.
  void repeatCustomPhoto();
  void learnSkill(int skillId);
  void upgradeSkill(int skillId);
  void upgradeLoverHeart();
};
