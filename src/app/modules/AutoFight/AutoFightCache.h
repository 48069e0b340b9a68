#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/gamebase/item/StackList.h"
#include "app/gamedefine/client/HangupType.h"
#include "config/Cost.h"
#include "schema/binary/hangup.h"

class EntityData;
struct Skill;

/// The state of the hang-up: its rates, the reward of the time offline, the temporary bag, and what the map
/// remembers of its last attack.
class AutoFightCache {
 public:
  using HangUpInfo = Protos::ServerSendHungUpInfo;
  using Stack = StackList::Stack;

  // The attack on the map

  std::weak_ptr<EntityData> attackingEntity;
  const Skill* nextCustomAttackSkillInfo = nullptr;  // tapped for the next attack
  int prevUseSkillId = 0;

  /// Forgets the two skills at a change of scene.
  void clearTestOrder();
  HangupType getHangupType() const { return hangupType_; }
  /// A change raises `AUTO_FIGHT_HANGUP_TYPE_CHANGED`.
  void setHangupType(HangupType type);
  /// Whether the main interface shows its panel of gains.
  bool getIsHangupGain() const { return isHangupGain_; }
  void setIsHangupGain(bool shown) { isHangupGain_ = shown; }

  // What the server has told

  /// Nothing before the first push.
  const std::optional<HangUpInfo>& getHangUpInfo() const { return hangUpInfo_; }
  void setHangUpInfo(const HangUpInfo& info) { hangUpInfo_ = info; }
  const std::optional<HangUpInfo>& getFirstUpInfo() const { return firstUpInfo_; }
  void setFirstUpInfo(const HangUpInfo& reply) { firstUpInfo_ = reply; }
  const std::optional<HangUpInfo>& getUpSpeedInfo() const { return upSpeedInfo_; }
  void setUpSpeedInfo(const HangUpInfo& reply) { upSpeedInfo_ = reply; }
  int getWorldLevel() const { return worldLevel_; }
  void setWorldLevel(int level) { worldLevel_ = level; }

  struct HangAward {
    std::vector<Protos::CommAwardData> awards = {};
    std::int64_t offlineTime = 0;  // when the player left, in the server's short time
    std::int64_t secondsAway = 0;  // by the time of the push
  };
  const HangAward& getHangAward() const { return hangAward_; }
  void setHangAward(HangAward award) { hangAward_ = std::move(award); }

  // The tables, as the windows show them

  /// The awards of a drop table, with one piece of equipment at most.
  static std::vector<Cost> getHangMapInfoByUid(int dropId);

  struct SpeedUpCost {
    std::int64_t amount = 0;
    std::optional<std::string> itemIcon = {};  // nothing: the amount is in ingots
  };
  /// The price of a speed-up: in items if one stack of the main bag alone holds enough, else in ingots.
  /// Options count from 1.
  static SpeedUpCost getItemIconAndCout(int option);

  struct TierRow {
    int scriptdropId = 0;
    std::string text = {};
    int floorIdx = 0;  // from 1
  };
  static std::vector<TierRow> getTierByMaxLayer(int fubenId);

  // The temporary bag. Its window and its button are told of each change.

  /// The stacks of the temporary bag, in the order of arrival.
  const std::vector<Stack>& getAllTimeItems() const { return timeItems_.all(); }
  /// The page that starts at 0 replaces the bag. Later pages are appended.
  void initTimeBag(const std::vector<Stack>& page, int startIdx);
  /// A stack that comes again keeps its place.
  void addTimeBagItem(const Stack& stack);
  /// Guid 0 with result 1 and move type 1 empties the bag.
  void deleteTimeBag(std::int64_t guid, int result = 0, int moveType = 0);
  void setTimeBagItemNumChange(std::int64_t guid, std::uint16_t count);

 private:
  HangupType hangupType_ = HangupType::NO_HANGUP;
  bool isHangupGain_ = false;
  std::optional<HangUpInfo> hangUpInfo_, firstUpInfo_, upSpeedInfo_;
  int worldLevel_ = 0;
  HangAward hangAward_;
  StackList timeItems_;
};

namespace Cache {
AutoFightCache& autoFightCache();
}
