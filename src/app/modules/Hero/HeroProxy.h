#pragma once

#include "app/gamebase/mvc/Proxy.h"
#include "app/modules/Hero/HeroEvents.h"
#include "schema/binary/knighterrant.h"

/// Sends the requests about knights. The list of knights comes unasked.
class HeroProxy : public Proxy {
 public:
  void ReqHeroRecruitKnightErrant(const EventType::HeroRecruitHero& request);
  void ReqTeamOpKnightErrant(const EventType::HeroRecruitKnight& request);
  void RedGiveHeroGift(const EventType::HeroGiveGift& request);
  void ReqHeroLevelUp(const EventType::HeroUpLevel& request);
  void ReqHeroBreakThrough(const EventType::HeroBreakThrough& request);
  void ResKeSkillUpLevel(const EventType::HeroKeupLevel& request);
  void ResKeSkillExercises(const EventType::HeroExercises& request);
  /// Takes a knight out of the team. No screen offers it.
  void ResKickKnightErrant(int id);

  // The answer is the new list of comments on that knight.
  using OnComments = pv::OwnedCallback<const Protos::ServerRspCommentData&>;
  void reqReqCommentData(const EventType::HeroCommentData& request, const OnComments& onComments);
  void ResCommentKnightErrant(const EventType::HeroCommentErrant& request, const OnComments& onComments);
  void ResLikeComment(const EventType::HeroLikeComment& request, const OnComments& onComments);
};
