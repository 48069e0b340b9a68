#include "app/export/Questions.h"

#include <algorithm>
#include <deque>
#include <map>

#include "app/export/PimNetEngine.h"
#include "engine/core/App.h"
#include "engine/core/Owner.h"
#include "engine/net/NetPacket.h"
#include "engine/net/RecordType.h"

namespace Questions {
namespace {

/// The questions with one type of answer. The first one is under way.
struct Queue {
  std::deque<Question> questions;
  pv::Timer timeout;
  int ended = 0;  // how many have
};

struct State : pv::Owner {
  std::map<const pv::RecordType*, Queue> queues;
};

State& state() { return pv::moduleState<State>(); }

std::string bytesOf(pv::RecordRef record) {
  pv::NetPacket packet(record.type().key);
  pv::Record::write(packet, record);
  return packet.body();
}

bool isSameKind(const Question& a, const Question& b) { return &(*a.request).type() == &(*b.request).type(); }
bool isSame(const Question& a, const Question& b) {
  return isSameKind(a, b) && bytesOf(*a.request) == bytesOf(*b.request);
}

void fail(const Question& question) { pv::guard(question.onFailed); }

void sendFirst(Queue& queue);

/// Ends the question under way and sends the next one.
Question takeFirst(Queue& queue) {
  Question ended = std::move(queue.questions.front());
  queue.questions.pop_front();
  queue.timeout.stop();
  ++queue.ended;
  if (!queue.questions.empty()) sendFirst(queue);
  return ended;
}

/// The question under way fails if the server has dealt with it without an answer. On a slow line it may
/// still be on its way, and must not be taken for that of the next question.
void doubt(Queue& queue) {
  PimNetEngine::whenDealtWith([&queue, ended = queue.ended] {
    if (queue.ended == ended) fail(takeFirst(queue));
  });
}

void sendFirst(Queue& queue) {
  if (!PimNetEngine::send(*queue.questions.front().request))
    queue.timeout = state().scheduleOnce(0, [&queue] { fail(takeFirst(queue)); });
  else if (queue.questions.front().changes)
    doubt(queue);  // the server may carry it out, or refuse it, without an answer
  else
    queue.timeout = state().scheduleOnce(PATIENCE, [&queue] { doubt(queue); });
}

/// Drops the waiting question that a newer one of its kind replaces. What changes something is never
/// replaced.
void dropReplaced(Queue& queue, const Question& newest) {
  if (newest.changes) return;
  const auto isReplaced = [&](const Question& waiting) {
    return !waiting.changes && isSameKind(waiting, newest) && !isSame(waiting, newest);
  };
  const auto replaced = std::find_if(std::next(queue.questions.begin()), queue.questions.end(), isReplaced);
  if (replaced == queue.questions.end()) return;
  state().onNextFrame([question = std::move(*replaced)] { fail(question); });
  queue.questions.erase(replaced);
}

}  // namespace

void ask(Question question) {
  question.tapped = std::make_shared<pv::TappedRequest>(*question.request);
  // Equal questions are told apart below.
  if (question.tapped->isOrder && pv::TappedRequests::add(question.tapped)) {
    state().onNextFrame([question] { fail(question); });
    return;
  }
  Queue& queue = state().queues[question.answer];
  if (queue.questions.empty()) {
    queue.questions.push_back(std::move(question));
    return sendFirst(queue);
  }
  dropReplaced(queue, question);
  const auto same =
      std::ranges::find_if(queue.questions, [&](const Question& asked) { return isSame(asked, question); });
  if (same == queue.questions.end())
    queue.questions.push_back(std::move(question));
  else
    *same = std::move(question);
}

bool answer(pv::RecordRef message) {
  const auto queue = state().queues.find(&message.type());
  if (queue == state().queues.end() || queue->second.questions.empty()) return false;
  takeFirst(queue->second).onAnswer(message);
  return true;
}

void lose() {
  std::vector<Question> lost;
  for (auto& [type, queue] : state().queues) std::ranges::move(queue.questions, std::back_inserter(lost));
  forget();
  for (const Question& question : lost) fail(question);
}

void forget() {
  state().cancelAll();
  state().queues.clear();
}

}  // namespace Questions
