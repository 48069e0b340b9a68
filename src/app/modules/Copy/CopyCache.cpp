/*
 * Stores what the server reports about dungeons and answers questions about the current visit.
 * Whatever belongs to the visit sits in one struct that can be reset at once, while the records
 * and the highest adventure floor outlive it. Where the interface has to follow a change, the
 * state is stored before the event goes out, so a listener that reads the cache finds the new
 * values.
 */
#include "app/modules/Copy/CopyCache.h"

#include <algorithm>

#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Dungeons.h"
#include "config/EntryAt.h"

using Define::ECopyType;

bool CopyCache::isInCopy(std::initializer_list<ECopyType> kinds) const {
  if (!visit_.copyInfo) return false;
  const auto exists = [](ECopyType kind) { return kind >= ECopyType::ECopyNormal; };
  return std::ranges::none_of(kinds, exists) || std::ranges::count(kinds, visit_.copyInfo->copyType) > 0;
}

bool CopyCache::isInSpecifiedCopy(ECopyType kind) const {
  return visit_.copyInfo && visit_.copyInfo->copyType == kind;
}

void CopyCache::setFloor(int floor) {
  if (!visit_.isInFight) visit_.floor = floor;
}

void CopyCache::setIsInQiYuFuBen(bool isIn) {
  visit_.isInAdventure = isIn;
  // Leaving drops the progress and the question, so that postProgress and getCurQuestionConfig
  // have nothing left to show.
  if (isIn) return;
  visit_.progress.reset();
  visit_.question.reset();
  setFloor(0);
}

void CopyCache::setQiYuFuBenCustomsInfo(const Protos::ServerSendAdventurePassInfo& info) {
  if (!visit_.isInAdventure) {
    setIsInQiYuFuBen(true);
    EventDispatcher::dispatchEvent(EventType::MAIN_UI_UPDATE_MODE);
  }
  visit_.progress = info;
  postProgress();
}

void CopyCache::postProgress() const {
  if (!visit_.progress) return;
  const Protos::ServerSendAdventurePassInfo& info = *visit_.progress;
  const DungeonRow* goal = fubensReader::getFubenConfig(info.fbid);
  // param1 is the goal and param2 the count so far: 3 of 5 is still open, 5 of 5 is a success.
  EventDispatcher::dispatchEvent(EventType::MAIN_UPATE_FUBEN_PROGRESS,
                                 {.text = goal && !goal->stage.empty() ? goal->desc : "",
                                  .curNum = info.param2,
                                  .MaxNum = info.param1,
                                  .isSuccess = info.param2 >= info.param1});
}

void CopyCache::setQuestionInfo(const Protos::ServerSendQuestionInfo& info) {
  visit_.question = info;
  // A question that is asked again must lose its old result, or getCurQuestionConfig would take it
  // for answered.
  visit_.resultByQuestion.erase(info.questionIdx);
  EventDispatcher::dispatchEvent(EventType::COPY_QUESTION_ASKED);
}

void CopyCache::setQuestionResult(const Protos::ServerAnswerQuestionResult& info) {
  visit_.resultByQuestion[info.questionIdx] = info.result;
  const DungeonRow* stage = fubensReader::findStage("question");
  // The index counts up to questionNum: with 5 questions, index 5 closes the dialog. Without a
  // stage row, any answer does.
  if (!stage || info.questionIdx >= stage->questionNum) closeModule(ModuleType::TASK_DIALOG);
}

std::optional<CopyCache::Question> CopyCache::getCurQuestionConfig() const {
  const auto& asked = visit_.question;
  if (!asked || visit_.resultByQuestion.contains(asked->questionIdx)) return {};
  const QuestionRow* row = fubensReader::findQuestion(asked->questionId);
  if (!row) return {};
  return Question{asked->questionIdx, asked->flag, row->questionDes, row->answers};
}

void CopyCache::setCopyInfo(const Protos::ServerGetFubenInfo& info) {
  // Grows but never shrinks: if 10 records are stored and 4 arrive, the first 4 are replaced and 6
  // stay.
  playerCopys_.resize(std::max(playerCopys_.size(), info.playerCopys.size()));
  std::ranges::copy(info.playerCopys, playerCopys_.begin());
}

const Protos::CommFubenDayEnterData* CopyCache::getPlayerCopyByCode(int copyCode) const {
  return config::entryAt(playerCopys_, copyCode);
}

const Protos::CommFubenDayEnterData* CopyCache::getPlayerCopyByType(ECopyType kind) const {
  const auto rows = CopyConfig::getInfoByCopyType(static_cast<int>(kind));
  return rows.empty() ? nullptr : getPlayerCopyByCode(rows.front()->id);
}
