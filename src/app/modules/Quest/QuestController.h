#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Quest/QuestEvents.h"
#include "schema/binary/quest.h"

class QuestProxy;
namespace Proto::Game {
struct SIntType;
}

/// Writes the server's quest messages into the quest cache, turns the quest events into requests, and
/// executes quests. It listens whether or not the quest panel is open.
class QuestController : public Controller {
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  QuestProxy& proxy();

  void onQueryQuest(const Protos::ServerQueryQuest& list);
  void onNewQuest(const Protos::ServerNewQuest& quest);
  void onFinishQuest(const Protos::ServerFinishQuest& quest);
  void onGiveUpQuest(const Protos::ServerGiveUpQuest& answer);
  void onCanAcceptList(const Protos::ServerCanAcceptList& list);
  void onAddCanAcceptList(const Protos::ServerAddCanAcceptList& list);
  void onSetTargetValue(const Protos::ServerSetTargetValue& counter);
  void onLastMainTask(const Proto::Game::SIntType& quest);
  template <class Message>
  void onlyLog(const Message& message);

  void requestTurnIn(const EventType::QuestTurninItem& item);

  void execTask(const EventType::QuestExecTask& order);
  void updatePanel(const EventType::QuestPanelUpdate& update);
  void openChooser(const EventType::QuestOpenMaterial& request);
};
