// What the questions to the player have in common, however they look.
#pragma once

#include "engine/scene/Node.h"

namespace PVUI {

/// Removes a question as soon as the owner of its callback has ended, since no answer would do anything.
template <class... Args>
void endWithOwner(pv::Node& question, const pv::OwnedCallback<Args...>& callback) {
  const auto check = [&question, callback] {
    if (callback.isOver()) question.removeFromParent();
  };
  if (callback) question.schedule(check, 0);
}

/// What a button of the question does when it is tapped: closes the question and calls back.
inline std::function<void()> answering(pv::Node& question, const pv::OwnedCallback<>& callback) {
  endWithOwner(question, callback);
  return [&question, callback] {
    const auto held = question.shared_from_this();
    question.removeFromParent();
    callback();
  };
}

}  // namespace PVUI
