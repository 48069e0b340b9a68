// The goals of the adventure's stages. A plot dungeon is a row of such stages, and so is a cavern.
#include "rules/Quests.h"
#include "rules/dungeon/Visit.h"
#include "rules/scene/Encounters.h"

namespace standin {
namespace {

constexpr int HOSTAGE = 607, RIDDLER = 608;
constexpr std::uint8_t RIGHT = 1;  // the result of an answer

struct Goal {
  const DungeonRow* stage = nullptr;  // null once it is reached
  int reached = 0, needed = 0;
  std::vector<const QuestionRow*> riddles;
  std::function<void(Role&)> onPassed;

  bool isReached() const { return reached == needed; }
  bool is(std::string_view kind) const { return stage && stage->stage == kind; }
};

/// All who play a stage together have the same one.
struct SharedGoal {
  std::shared_ptr<Goal> goal = std::make_shared<Goal>();
  bool isInOrder = true;  // the answers, as the role sees them: another's mistake must not swap them
};

Goal& goalOf(Role& role) { return *role.session<SharedGoal>().goal; }

bool canRescue(const Goal& goal) { return goal.is("rescue") && goal.reached + 1 == goal.needed; }

void sendRescueStatus(Role& role, EFubenResuceStatus status) {
  role.send(ServerSendRescueStatus{static_cast<std::uint8_t>(status)});
}

const QuestionRow& riddleOf(const Goal& goal) {
  return *goal.riddles[static_cast<std::size_t>(goal.reached) % goal.riddles.size()];
}

void ask(Role& role) {
  const Goal& goal = goalOf(role);
  bool& isInOrder = role.session<SharedGoal>().isInOrder;
  isInOrder = role.server().dice.percent(50);
  role.send(ServerSendQuestionInfo{static_cast<std::uint16_t>(goal.reached + 1),
                                   static_cast<std::uint32_t>(riddleOf(goal).id), isInOrder});
}

void showProgress(Role& role) {
  const Goal& goal = goalOf(role);
  const bool mayGo = role.session<Visit>().hasJustDoneErrand;
  showGoal(role, mayGo ? *fubensReader::findStage("errand") : *goal.stage, goal.needed, goal.reached);
  if (canRescue(goal)) sendRescueStatus(role, EFubenResuceStatus::fbCanResuce);
}

void report(Role& role) {
  Goal& goal = goalOf(role);
  for (Role* member : partyOf(role)) showProgress(*member);
  if (goal.isReached()) return std::exchange(goal, {}).onPassed(role);
  if (goal.is("question"))
    for (Role* member : partyOf(role)) ask(*member);
}

void advance(Role& role) {
  ++goalOf(role).reached;
  report(role);
}

void answer(Role& role, const ClientAnswerQuestion& reply) {
  const Goal& goal = goalOf(role);
  if (!goal.is("question") || reply.questionIdx != goal.reached + 1) return;  // a friend was faster
  const int right = riddleOf(goal).right;
  const bool isRight = reply.result == (role.session<SharedGoal>().isInOrder ? right : 3 - right);
  role.tip(isRight ? "答对了" : "不对，再想想");
  if (!isRight) return ask(role);  // any result of the last riddle would end the dialog
  for (Role* member : partyOf(role)) {
    member->send(ServerAnswerQuestionResult{reply.questionIdx, RIGHT});
    if (member != &role) member->tip(role.name() + "答对了");
  }
  advance(role);
}

void rescue(Role& role, const ClientRescuePeople& wish) {
  if (!goalOf(role).is("rescue")) return;  // a friend has been faster, and they may have gone on
  require(canRescue(goalOf(role)) && wish.npcId == HOSTAGE, "现在还救不了人");
  for (Role* member : partyOf(role)) sendRescueStatus(*member, EFubenResuceStatus::fbResuced);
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
  const auto shared = std::make_shared<Goal>(
      Goal{.stage = &stage, .needed = static_cast<int>(stage.foes.size()), .onPassed = std::move(onPassed)});
  if (shared->is("question")) {
    shared->needed = stage.questionNum;
    shared->riddles = fubensReader::getQuestions();
    const int first = role.server().dice.between(0, static_cast<int>(shared->riddles.size()) - 1);
    std::ranges::rotate(shared->riddles, shared->riddles.begin() + first);
  } else if (shared->is("rescue") || stage.foes.empty()) {
    ++shared->needed;  // the rescue or the talk
  }
  placeFoes(role, stage.foes, tile);
  for (Role* member : partyOf(role)) {
    member->session<SharedGoal>().goal = shared;
    sendRescueStatus(*member, EFubenResuceStatus::fbNotResuce);
  }
  report(role);
}

bool hasGoal(Role& role) { return goalOf(role).stage != nullptr; }

void shareGoal(Role& role, Role& host) {
  role.session<SharedGoal>() = host.session<SharedGoal>();
  if (!hasGoal(role)) return;
  sendRescueStatus(role, EFubenResuceStatus::fbNotResuce);
  showProgress(role);
  if (goalOf(role).is("question")) ask(role);
}

/// Two may have fought the same foe.
void countVictory(Role& role) {
  Goal& goal = goalOf(role);
  const int beaten = goal.stage ? static_cast<int>(goal.stage->foes.size()) - countFoes(role) : 0;
  if (beaten <= goal.reached) return;
  goal.reached = beaten;
  report(role);
}

void addStageRules(GameServer& server) {
  server.on(answer);
  server.on(rescue);
  server.on(passInDisguise);
  server.on(commit);
  server.listen(countTalk);
  server.listen([](Role& role, const Gathered&) { countVictory(role); });
  server.listen([](Role& role, const DungeonLeft&) { role.session<SharedGoal>() = {}; });
}

}  // namespace standin
