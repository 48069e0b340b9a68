#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/gamedefine/server/PropertyIdDef.h"
#include "app/gamedefine/server/RoleDef.h"
#include "app/modules/Player/Cache/AchieveCache.h"
#include "app/modules/Player/Cache/PropertList.h"
#include "app/modules/Player/Cache/TitleCache.h"
#include "schema/remote/broadcast.h"

class KingEntity;
namespace Proto::Public {
enum class EPriceUnit : std::int8_t;
}
namespace Protos {
inline namespace DefaultSystem {
struct ServerCreateMainActor;
}
}  // namespace Protos

/// The player's own character, with its balances, titles and achievements. It stores what the server reports
/// and sends no requests.
class PlayerCache : public TitleCache, public AchieveCache {
 public:
  using SEntityInfo = Proto::BroadCast::SEntityInfo;
  using SEntityId = Proto::Public::SEntityId;
  using SFightAttribute = Proto::Public::SFightAttribute;
  using EPriceUnit = Proto::Public::EPriceUnit;

  struct Money {
    std::int64_t diamond = 0;      // ingots
    std::int64_t diamondBind = 0;  // bound ingots
    std::int64_t goldBind = 0;     // coins
  };
  struct OtherInfo {
    int world_level = 0;
    int exp_addition = 0;      // experience bonus in percent
    int situRevivalTimes = 0;  // revivals on the spot, in a row
    bool isFindTreasure = false;
    bool isFollow = false;  // following another player
    int charm = 0;
  };

  /// Starts empty; with `IGONRE_LOGIN`, with a fixed offline character.
  PlayerCache();
  /// Prepares for another role. The attribute list, the titles, the login flags, the chat channel and the
  /// server's opening time stay.
  void clear();

  // The entity record. The map shares it and recognises the player by its address, so don't copy it. Only
  // `clear` and `setEntityInfo` replace it.

  SEntityInfo& getEntityInfo() { return *entityInfo_; }
  const std::shared_ptr<SEntityInfo>& shareEntityInfo() const { return entityInfo_; }
  /// Throws `Error` for null.
  void setEntityInfo(std::shared_ptr<SEntityInfo> value);
  /// Fills the record and the attribute list at the entry into the game.
  void setLoginGameReturn(const Protos::ServerCreateMainActor& actorInfo);
  /// Applies one entry of `ServerActorPropertyChange` to the record and the attribute list. Balances, looks,
  /// level and fight value also raise their events. Other properties are ignored.
  void setProperty(Define::PropertyIndex property, std::int64_t value);

  /// The player's entity on the map; null while there is none.
  std::shared_ptr<KingEntity> getKingEntity() const { return kingEntity_.lock(); }
  void setKingEntity(std::weak_ptr<KingEntity> entity) { kingEntity_ = std::move(entity); }

  // Identity
  std::int64_t getActorId() const { return entityInfo_->actorId; }
  int getServerId() const { return entityInfo_->serverId; }
  SEntityId getEntityId() const;
  int getPlayerId() const { return getEntityId().id; }  // half of `getActorId`, as remote calls know it
  const std::string& getRoleName() const { return entityInfo_->entityName; }
  void setRoleName(std::string name) { entityInfo_->entityName = std::move(name); }
  /// The school whose rewards and items suit the player. `getHeroJob` is 0 for who has joined no school.
  int getCareer() const { return Define::careerOf(getHeroJob()); }
  int getHeroJob() const { return entityInfo_->job; }  // `EJobType`
  int getSex() const { return entityInfo_->sex; }      // `ESexType`
  int getPlayerVip() const { return entityInfo_->vipLevel; }
  void setPlayerVip(int vipType) { entityInfo_->VIP = vipType; }  // `EVIPType`, not the level
  std::int64_t getGuildId() const { return entityInfo_->guildId; }
  void setGuildId(std::int64_t id) { entityInfo_->guildId = id; }

  // Appearance
  int getModelId() const { return entityInfo_->modelId; }
  int getPlayerHear() const { return entityInfo_->hair; }
  /// The player's face, which stands for a photo where there is none.
  std::string getHeadPath() const;
  /// The look of each part of the model.
  std::map<Define::PropActor, int> getPlayerModuleList() const;
  int getPhoto() const { return entityInfo_->photo; }  // 0: the default head
  void setPhoto(int photo) { entityInfo_->photo = photo; }
  /// The code of the displayed title; empty without one.
  std::string getTitleCode() const;
  /// Sets the position in map pixels.
  void setEntityPosition(int x, int y);

  // Level and experience
  int getLevel() const { return entityInfo_->level; }
  void setLevel(int level);
  /// The experience within the current level, and what that level needs. The record holds each in two halves.
  std::int64_t getPlayerExp() const;
  std::int64_t getPlayerMaxExp() const;
  /// The total experience that attribute updates report.
  std::int64_t getExp() const { return role_.experience; }
  void setExp(std::int64_t total) { role_.experience = total; }
  void setWorldLevel(int level);
  int getWorldLevelExpAddition() const { return role_.otherInfo.exp_addition; }

