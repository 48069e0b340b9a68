// Finds the question that an answer of the game server belongs to. Features use `Proxy::ask`.
#pragma once

#include <functional>

#include "engine/net/Record.h"
#include "engine/net/TappedRequests.h"

/// An answer does not name its question. So of the questions with the same type of answer only one is under
/// way, and the others wait for its end.
namespace Questions {

constexpr double PATIENCE = 10;  // timeout in seconds

struct Question {
  pv::AnyRecord request;
  const pv::RecordType* answer;
  // Exactly one of the two callbacks runs, in a later frame.
  std::function<void(pv::RecordRef answer)> onAnswer;
  std::function<void()> onFailed;
  bool changes = false;  // something on the server, so a newer one must not replace it
  std::shared_ptr<pv::TappedRequest> tapped = {};  // set by `ask`
};

/// Sends a question, or lets it wait. Equal ones are sent once, and the newest one's callbacks run.
void ask(Question question);

/// Passes a message to the question that it answers. False if there is none.
bool answer(pv::RecordRef message);
/// The connection is lost: all questions fail.
void lose();
/// The client has closed the connection: no callback runs.
void forget();

}  // namespace Questions
