/*
 * Connects the server's quest messages and the game's quest events with the quest cache and the
 * proxy. Messages are written into the cache, whose announcements come back as
 * `QUEST_PANEL_UPDATE` and refresh the panel if there is one. Requests go the other way, through
 * the proxy, and don't touch the cache. The handlers run only because _onInit registers them, so a
 * new one must be added there.
 */
#include "app/modules/Quest/QuestController.h"

#include "app/gamebase/mvc/GameProxy.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/modules/GameGuide/GuideEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Quest/QuestCache.h"
#include "app/modules/Quest/QuestExecution.h"
#include "app/modules/Quest/QuestModule.h"
#include "app/modules/Quest/QuestProxy.h"
#include "engine/core/Log.h"
#include "engine/draw/SheetCache.h"
#include "engine/net/RecordType.h"
#include "schema/remote/command.h"
#include "schema/remote/gamemsgex.h"

using Cache::questCache;
using namespace EventType;
using namespace Protos;

namespace {

QuestCache::Accepted acceptedOf(const CommTaskScheData& quest) {
  return {static_cast<int>(quest.qid), quest.value};
}

// The iterator pair selects the range constructor, which converts each unsigned id to the int that
// the cache uses.
std::vector<int> idsOf(const std::vector<std::uint32_t>& qids) { return {qids.begin(), qids.end()}; }

void checkGuide(const CommTaskScheData& quest) {
  EventDispatcher::dispatchEvent(GAME_GUIDE_CHECK,
                                 {Define::GAME_GUIDE_TRIGGER_TYPE::ACCPECT_TASK, quest.qid});
}

}  // namespace

std::shared_ptr<View> QuestController::_initViewClass() { return pv::make<QuestModule>(); }

Proxy* QuestController::_initProxyInstance() { return GameProxy::getProxy(ModuleType::GAME_QUEST); }

QuestProxy& QuestController::proxy() { return getProxy<QuestProxy>(); }

void QuestController::_onInit() {
  for (const char* sheet : {ResDefine::NPC_PLIST, ResDefine::TASK_PLIST, ResDefine::TIANSHU_PLIST})
    pv::SheetCache::load(sheet);

  // The parameter type of the handler tells which message it takes.
  listen(&QuestController::onQueryQuest);
  listen(&QuestController::onNewQuest);
  listen(&QuestController::onFinishQuest);
  listen(&QuestController::onGiveUpQuest);
  listen(&QuestController::onCanAcceptList);
  listen(&QuestController::onAddCanAcceptList);
  listen(&QuestController::onSetTargetValue);
  // SIntType is a bare number that doesn't tell which message it belongs to, so the command has to
  // be named.
  listen(Proto::Command::EPublicCommand::ECmdMainTaskLastFinishCode, &QuestController::onLastMainTask);
  listen(&QuestController::onlyLog<ServerTimeOut>);
  listen(&QuestController::onlyLog<ServerQuickFinish>);
  listen(&QuestController::onlyLog<ServerRemoveCanAcceptQuest>);
  listen(&QuestController::onlyLog<ServerSendLootQuestInfo>);
  listen(&QuestController::onlyLog<ServerSendNextMainQuest>);

  // These events go straight to a proxy method. Turning in an item needs a check first and so has
  // a handler of its own.
  forward<&QuestProxy::reqQuestList>(QUEST_REQ_QUEST_LIST);
  forward<&QuestProxy::reqGiveUpOneQuest>(QUEST_GIVEUP_ONCE_QUEST);
  forward<&QuestProxy::reqQuickFinish>(QUEST_QUICK_FINISH);
  forward<&QuestProxy::reqNpcAcceptQuest>(QUEST_NPC_ACCEPT_QUEST);
  forward<&QuestProxy::reqNpcFinishQuest>(QUEST_NPC_FINISH_QUEST);
  forward<&QuestProxy::reqQuestFlashMove>(QUEST_FLASH_MOVE);
  forward<&QuestProxy::reqGetHuanQuest>(QUEST_GET_HUAN_QUEST);
  forward<&QuestProxy::ropNPCTalkFinish>(QUEST_TALK_NPC);
  listen(QUEST_TURNIN_ITEM, &QuestController::requestTurnIn);

  listen(QUEST_EXEC_TASK, &QuestController::execTask);
  listen(QUEST_PANEL_UPDATE, &QuestController::updatePanel);
  listen(QUEST_OPEN_MATERIAL, &QuestController::openChooser);
}

