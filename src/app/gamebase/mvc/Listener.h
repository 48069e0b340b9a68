// The base of controllers and views: event listeners, timers and callbacks that end with their owner.
#pragma once

#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/mvc/NetDispatcher.h"
#include "engine/core/Owner.h"

class Listener : public virtual pv::Owner {
 public:
  ~Listener() override;

  /// Global bus: `listen(EventType::PACK_QUERY_ITEM, &PlayerController::onPackQueryItem)`. The function takes
  /// the event's payload or nothing. Listening twice with the same function counts once.
  template <class Payload, class Self>
  void listen(const Event<Payload>& event, void (Self::*function)(const Payload&), double priority = 0) {
    add(EventDispatcher::bus(), EventDispatcher::keyOf(event), function, priority);
  }
  template <class Payload, class Self>
  void listen(const Event<Payload>& event, void (Self::*function)(), double priority = 0) {
    add(EventDispatcher::bus(), EventDispatcher::keyOf(event), function, priority);
  }
  /// A private bus, such as that of one entity.
  template <class Payload, class Self>
  void listen(Dispatcher& bus, const Event<Payload>& event, void (Self::*function)(const Payload&),
              double priority = 0) {
    add(bus, EventDispatcher::keyOf(event), function, priority);
  }
  template <class Payload, class Self>
  void listen(Dispatcher& bus, const Event<Payload>& event, void (Self::*function)(), double priority = 0) {
    add(bus, EventDispatcher::keyOf(event), function, priority);
  }
  /// Message bus: `listen(&PlayerController::onServerInitBagItem)`. The message type is the key.
  template <class Message, class Self>
  void listen(void (Self::*function)(const Message&), double priority = 0) {
    add(NetDispatcher::bus(), NetDispatcher::keyOf<Message>(), function, priority);
  }

  /// Pushed command: `listen(EGateCommand::ECmdGateChatMsg, &ChatController::onChatMsg)`. Its record is the
  /// payload; should the server send another kind of record, nothing is called.
  template <pv::SchemaEnum Command, class Message, class Self>
  void listen(Command command, void (Self::*function)(const Message&), double priority = 0) {
    auto kept = bytesOf(function);
    kept.invoke = [](void* owner, const Dispatcher::Function& self, const void* record) {
      const auto* message = record ? static_cast<const pv::RecordRef*>(record)->get<Message>() : nullptr;
      if (message) call<Self, const Message&>(owner, self, *message);
    };
    const Dispatcher::Key key = EventDispatcher::keyOf(command);
    keep(EventDispatcher::bus(), key, static_cast<Self*>(this), kept, priority);
  }
  template <pv::SchemaEnum Command, class Self>
  void listen(Command command, void (Self::*function)(), double priority = 0) {
    add(EventDispatcher::bus(), EventDispatcher::keyOf(command), function, priority);
  }

  /// Ends what `listen` with the same arguments began.
  template <pv::SchemaEnum Command, class Self, class... Value>
  void unlisten(Command command, void (Self::*function)(Value...)) {
    end(EventDispatcher::bus(), EventDispatcher::keyOf(command), bytesOf(function));
  }
  template <class Payload, class Self, class... Value>
  void unlisten(const Event<Payload>& event, void (Self::*function)(Value...)) {
    end(EventDispatcher::bus(), EventDispatcher::keyOf(event), bytesOf(function));
  }
  template <class Payload, class Self, class... Value>
  void unlisten(const Dispatcher& bus, const Event<Payload>& event, void (Self::*function)(Value...)) {
    end(bus, EventDispatcher::keyOf(event), bytesOf(function));
  }
  template <class Message, class Self>
  void unlisten(void (Self::*function)(const Message&)) {
    end(NetDispatcher::bus(), NetDispatcher::keyOf<Message>(), bytesOf(function));
  }
  void unlistenAll();
  /// Ends all listeners, timers and callbacks.
  void cancelAll() override;

 protected:
  /// For `View` and `Controller`: one showing is a lifetime of its own, inside that of the object.
  void beginShowing();
  void endShowing();
  /// Null while hidden.
  const pv::Lifetime::Ptr& showing() const { return showing_; }

 private:
  struct Kept {
    const Dispatcher* bus;
    Dispatcher::Key key;
    Dispatcher::Function function;
    Dispatcher::Handle handle;
    pv::Lifetime::Ptr lifetime;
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

  template <class Self, class... Value>
  static void call(void* owner, const Dispatcher::Function& self, Value... values) {
    void (Self::*function)(Value...);
    std::memcpy(&function, self.bytes.data(), sizeof function);
    (static_cast<Self*>(owner)->*function)(values...);
  }

  template <class Self, class... Value>
  void add(Dispatcher& bus, Dispatcher::Key key, void (Self::*function)(Value...), double priority) {
    auto kept = bytesOf(function);
    kept.invoke = [](void* owner, const Dispatcher::Function& self, [[maybe_unused]] const void* value) {
      call<Self, Value...>(owner, self, valueOr<std::remove_cvref_t<Value>>(value)...);
    };
    keep(bus, key, static_cast<Self*>(this), kept, priority);
  }
  void keep(Dispatcher& bus, Dispatcher::Key key, void* owner, const Dispatcher::Function& function,
            double priority);
  void end(const Dispatcher& bus, Dispatcher::Key key, const Dispatcher::Function& function);

  std::vector<Kept> kept_;
  pv::Lifetime::Ptr showing_;
};
