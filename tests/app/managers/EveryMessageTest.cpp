// Whatever the server sends, the client lives on.
#include "AnyMessage.h"
#include "GameTest.h"
#include "Strain.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/mvc/NetDispatcher.h"
#include "app/managers/Event.h"
#include "app/managers/MessageHandler.h"
#include "app/managers/ModuleManager.h"
#include "rules/fight/Fights.h"
#include "schema/remote/command.h"

namespace {

/// `STRAIN=50 ./test EveryMessage` plays fifty rounds in place of one.
int rounds() { return std::max(1, strain()); }

class EveryMessage : public GameTest {
 protected:
  /// Unknown ids are asked for in vain, and each says so.
  ~EveryMessage() override { expectedErrors = errors(); }

  /// `begin` brings the client back to where the messages find it: some of them end the game.
  void sendEverything(const std::function<void()>& begin) {
    for (int round = 0; round < rounds(); ++round) {
      AnyMessage messages(static_cast<unsigned>(round));
      for (const Filling filling : {Filling::empty, Filling::extreme, Filling::random}) {
        begin();
        for (const pv::SchemaFile* file : pv::schemaFiles())
          for (const pv::RecordType* type : file->records) {
            if (type->key.system != 0) sendPacket(*type, messages.make(*type, filling));
            if (type->uid >= 0) sendPush(messages.make(*type, filling), messages);
          }
        wait(1);
      }
    }
  }

 private:
  void sendPacket(const pv::RecordType& type, const pv::AnyRecord& message) {
    const auto key = NetDispatcher::keyOf(type.key);
    if (!NetDispatcher::bus().has(key)) return;
    deliver(type, [&] { NetDispatcher::bus().dispatch(key, (*message).data()); });
    step();
  }
  /// Only the listeners know which command brings which record, so a round tries an eighth of the pairs.
  static void sendPush(const pv::AnyRecord& message, AnyMessage& chance) {
    for (const pv::EnumType* commands :
         {enumType(Proto::Command::EGateCommand{}), enumType(Proto::Command::EPublicCommand{})})
      for (const auto& command : commands->members)
        if (EventDispatcher::bus().has(static_cast<Dispatcher::Key>(command.value)) && chance.pick(8) == 0)
          deliver((*message).type(), [&] { MessageHandler::onMessage(command.value, message); });
  }
  static void deliver(const pv::RecordType& type, const std::function<void()>& dispatch) {
    try {
      dispatch();
    } catch (const pv::Error&) {  // a message that makes no sense is refused
    } catch (const std::exception& error) {
      ADD_FAILURE() << type.name << ": " << error.what();
    }
  }
};

}  // namespace

TEST_F(EveryMessage, AtTheLogin) {
  sendEverything([this] { start(); });
  enterGame();
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::MAIN_UI));
}

TEST_F(EveryMessage, OnTheMap) {
  sendEverything([this] { enterGame(demoRole()); });
  enterGame();
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::MAIN_UI));
}

TEST_F(EveryMessage, InAFight) {
  sendEverything([this] {
    enterGame(demoRole());
    standin::startFight(role(), {.monsterIds = {401010002}});
    waitFor("combat");
  });
}

TEST_F(EveryMessage, UnderOpenWindows) {
  sendEverything([this] {
    enterGame(demoRole());
    for (const auto& [caption, open] : Features::testRows()) {
      SCOPED_TRACE(caption);
      open();
      wait(0.2);
    }
  });
}