// Messages

void QuestController::onQueryQuest(const ServerQueryQuest& list) {
  std::vector<QuestCache::Accepted> quests;
  for (const CommTaskScheData& quest : list.sche_list) {
    checkGuide(quest);
    quests.push_back(acceptedOf(quest));
  }
  // Replaces everything in one call, so the trace list is announced once and not for each quest.
  // An empty list clears the accepted quests.
  questCache().setQueryQuest(quests);
}

void QuestController::onNewQuest(const ServerNewQuest& quest) {
  questCache().addOnceQueryQuest(acceptedOf(quest.taskData));
  // The quest is stored first, so that a guide that looks it up finds it accepted.
  checkGuide(quest.taskData);
}

void QuestController::onFinishQuest(const ServerFinishQuest& quest) {
  // The cache also shows the finish and award tips here, unlike for a quest that is given up.
  questCache().removeOnceQueryQuest(static_cast<int>(quest.qid));
}

void QuestController::onGiveUpQuest(const ServerGiveUpQuest& answer) {
  // With any other result the quest stays accepted and nothing is announced.
  if (answer.result == Define::GIVEN_UP) questCache().giveUpOnceQueryQuest(static_cast<int>(answer.qid));
}

void QuestController::onCanAcceptList(const ServerCanAcceptList& list) {
  questCache().setCanAcceptQuestList(idsOf(list.qid_list));
}

void QuestController::onAddCanAcceptList(const ServerAddCanAcceptList& list) {
  // Adds to the offers, where onCanAcceptList replaces them.
  questCache().addCanAcceptQuestList(idsOf(list.AccList));
}

void QuestController::onSetTargetValue(const ServerSetTargetValue& counter) {
  // The cache changes no counter for a quest that isn't accepted or an index beyond its counters.
  questCache().setQueryQuestValue(static_cast<int>(counter.qid), counter.index, counter.value);
}

void QuestController::onLastMainTask(const Proto::Game::SIntType& quest) {
  questCache().setLastMainTask(quest.value);
}

// The name comes from the message type, so one template serves all messages that are only logged.
// It can be defined here and not in the header because _onInit, which instantiates it, is in the
// same file.
template <class Message>
void QuestController::onlyLog(const Message&) {
  pv::Log::line(std::string(Message::TYPE.name) + " changes no quest");
}

// Events

void QuestController::requestTurnIn(const QuestTurninItem& item) {
  // A guid of 0 is the event's default and names no stack, so nothing is sent.
  if (item.guid != 0) proxy().reqTurnInQuestItem(item.guid, item.needCount);
}

void QuestController::execTask(const QuestExecTask& order) {
  // An id that is neither accepted nor acceptable is dropped. The entry is a copy, made from the
  // cache as it is now.
  if (const auto entry = questCache().getTarceTaskWithQID(order.questId)) executeQuest(*entry);
}

void QuestController::updatePanel(const QuestPanelUpdate& update) {
  // Without a panel the view is null, and the cast keeps it null, so the update is skipped. The
  // static cast relies on _initViewClass creating a QuestModule.
  if (const auto view = std::static_pointer_cast<QuestModule>(getView()))
    view->updateTask(update.classType, questCache().getRefreshTaskPanelDataList(update.classType));
}

void QuestController::openChooser(const QuestOpenMaterial& request) {
  // While a chooser is open a further request is dropped, even one for another quest.
  if (!ModuleManager::getView(UIMap::MATERIAL_CHOOSE)) openView(UIMap::MATERIAL_CHOOSE, {}, request);
}
