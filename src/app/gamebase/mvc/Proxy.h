// The base of a feature's requests to the game server: each sends a message or makes a remote call.
#pragma once

#include <memory>

#include "RMIEngine/RemoteCalls.h"
#include "app/export/Questions.h"
#include "engine/core/Owner.h"

class Proxy : public virtual pv::Owner {
 public:
  /// `invoke(IBagProxy::move{.uid = uid, .toPosIndex = 3}, {.onSuccess = owned([this] { … })})`
  /// If the call fails, a tip tells the player why, unless it `isSilent`. So `onFailed` only puts things
  /// back.
  template <class Operation>
  static void invoke(const Operation& operation,
                     const std::type_identity_t<RemoteAnswer<Operation>>& answer = {}) {
    RemoteCalls* calls = RemoteCalls::installed();
    if (!calls) return;
    const auto succeed = [done = answer.onSuccess]([[maybe_unused]] const pv::AnyRecord& results) {
      if (!done) return;
      if constexpr (HasResults<Operation>)
        done(*results.get<typename Operation::Results>());
      else
        done();
    };
    const auto fail = [done = answer.onFailed, isSilent = answer.isSilent,
                       isOrder = pv::isOrder(Operation::TYPE)](int code, const std::string& what) {
      if (!isSilent) tellFailure(code, what, isOrder);
      done(code, what);
    };
    calls->invoke({Operation::OPERATION, operation, succeed, fail});
  }

  /// Asks for data by a message whose answer does not say what it belongs to:
  /// `ask<ServerGetUserEquip>(ClientGetUserEquip{.id = id}, owned([this, id](const auto& worn) { … }))`.
  /// While one is under way the next waits, and the newest replaces it. See docs/wire.md.
  template <class Answer, class Request>
  static void ask(const Request& request, const pv::OwnedCallback<const Answer&>& onAnswer,
                  const pv::OwnedCallback<>& onFailed = {}) {
    Questions::ask(questionOf<Answer>(request, onAnswer, onFailed));
  }

  /// The same for a request that changes something. A newer one does not replace it.
  template <class Answer, class Request>
  static void change(const Request& request, const pv::OwnedCallback<const Answer&>& onAnswer,
                     const pv::OwnedCallback<>& onFailed = {}) {
    auto question = questionOf<Answer>(request, onAnswer, onFailed);
    question.changes = true;
    Questions::ask(std::move(question));
  }

 private:
  static void tellFailure(int code, const std::string& what, bool isOrder);

  template <class Answer, class Request>
  static Questions::Question questionOf(const Request& request,
                                        const pv::OwnedCallback<const Answer&>& onAnswer,
                                        const pv::OwnedCallback<>& onFailed) {
    return {.request = request,
            .answer = &Answer::TYPE,
            .onAnswer = [onAnswer](pv::RecordRef answer) { onAnswer(*answer.get<Answer>()); },
            .onFailed = [onFailed] { onFailed(); }};
  }
};
