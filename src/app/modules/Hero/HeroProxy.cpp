/*
 * Turns the requests of the knight screens into messages for the server. Most of them are sent off
 * with `sendProto`, and no answer is handled here. The three requests about comments go through
 * `ask` or `change` instead, which name `ServerRspCommentData` as the answer and take the caller's
 * `onComments` along. Ids are signed in the game and unsigned in the messages, so they pass
 * through `wire` on the way.
 */
#include "app/modules/Hero/HeroProxy.h"

#include "app/export/PimNetEngine.h"

using namespace EventType;
using namespace Protos;
using PimNetEngine::sendProto;

// The cast checks nothing: a negative id wraps, so -1 would go out as 4294967295.
static std::uint32_t wire(int id) { return static_cast<std::uint32_t>(id); }

void HeroProxy::ReqHeroRecruitKnightErrant(const HeroRecruitHero& request) {
  sendProto(ClientRecruitKnightErrant{.id = wire(request.id)});
}

void HeroProxy::ReqTeamOpKnightErrant(const HeroRecruitKnight& request) {
  sendProto(ClientTeamOpKnightErrant{.id = wire(request.id)});
}

void HeroProxy::RedGiveHeroGift(const HeroGiveGift& request) {
  sendProto(ClientReqGiveGift{.id = wire(request.id), .guidDatalist = request.guidList});
}

void HeroProxy::ReqHeroLevelUp(const HeroUpLevel& request) {
  sendProto(ClientReqUpLevel{.id = wire(request.id), .guidDatalist = request.guidList});
}

void HeroProxy::ReqHeroBreakThrough(const HeroBreakThrough& request) {
  sendProto(ClientReqBreakThrough{.id = wire(request.id)});
}

void HeroProxy::ResKeSkillUpLevel(const HeroKeupLevel& request) {
  // The level travels in 16 bits. 65535 is the highest that fits, and 65536 would arrive as 0.
  sendProto(ClientKeSkillUpLevel{.id = wire(request.id),
                                 .skillId = wire(request.skillId),
                                 .nLevel = static_cast<std::uint16_t>(request.nLevel)});
}

void HeroProxy::ResKeSkillExercises(const HeroExercises& request) {
  sendProto(ClientKeSkillExercises{.id = wire(request.id), .skillId = wire(request.skillId)});
}

void HeroProxy::ResKickKnightErrant(int id) { sendProto(ClientKickKnightErrant{.id = wire(id)}); }

void HeroProxy::reqReqCommentData(const HeroCommentData& request, const OnComments& onComments) {
  ask<ServerRspCommentData>(ClientReqCommentData{.id = wire(request.id)}, onComments);
}

void HeroProxy::ResCommentKnightErrant(const HeroCommentErrant& request, const OnComments& onComments) {
  // Posting a comment and liking one are sent with `change`, while reading the list uses `ask`.
  // All three name the same answer type, so one handler can serve them.
  change<ServerRspCommentData>(
      ClientCommentKnightErrant{.id = wire(request.id), .name = request.name, .content = request.content},
      onComments);
}

void HeroProxy::ResLikeComment(const HeroLikeComment& request, const OnComments& onComments) {
  change<ServerRspCommentData>(ClientLikeComment{.id = wire(request.id), .commentId = request.commentId},
                               onComments);
}
