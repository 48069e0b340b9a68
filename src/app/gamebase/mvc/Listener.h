// The base of controllers, views and widgets that listen. What it registers ends with it.
#pragma once

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/NetDispatcher.h"

class Listener {
 public:
  virtual ~Listener();
  Listener() = default;
  Listener(const Listener&) = delete;
  Listener& operator=(const Listener&) = delete;

  /// Global bus: `listen(EventType::PACK_QUERY_ITEM, &PlayerController::onPackQueryItem)`. The function takes
  /// the event's payload or nothing. Listening twice with the same function counts once.
  template <class Payload, class Owner>
  void listen(const Event<Payload>& event, void (Owner::*function)(const Payload&), double priority = 0) {
    add(EventDispatcher::bus(), EventDispatcher::keyOf(event), function, priority);
  }
  template <class Payload, class Owner>
  void listen(const Event<Payload>& event, void (Owner::*function)(), double priority = 0) {
    add(EventDispatcher::bus(), EventDispatcher::keyOf(event), function, priority);
  }
  /// A private bus, such as that of one entity.
  template <class Payload, class Owner>
  void listen(Dispatcher& bus, const Event<Payload>& event, void (Owner::*function)(const Payload&),
              double priority = 0) {
    add(bus, EventDispatcher::keyOf(event), function, priority);
  }
  template <class Payload, class Owner>
  void listen(Dispatcher& bus, const Event<Payload>& event, void (Owner::*function)(), double priority = 0) {
    add(bus, EventDispatcher::keyOf(event), function, priority);
  }
  /// Message bus: `listen(&PlayerController::onServerInitBagItem)`. The message type is the key.
  template <class Message, class Owner>
  void listen(void (Owner::*function)(const Message&), double priority = 0) {
    add(NetDispatcher::bus(), NetDispatcher::keyOf<Message>(), function, priority);
  }

  /// Pushed command: `listen(EGateCommand::ECmdGateChatMsg, &ChatController::onChatMsg)`. Its record is the
  /// payload; should the server send another kind of record, nothing is called.
  template <pv::SchemaEnum Command, class Message, class Owner>
  void listen(Command command, void (Owner::*function)(const Message&), double priority = 0) {
    auto kept = bytesOf(function);
    kept.invoke = [](void* owner, const Dispatcher::Function& self, const void* record) {
      const auto* message = record ? static_cast<const pv::RecordRef*>(record)->get<Message>() : nullptr;
      if (message) call<Owner, const Message&>(owner, self, *message);
    };
    const Dispatcher::Key key = EventDispatcher::keyOf(command);
    keep(key, kept, EventDispatcher::bus().add(key, static_cast<Owner*>(this), kept, priority));
  }
  template <pv::SchemaEnum Command, class Owner>
  void listen(Command command, void (Owner::*function)(), double priority = 0) {
    add(EventDispatcher::bus(), EventDispatcher::keyOf(command), function, priority);
  }

  /// Ends what `listen` with the same arguments began.
  template <pv::SchemaEnum Command, class Owner, class... Value>
  void unlisten(Command command, void (Owner::*function)(Value...)) {
    end(EventDispatcher::keyOf(command), bytesOf(function));
  }
  template <class Payload, class Owner, class... Value>
  void unlisten(const Event<Payload>& event, void (Owner::*function)(Value...)) {
    end(EventDispatcher::keyOf(event), bytesOf(function));
  }
  template <class Message, class Owner>
  void unlisten(void (Owner::*function)(const Message&)) {
    end(NetDispatcher::keyOf<Message>(), bytesOf(function));
  }
  void unlistenAll();

 private:
  struct Kept {
    Dispatcher::Key key;
    Dispatcher::Function function;
    Dispatcher::Handle handle;
  };

  template <class Pointer>
  static Dispatcher::Function bytesOf(Pointer function) {
    Dispatcher::Function kept;
    static_assert(sizeof function == sizeof kept.bytes);
    std::memcpy(kept.bytes.data(), &function, sizeof function);
    return kept;
  }

  template <class Value>
  static const Value& valueOr(const void* value) {
    static const Value none{};
    return value ? *static_cast<const Value*>(value) : none;
  }

  template <class Owner, class... Value>
  static void call(void* owner, const Dispatcher::Function& self, Value... values) {
    void (Owner::*function)(Value...);
    std::memcpy(&function, self.bytes.data(), sizeof function);
    (static_cast<Owner*>(owner)->*function)(values...);
  }

  template <class Owner, class... Value>
  void add(Dispatcher& bus, Dispatcher::Key key, void (Owner::*function)(Value...), double priority) {
    auto kept = bytesOf(function);
    kept.invoke = [](void* owner, const Dispatcher::Function& self, [[maybe_unused]] const void* value) {
      call<Owner, Value...>(owner, self, valueOr<std::remove_cvref_t<Value>>(value)...);
    };
    keep(key, kept, bus.add(key, static_cast<Owner*>(this), kept, priority));
  }
  void keep(Dispatcher::Key key, const Dispatcher::Function& function, Dispatcher::Handle handle);
  void end(Dispatcher::Key key, const Dispatcher::Function& function);

  std::vector<Kept> kept_;
};
