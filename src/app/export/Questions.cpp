#include "app/export/Questions.h"

#include <algorithm>
#include <deque>
#include <map>

#include "app/export/PimNetEngine.h"
#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/core/Owner.h"
#include "engine/net/NetPacket.h"
#include "engine/net/RecordType.h"
#include "engine/scene/Touch.h"
#include "schema/binary/chat.h"

namespace Questions {
namespace {

constexpr double REFUSAL = 1;  // seconds that an order is still given after a tip

/// The questions with one type of answer. The first one is under way.
struct Queue {
  std::deque<Question> questions;
  pv::Timer timeout, refusal;
  double sent = 0;
};

struct State : pv::Owner {
  std::map<const pv::RecordType*, Queue> queues;
  double heard = 0;  // when the last message came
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
  queue.refusal.stop();
  if (!queue.questions.empty()) sendFirst(queue);
  return ended;
}

void waitForAnswer(Queue& queue) {
  queue.timeout = state().scheduleOnce(PATIENCE, [&queue] {
    // While the line is silent, the answer may still come, and would be taken for that of the next question.
    if (state().heard < queue.sent) return waitForAnswer(queue);
    fail(takeFirst(queue));
  });
}

void sendFirst(Queue& queue) {
  queue.sent = pv::steadyMilliseconds();
  if (PimNetEngine::send(*queue.questions.front().request)) return waitForAnswer(queue);
  queue.timeout = state().scheduleOnce(0, [&queue] { fail(takeFirst(queue)); });
}

/// An order may be refused by a tip alone.
void expectRefusal(Queue& queue) {
  if (!queue.questions.empty() && queue.questions.front().isOrder && !queue.refusal.isRunning())
    queue.refusal = state().scheduleOnce(REFUSAL, [&queue] { fail(takeFirst(queue)); });
}

/// Whoever asks something else has lost interest in what has not even been sent.
void dropReplaced(Queue& queue, const Question& newest) {
  if (newest.isOrder) return;
  const auto isReplaced = [&](const Question& waiting) {
    return !waiting.isOrder && isSameKind(waiting, newest) && !isSame(waiting, newest);
  };
  const auto replaced = std::find_if(std::next(queue.questions.begin()), queue.questions.end(), isReplaced);
  if (replaced == queue.questions.end()) return;
  state().onNextFrame([question = std::move(*replaced)] { fail(question); });
  queue.questions.erase(replaced);
}

}  // namespace

void ask(Question question) {
  pv::TouchDispatch::actingTap();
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
  state().heard = pv::steadyMilliseconds();
  if (message.get<Protos::ServerSendTipMsg>())
    for (auto& [type, queue] : state().queues) expectRefusal(queue);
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
  for (auto& [type, queue] : state().queues) queue.questions.clear();
}

}  // namespace Questions
