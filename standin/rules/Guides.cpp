#include "rules/Guides.h"

#include "Rules.h"
#include "config/Guides.h"
#include "schema/binary/common.h"

namespace standin {
namespace {

constexpr int QUEST_ACCEPTED = 3;  // what starts a guide, as the client numbers it

struct Guides {
  std::vector<std::uint32_t> seen;
  SAVED(Guides, seen);
};

void markSeen(Role& role, const GuideRow& guide) {
  if (!hasSeenGuide(role, guide.id))
    role.state<Guides>().seen.push_back(static_cast<std::uint32_t>(guide.id));
}

/// An id without a row is ignored, so the list stays short.
void addGuide(Role& role, const ClientReqAddGuide& ask) {
  for (const GuideRow* guide : guideConfig::getGuides())
    if (std::cmp_equal(guide->id, ask.guideId)) markSeen(role, *guide);
}

void pushGuides(Role& role) { role.send(ServerRepGuideInfo{.guideList = role.state<Guides>().seen}); }

}  // namespace

bool hasSeenGuide(Role& role, int guideId) {
  return std::ranges::count(role.state<Guides>().seen, static_cast<std::uint32_t>(guideId)) > 0;
}

void spareGuideOf(Role& role, int questId) {
  for (const GuideRow* guide : guideConfig::getGuides())
    for (const GuideRow::Condition& cond : guide->cond)
      if (cond.type == QUEST_ACCEPTED && cond.id == questId) markSeen(role, *guide);
  pushGuides(role);
}

void finishGuides(Role& role) {
  for (const GuideRow* guide : guideConfig::getGuides()) markSeen(role, *guide);
}

void forgetGuides(Role& role) { role.state<Guides>() = {}; }

void addGuideRules(GameServer& server) {
  server.on(addGuide);
  server.onEntry(Entry::scene, pushGuides);  // before the bag and the quests, which trigger guides
  server.listen([](Role& role, const DemoRoleCreated&) { finishGuides(role); });
}

}  // namespace standin
