#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "app/modules/Player/Cache/PropertList.h"
#include "app/modules/Skill/SkillCache.h"
#include "config/Knights.h"
#include "schema/binary/comm.h"

/// A knight whom the player has met.
struct Knight {
  int id = 0;       // also its model
  int quality = 0;  // aptitude
  int level = 0;
  std::int64_t levelExp = 0;  // gathered within the level
  std::int64_t friendly = 0;
  std::int64_t friendId = 0;
  std::int64_t fightValue = 0;
  KnightStatus inTeam = KnightStatus::known;
  int xinfaSkillId = 0, xinfaLevel = 0, xinfaLayer = 0;  // the inner art
  std::vector<Protos::CommPropData> props = {};
  const KnightRow* row = nullptr;  // name, modelId, grade, conds and the rest; never null in the cache
};

/// The tabs of the training frame.
enum class TrainingPage { none, level, quality, martial, karma };

/// The player's knights as the server last reported them, the comments on one of them, and what the knight
/// screens share. Pointers and references to knights last until the next message; keep the id instead.
class HeroCache {
 public:
  /// Replaces all knights. Those without a row are skipped.
  void setKnightInfoData(const std::vector<Protos::CommKEData>& list);
  /// Updates or appends one knight.
  void knightInfoDataChange(const Protos::CommKEData& pushed);

  const std::vector<Knight>& getKnightInfoData() const { return knights_; }
  /// Null if the player has not met that knight.
  const Knight* getKnight(std::int64_t id) const;
  /// The knights of the team, by grade, then by falling level, then by id.
  std::vector<Knight> getTeamHeroData() const;
  std::vector<Knight> getKngihtByGrade(int grade) const;
  /// The fighting power of all knights, recruited or not.
  std::int64_t getKnightFightValue() const;
  /// The fighting power of the player and all knights.
  std::int64_t getTeamFightValue() const;
  /// Empty for an unknown knight.
  PropertList getKnightProperyList(std::int64_t id) const;
  std::optional<int> getAttackSpeed(std::int64_t id) const;
  std::optional<int> getKnightXinFaId(std::int64_t id) const;
  /// Empty for an unknown knight.
  LearnedSkill getKnightXinFaData(std::int64_t id) const;
  /// The points of friendliness that the player has earned; 0 for an unknown knight.
  std::int64_t getKnigheFriendlyByUis(std::int64_t id) const;

  /// The level that these points are working towards, from 1; 0 once they pay for all levels.
  static int getKnightFriendLevel(std::int64_t points);
  /// The last level that they pay for; null below the first.
  static const KnightConfig::FriendLevel* getKnightFriendLy(std::int64_t points);
  /// Nothing for an unknown kind of gift.
  static std::optional<std::string> getKnightLoveItemName(int giftType);
  /// Empty without a row.
  static std::string getKnightNameById(std::int64_t id);
  /// The names in their colours, as markup.
  static std::string gerKnightNameByIdList(const std::vector<int>& ids);

  struct Comments {
    int knightId = 0;
    std::vector<Protos::CommCommentData> list;
  };
  /// The comments that came last.
  const Comments& getCommentData() const { return comments_; }
  void setCommentData(Comments comments) { comments_ = std::move(comments); }

  // Kept for the screens

  /// The knight chosen in the selector; 0: the player.
  int getClickHeroId() const { return heroId_; }
  void setClickHeroId(int id) { heroId_ = id; }
  /// The grade whose tab was chosen last; 0: none yet.
  int getClickIndex() const { return clickIndex_; }
  void setClickIndex(int grade) { clickIndex_ = grade; }
  /// Whether the knight window shows its training frame.
  bool getHeroFrameLayerShow() const { return heroFrame_; }
  void setHeroFrameLayerShow(bool shown) { heroFrame_ = shown; }
  TrainingPage getOpenView() const { return openLayerIndex_; }
  void setOpenView(TrainingPage page) { openLayerIndex_ = page; }

 private:
  std::vector<Knight> knights_;
  Comments comments_;
  int heroId_ = 0;
  int clickIndex_ = 0;
  bool heroFrame_ = false;
  TrainingPage openLayerIndex_ = TrainingPage::none;
};

namespace Cache {
HeroCache& heroCache();
}
