// The goals of the adventure's stages. A plot dungeon is a row of such stages, and so is a cavern.
#include "rules/Quests.h"
#include "rules/dungeon/Visit.h"
#include "rules/scene/Encounters.h"

namespace standin {
namespace {

constexpr int HOSTAGE = 607, RIDDLER = 608;
enum AnswerResult { WRONG, RIGHT };

struct Goal {
  const DungeonRow* stage = nullptr;  // null once it is reached
  int reached = 0, needed = 0;
  std::vector<const QuestionRow*> riddles;
  bool isInOrder = true;  // the answers of the current riddle
  std::function<void(Role&)> onPassed;

  bool is(std::string_view kind) const { return stage && stage->stage == kind; }
};

Goal& goalOf(Role& role) { return role.session<Goal>(); }

bool canRescue(const Goal& goal) { return goal.is("rescue") && goal.reached + 1 == goal.needed; }

void sendRescueStatus(Role& role, EFubenResuceStatus status) {
  role.send(ServerSendRescueStatus{static_cast<std::uint8_t>(status)});
}

void ask(Role& role) {
  Goal& goal = goalOf(role);
  goal.isInOrder = role.server().dice.percent(50);
  const QuestionRow& riddle = *goal.riddles[static_cast<std::size_t>(goal.reached) % goal.riddles.size()];
  role.send(ServerSendQuestionInfo{static_cast<std::uint16_t>(goal.reached + 1),
                                   static_cast<std::uint32_t>(riddle.id), goal.isInOrder});
}

/// Whether this is the first floor on which the role has done what a quest has sent it for.
bool hasJustDoneErrand(Role& role) {
  Visit& visit = role.session<Visit>();
  if (visit.errandFloor == 0 && hasFinishedQuestIn(role, visit.dungeon->id)) visit.errandFloor = visit.floor;
  return visit.errandFloor == visit.floor;
}

void report(Role& role) {
  Goal& goal = goalOf(role);
  const bool mayGo = goal.stage->cavern != 0 && hasJustDoneErrand(role);
  showGoal(role, mayGo ? *fubensReader::findStage("errand") : *goal.stage, goal.needed, goal.reached);
  if (goal.reached == goal.needed) return std::exchange(goal, {}).onPassed(role);
  if (goal.is("question")) ask(role);
  if (canRescue(goal)) sendRescueStatus(role, EFubenResuceStatus::fbCanResuce);
}

void advance(Role& role) {
  ++goalOf(role).reached;
  report(role);
}

void answer(Role& role, const ClientAnswerQuestion& reply) {
  const Goal& goal = goalOf(role);
  if (!goal.is("question") || reply.questionIdx != goal.reached + 1) return;  // a second tap
  const QuestionRow& riddle = *goal.riddles[static_cast<std::size_t>(goal.reached) % goal.riddles.size()];
  const bool isRight = reply.result == (goal.isInOrder ? riddle.right : 3 - riddle.right);
  role.send(
      ServerAnswerQuestionResult{reply.questionIdx, static_cast<std::uint8_t>(isRight ? RIGHT : WRONG)});
  role.tip(isRight ? "答对了" : "不对，再想想");
  if (isRight) return advance(role);
  ask(role);
}

void rescue(Role& role, const ClientRescuePeople& wish) {
  require(canRescue(goalOf(role)) && wish.npcId == HOSTAGE, "现在还救不了人");
  sendRescueStatus(role, EFubenResuceStatus::fbResuced);
  advance(role);
}

void passInDisguise(Role& role, const ClientReqDisguiseFubenPass&) {
  require(goalOf(role).is("disguise"), "这里用不着乔装");
  advance(role);
}

void commit(Role& role, const ClientReqCommitFubenPass& offer) {
  require(goalOf(role).is("commit") && offer.npcId == RIDDLER, "这里用不着交东西");
  require(offer.guidDatalist.size() == 1 && offer.guidDatalist.front().count > 0, "请选择一样物品");
  trade(role, {.takeStacks = offer.guidDatalist});
  advance(role);
}

/// No screen sends the two requests above, so a talk passes their stages as well.
void countTalk(Role& role, const NpcTalkedTo& talk) {
  const Goal& goal = goalOf(role);
  const bool seeksHostage = goal.is("maze") || goal.is("transmission");
  const bool seeksRiddler = goal.is("commit") || goal.is("disguise");
  if ((seeksHostage && talk.npcId == HOSTAGE) || (seeksRiddler && talk.npcId == RIDDLER)) advance(role);
}

}  // namespace

void beginStage(Role& role, const DungeonRow& stage, std::function<void(Role&)> onPassed, pv::Point tile) {
  Goal& goal = goalOf(role);
  goal = {.stage = &stage, .needed = static_cast<int>(stage.foes.size()), .onPassed = std::move(onPassed)};
  if (goal.is("question")) {
    goal.needed = stage.questionNum;
    goal.riddles = fubensReader::getQuestions();
    const int first = role.server().dice.between(0, static_cast<int>(goal.riddles.size()) - 1);
    std::ranges::rotate(goal.riddles, goal.riddles.begin() + first);
  } else if (goal.is("rescue") || stage.foes.empty()) {
    ++goal.needed;  // the rescue or the talk
  }
  placeFoes(role, stage.foes, tile);
  sendRescueStatus(role, EFubenResuceStatus::fbNotResuce);
  report(role);
}

void countVictory(Role& role) {
  if (goalOf(role).stage) advance(role);
}

void addStageRules(GameServer& server) {
  server.on(answer);
  server.on(rescue);
  server.on(passInDisguise);
  server.on(commit);
  server.listen(countTalk);
  server.listen([](Role& role, const Gathered&) { countVictory(role); });
  server.listen([](Role& role, const DungeonLeft&) { goalOf(role) = {}; });
}

}  // namespace standin
