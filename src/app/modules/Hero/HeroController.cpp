/*
 * Joins the knight screens, the server and the hero cache. _onInit binds screen events to requests
 * of the proxy, and server messages to the handlers here. A handler writes to the cache before it
 * refreshes a screen, because screens such as the selector read from there. For an update of one
 * knight it also compares the states before and after, to decide which parts to redraw. Comments,
 * asked for or not, all end in showComments.
 */
#include "app/modules/Hero/HeroController.h"

#include "app/gamebase/mvc/GameProxy.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Hero/HeroModule.h"
#include "app/modules/Method/MethodEvents.h"
#include "app/modules/Player/Pack/HeroEquipPropertyNode.h"
#include "app/modules/Public/ViewEvents.h"

using namespace EventType;
using Cache::heroCache;
using EventDispatcher::dispatchEvent;

static void checkGuide(std::int64_t knightId) {
  dispatchEvent(GAME_GUIDE_CHECK, {Define::GAME_GUIDE_TRIGGER_TYPE::GET_XIAKE, knightId});
}

/// Empty for an unknown knight.
static Knight copyOfKnight(std::int64_t id) {
  const Knight* knight = heroCache().getKnight(id);
  return knight ? *knight : Knight{};
}

// The level already reached, whereas HeroCache::getKnightFriendLevel gives the one being worked
// towards.
static int friendLevelOf(const Knight& knight) {
  return knighterrantconfig::friendshipOf(knight.friendly).level;
}

/// Builds only what the change has made wrong, so that other updates keep the player's choice of items.
static void refreshTraining(HeroModule& window, const Knight& before, const Knight& now) {
  const bool isChosen = now.id == heroCache().getClickHeroId();
  // Tested apart from the level, so a message that changes both refreshes both pages.
  if (isChosen && now.quality != before.quality) window.upDataHeroLayerView(TrainingPage::quality);
  // Experience gained by a knight who isn't chosen redraws nothing here. The selector branch below
  // serves another knight's change of level or team status, or the chosen one's change of status
  // while level and experience stand still.
  if (isChosen && (now.level != before.level || now.levelExp != before.levelExp))
    window.upDataHeroLayerView(TrainingPage::level);
  else if (now.level != before.level || now.inTeam != before.inTeam)
    window.updataHeroView();  // the selector's rows must stay in the order of the team
}

std::shared_ptr<View> HeroController::_initViewClass() { return pv::make<HeroModule>(); }

HeroModule* HeroController::window() const {
  // The static downcast holds because _initViewClass makes nothing but a HeroModule.
  return isShow() ? static_cast<HeroModule*>(getView().get()) : nullptr;
}

Proxy* HeroController::_initProxyInstance() { return GameProxy::getProxy<HeroProxy>(ModuleType::HERO); }

void HeroController::_onInit() {
  using Self = HeroController;
  forward<&HeroProxy::ReqHeroRecruitKnightErrant>(HERO_RECRUIT_HERO);
  forward<&HeroProxy::ReqTeamOpKnightErrant>(HERO_RECRUIT_KNIGHT);
  forward<&HeroProxy::RedGiveHeroGift>(HERO_GIVE_GIFT);
  forward<&HeroProxy::ReqHeroLevelUp>(HERO_UP_LEVEL);
  forward<&HeroProxy::ReqHeroBreakThrough>(HERO_BREAK_THROUGH);
  forward<&HeroProxy::ResKeSkillUpLevel>(HERO_KEUP_LEVEL);
  forward<&HeroProxy::ResKeSkillExercises>(HERO_EXERCISES);
  // These three use askForComments instead of forward, since the knight's id has to be remembered
  // for the answer.
  listen(HERO_COMMENT_DATA, &Self::askForComments<HeroCommentData, &HeroProxy::reqReqCommentData>);
  listen(HERO_COMMENT_ERRANT, &Self::askForComments<HeroCommentErrant, &HeroProxy::ResCommentKnightErrant>);
  listen(HERO_LIKE_COMMENT, &Self::askForComments<HeroLikeComment, &HeroProxy::ResLikeComment>);
  listen(UPDATA_HERO_LIST, &Self::_UpdataHeroList);
  listen(HERO_SHOWEFFEC, &Self::showEffectView);
  // These three name no event; the handler's parameter type tells which message it takes.
  listen(&Self::HeroMessagePushDown);
  listen(&Self::_sendHeroInfo);
  listen(&Self::_RspCommentData);
}

