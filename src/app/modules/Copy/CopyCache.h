#pragma once

#include <initializer_list>
#include <map>
#include <optional>

#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/Cache.h"
#include "app/modules/Copy/GoldCopyCache.h"
#include "schema/binary/fuben.h"

/// The opening values of the dungeon module.
struct CopyInfo {
  Define::ECopyType copyType = {};
};

/// What the server has told about dungeons: the visit that is under way, and the player's records.
class CopyCache {
 public:
  struct Question {
    int questionIdx = 0;
    int flag = 0;                  // 1: the answers stand in their order; else they are swapped
    std::string questionDes = {};  // markup
    std::vector<std::string> answers = {};

    bool operator==(const Question&) const = default;
  };

  // Dungeon and floor

  /// Set while the dungeon module is shown, which is in the gold and VIP dungeons.
  void setCurrentCopyInfo(std::optional<CopyInfo> info) { visit_.copyInfo = info; }
  const std::optional<CopyInfo>& getCurrentCopyInfo() const { return visit_.copyInfo; }
  /// Kinds that the game does not have are left out. Without a kind, any dungeon counts.
  bool isInCopy(std::initializer_list<Define::ECopyType> kinds = {}) const;
  bool isInSpecifiedCopy(Define::ECopyType kind) const;
  /// Ignored in a turn-based fight, which keeps the floor on which it began.
  void setFloor(int floor);
  int getFloor() const { return visit_.floor; }
  void setIsInFightFuben(bool value) { visit_.isInFight = value; }

  // The adventure

  void setIsInQiYuFuBen(bool isIn);
  bool getIsInQiYuFuBen() const { return visit_.isInAdventure; }
  void setQiYuFuBenInfo(const Protos::ServerSendAdventureInfo& info) { maxPassFloor_ = info.maxPassFloor; }
  int getQiYuMaxPassFloor() const { return maxPassFloor_; }
  /// The first report of a visit switches the main interface to the adventure's mode.
  void setQiYuFuBenCustomsInfo(const Protos::ServerSendAdventurePassInfo& info);
  /// Raises `MAIN_UPATE_FUBEN_PROGRESS` for the last report, if there is one.
  void postProgress() const;

  // Rescue and questions

  void setFubenResuceState(Define::EFubenResuceStatus state) { visit_.rescueState = state; }
  Define::EFubenResuceStatus getFubenResuceState() const { return visit_.rescueState; }
  /// Refreshes the NPC dialog.
  void setQuestionInfo(const Protos::ServerSendQuestionInfo& info);
  /// Closes the NPC dialog after the last question.
  void setQuestionResult(const Protos::ServerAnswerQuestionResult& info);
  /// The question that is asked now; nothing once it has been answered, or if it has no row.
  std::optional<Question> getCurQuestionConfig() const;

  // First clears. The server tells each only once, so those that wait outlast a lost connection.

  std::vector<Protos::ServerSendFubenResult> untoldFirstClears;
  /// The one that is being shown.
  void setFirstOpenFubenAward(const Protos::ServerSendFubenResult& result) { firstClear_ = result; }
  const std::vector<Protos::CommAwardData>& getFirstOpenFubenAward() const { return firstClear_.item_list; }
  int getOpenFubenId() const { return static_cast<int>(firstClear_.fbid); }

  // The records by dungeon. The look-ups give null without one.

  /// Records beyond the end of the message stay.
  void setCopyInfo(const Protos::ServerGetFubenInfo& info);
  const Protos::CommFubenDayEnterData* getPlayerCopyByCode(int copyCode) const;
  /// The record of the first dungeon of that kind.
  const Protos::CommFubenDayEnterData* getPlayerCopyByType(Define::ECopyType kind) const;

  /// Called at every entry into the game: the visit has ended with the connection.
  void clearVisit() { visit_ = {}; }

  GoldCopyCache goldCopyCache;

 private:
  struct Visit {
    std::optional<CopyInfo> copyInfo;
    int floor = 0;
    bool isInFight = false, isInAdventure = false;
    std::optional<Protos::ServerSendAdventurePassInfo> progress;
    Define::EFubenResuceStatus rescueState = Define::EFubenResuceStatus::fbNotResuce;
    std::optional<Protos::ServerSendQuestionInfo> question;
    std::map<int, int> resultByQuestion;
  };

  Visit visit_;
  int maxPassFloor_ = 0;
  Protos::ServerSendFubenResult firstClear_;
  std::vector<Protos::CommFubenDayEnterData> playerCopys_;
};

namespace Cache {
inline CopyCache& copyCache() { return ofRole<CopyCache>(); }
}  // namespace Cache