  // Fighting
  int getHp() const { return entityInfo_->hp; }
  int getMaxHp() const { return entityInfo_->maxHp; }
  int getPlayerInAttack() const { return entityInfo_->inAttack; }
  int getPlayerInDefence() const { return entityInfo_->inDefence; }
  int getPlayerOutDefence() const { return entityInfo_->outDefence; }
  int getHeroSpeed() const { return entityInfo_->attackSpeed; }
  int getCombatStand() const { return entityInfo_->standPoint; }
  int getFightMode() const { return entityInfo_->fightMode; }
  std::int64_t getFightValue() const { return entityInfo_->fightValue; }
  /// The combat power. It follows the fight value, unless an attribute update sets it.
  std::int64_t getCombat() const { return entityInfo_->power; }
  /// Empty until the first entry into the game.
  const PropertList& getPropertList() const { return propertList_; }
  const SFightAttribute& getFightAttribute() const { return role_.fightAttribute; }
  /// Takes over the attributes that the client tracks. With `needFlyText` each change floats over the player.
  void setFightAttribute(const SFightAttribute& value, bool needFlyText);
  /// The players who attacked first and may be fought back. The server decides for how long.
  void updateCanFightBackDict(std::vector<SEntityId> entitys) { role_.canFightBack = std::move(entitys); }
  bool isEntityInCanFightBackDict(const SEntityId& entityId) const;

  // Balances
  Money getMoney() const { return {entityInfo_->YB, entityInfo_->bindYB, entityInfo_->coin}; }
  /// 0 for a unit that the server has not reported.
  std::int64_t getMoneyByUnit(EPriceUnit unit) const;
  /// Stores a balance, raises the events of its unit, and returns the change.
  std::int64_t setMoney(EPriceUnit unit, std::int64_t balance, const std::string& codeName = {});
  std::int64_t getPlayerCoin() const { return entityInfo_->coin; }
  std::int64_t getPlayerYB() const { return entityInfo_->YB; }
  std::int64_t getPlayerBindYB() const { return entityInfo_->bindYB; }
  std::int64_t getPlayerHonor() const { return entityInfo_->honor; }
  std::int64_t getLilian() const { return entityInfo_->lilian; }
  std::int64_t getRenown() const { return entityInfo_->renown; }
  std::int64_t getRootExp() const { return entityInfo_->rootExp; }

  // Further state of the role
  Define::EPlayerStateType getPlayerStatus() const { return role_.status; }
  void setPlayerStatus(Define::EPlayerStateType status) { role_.status = status; }
  OtherInfo& getOtherInfo() { return role_.otherInfo; }
  bool getIsFollow() const { return role_.otherInfo.isFollow; }
  int getFreeGiftTimes() const { return role_.freeGiftTimes; }
  void setFreeGiftTimes(int times) { role_.freeGiftTimes = times; }
  int getSweetDegree() const { return role_.sweetDegree; }
  void setSweetDegree(int degree) { role_.sweetDegree = degree; }

  // State of this run of the client
  bool getCreateRole() const { return isCreateRole_; }  // the role was created in this login
  void setCreateRole(bool created) { isCreateRole_ = created; }
  bool getIsFirstLogin() const { return isFirstLogin_; }
  /// Ignored after `setIsSetFirst`, so the prologue plays once in a run.
  void setIsFirstLogin(bool first);
  void setIsSetFirst() { isSetFirst_ = true; }
  Define::EChannelId getCurChannel() const { return curChannel_; }
  void setCurChannel(Define::EChannelId channel) { curChannel_ = channel; }
  int getOpenDay() const { return openDay_; }  // days since the server opened, from 1
  std::int64_t getOpenTime() const { return openTime_; }
  void setOpenTime(int day, std::int64_t time);

  /// The prompt type of a tab of the player window.
  static std::string getTarbarRedDotKeyByKey(const std::string& key);

 private:
  /// What `clear` resets besides the record.
  struct RoleState {
    std::int64_t experience = 0;
    std::map<EPriceUnit, std::int64_t> balances;  // of the units that the record has no field for
    SFightAttribute fightAttribute;
    std::vector<SEntityId> canFightBack;
    Define::EPlayerStateType status = Define::EPlayerStateType::tpStateNormal;
    OtherInfo otherInfo;
    int freeGiftTimes = 0;
    int sweetDegree = 0;
  };

  void setFightValue(std::int64_t value);
  void setLook(Define::PropActor part, int look);
  void updateExpAddition();

  std::shared_ptr<SEntityInfo> entityInfo_ = std::make_shared<SEntityInfo>();
  std::weak_ptr<KingEntity> kingEntity_;
  RoleState role_;
  PropertList propertList_;
  bool isCreateRole_ = false;
  bool isFirstLogin_ = false;
  bool isSetFirst_ = false;
  Define::EChannelId curChannel_ = Define::EChannelId::ciChannelAll;
  int openDay_ = 1;
  std::int64_t openTime_ = 0;
};

namespace Cache {
PlayerCache& playerCache();
}