void HeroController::HeroMessagePushDown(const Protos::ServerRspKnightErrantList& message) {
  // The whole list is stored before the first guide check, so a listener that looks at the cache
  // finds the other knights too.
  heroCache().setKnightInfoData(message.knightList);
  for (const Protos::CommKEData& knight : message.knightList) checkGuide(knight.id);
}

void HeroController::_sendHeroInfo(const Protos::ServerSendKnightErrantInfo& message) {
  const Protos::CommKEData& pushed = message.knightErrantInfo;
  // Has to be a copy: the update overwrites the stored knight in place, and a pointer would show
  // the new state on both sides of the comparisons.
  const Knight before = copyOfKnight(pushed.id);
  const bool hasLevelRisen =
      HeroCache::getKnightFriendLevel(pushed.friendly) > HeroCache::getKnightFriendLevel(before.friendly);
  heroCache().knightInfoDataChange(pushed);
  // Read back from the cache, not from the message. If the cache skipped the knight for want of a
  // row, both copies are empty and the comparisons between them find no change.
  const Knight now = copyOfKnight(pushed.id);
  // The panel waits for the new flower, if the gift view is there to send it.
  const bool isBlooming = hasLevelRisen && ModuleManager::getView(UIMap::HERO_GIVE_GIFT_VIEW);
  const bool isPanelOld =
      now.inTeam != before.inTeam || (friendLevelOf(now) != friendLevelOf(before) && !isBlooming);
  if (HeroModule* view = window()) {
    // No open training tab means that the list is shown; HeroModule::buildListPage sets this value
    // for that purpose.
    if (heroCache().getOpenView() == TrainingPage::none) {
      view->updataKnightInfo();
      if (isPanelOld) view->redrawPanelOf(static_cast<int>(pushed.id));
      view->updataGiftView(hasLevelRisen);
    }
    // Reached with either page open. On the list, this call and the next do nothing, because
    // HeroModule tests its training frame first.
    refreshTraining(*view, before, now);
    view->updataKnightSkillView(static_cast<int>(pushed.id));
  } else if (now.level != before.level) {
    // Reached only with the knight window closed; an open training page has its selector refreshed
    // by refreshTraining.
    PVUI::updataHeroList();  // of the bag window
  }
  // The refreshes from here on don't depend on the knight window, so they run for each message,
  // whatever it changed.
  PVUI::updataRoleInfo();
  PVUI::updataProperty();
  refreshView(UIMap::METHODLAYER, MethodPage::lineUp);
  refreshView(UIMap::METHODRECRUIT);
  refreshView(UIMap::SKILL_HERO);
  refreshView(UIMap::STAGE_VILLA, static_cast<int>(pushed.id));
  checkGuide(pushed.id);
}

void HeroController::showComments(HeroCache::Comments comments) {
  // Stored even while the window is closed. The refresh passes no data along, so the comments must
  // be in the cache before it.
  heroCache().setCommentData(std::move(comments));
  if (HeroModule* view = window()) view->updataCommentView();
}

void HeroController::_RspCommentData(const Protos::ServerRspCommentData& unasked) {
  // Assigned to the knight of the latest request, or to id 0 before any request. A reply to
  // askForComments carries its own id instead, so a later request can't change whom it is about.
  showComments({commentedKnight_, unasked.commentList});
}

void HeroController::_UpdataHeroList() {
  if (HeroModule* view = window()) view->updataHeroView();
}

void HeroController::showEffectView() {
  if (HeroModule* view = window()) view->showEffectView();
}
