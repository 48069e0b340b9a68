#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Hero/HeroEvents.h"

/// Sends the requests about knights. The list of knights comes unasked.
class HeroProxy : public Proxy {
 public:
  void ReqHeroRecruitKnightErrant(const EventType::HeroRecruitHero& request);
  void ReqTeamOpKnightErrant(const EventType::HeroRecruitKnight& request);
  void RedGiveHeroGift(const EventType::HeroGiveGift& request);
  void ReqHeroLevelUp(const EventType::HeroUpLevel& request);
  void ReqHeroBreakThrough(const EventType::HeroBreakThrough& request);
  void reqReqCommentData(const EventType::HeroCommentData& request);
  void ResCommentKnightErrant(const EventType::HeroCommentErrant& request);
  void ResLikeComment(const EventType::HeroLikeComment& request);
  void ResKeSkillUpLevel(const EventType::HeroKeupLevel& request);
  void ResKeSkillExercises(const EventType::HeroExercises& request);
  /// Takes a knight out of the team. No screen offers it.
  void ResKickKnightErrant(int id);
};
