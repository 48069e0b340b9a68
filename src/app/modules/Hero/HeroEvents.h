// What screens and other features ask of the companions. `id` is always the knight.
#pragma once

#include <string>
#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "schema/binary/comm.h"

/// The opening values of `ModuleType::HERO`.
struct HeroOpening {
  static constexpr int LIST = 1, TRAINING = 2;

  int index = LIST;  // the page
};

struct EventType::HeroRecruitHero {
  int id = 0;
};
/// Takes a recruited knight into the team.
struct EventType::HeroRecruitKnight {
  int id = 0;
};
struct EventType::HeroGiveGift {
  int id = 0;
  std::vector<Protos::CommConsumeData> guidList = {};
};
struct EventType::HeroUpLevel {
  int id = 0;
  std::vector<Protos::CommConsumeData> guidList = {};
};
/// Raises the aptitude.
struct EventType::HeroBreakThrough {
  int id = 0;
};
/// Raises the level of the inner art, or replaces it by another.
struct EventType::HeroKeupLevel {
  int id = 0;
  int skillId = 0;
  int nLevel = 1;
};
/// Breaks through with the inner art.
struct EventType::HeroExercises {
  int id = 0;
  int skillId = 0;
};

/// Asks for the comments on a knight.
struct EventType::HeroCommentData {
  int id = 0;
};
struct EventType::HeroCommentErrant {
  int id = 0;
  std::string name = {};  // of the writer
  std::string content = {};
};
struct EventType::HeroLikeComment {
  int id = 0;
  std::uint32_t commentId = 0;
};

/// The gift view has closed after a rise of the friendliness level.
struct EventType::HeroShoweffec {};
/// The selector of the training page is out of date.
struct EventType::UpdataHeroList {};
