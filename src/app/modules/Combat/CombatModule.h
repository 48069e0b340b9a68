#pragma once

#include <array>
#include <deque>
#include <list>
#include <map>
#include <random>
#include <set>
#include <vector>

#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/mvc/View.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "app/modules/Combat/CombatDef.h"
#include "schema/binary/skill.h"

namespace MapDefines {
class TrunMonsterEntity;
}
namespace pv {
class Label;
class ProgressTimer;
}  // namespace pv
namespace UIPublic {
enum class SkillStage;
}

/// The screen of a turn-based fight. It decides nothing: `CombatCache` tells it what to draw and is called
/// back when a stage of an attack has ended. Call it only while it is shown. What names a fighter who is not
/// there does nothing.
class CombatModule : public View {
 public:
  using Handle = std::int64_t;
  using Stand = Define::CombatStand;

  CombatModule();

  /// Moves the battlefield and the skill panel out of the chat's way, or back. The fewer stand on the field,
  /// the nearer it is shown.
  void openChatPanel();
  /// Shows buttons that play attacks in place of the panels.
  void setTest(bool test);

  // Fighters

  /// False for one without a valid slot. Its figure joins in one of the next frames, or when it is addressed.
  bool createOnceEntity(const CombatDef::Fighter& fighter, bool fadeIn);
  void newEntity(const std::vector<CombatDef::Fighter>& list, bool fadeIn);
  void removeOnceEntity(Handle handle);
  void removeEntity(const std::vector<Handle>& handles);
  /// Whether it is the fighter that this side and slot find.
  bool standsAt(Handle handle, Stand stand, int indexPos);
  void updateText(Handle handle, int level);
  void changeEntityAttr(Handle handle, Define::PropertyIndex attrKey, std::int64_t attrValue);
  void setModelStatus(Handle handle, MapDefines::ModelStatus status);
  void addEntityBuff(Handle handle, std::int64_t buffsHandle, std::int64_t round, int buffsId);
  void removeEntityBuff(Handle handle, std::int64_t buffsHandle);
  void removeEntityBuffByType(Handle handle, int bType);
  void removeAllBuffs(Handle handle);

  // CombatPanels.cpp

  /// Shows a head on its side's gauge bar; `percent` goes from 0 to 1.
  void updateHeadSequecene(const std::string& path, bool isFoe, int standIndex, double percent);
  void dieHead(bool isFoe, int standPos);
  /// Shades that much of a skill button, from 0 to 100. A shaded button can't be chosen.
  void setSkillTimeCD(double percent, int slotID);
  void setUseSkillState(CombatDef::SkillChoice state, std::int64_t curSkillId);
  void setCurMultipe(int mult);
  void setTurnTime(std::int64_t seconds);
  /// Sends a comment across the screen after a delay, and reports its `key` to the model when it has left.
  /// False if too many are under way.
  bool showDanMuText(int key, const std::string& text, double dTime);

  // CombatPlayback.cpp

  static constexpr int IN_PLACE = -1, CENTRE = 0;
  static constexpr double HP_NUMBER_SECONDS = 0.6;
  struct Strike {
    Stand stand = Define::COMBAT_STAND_ME;
    int slot = 0;
    int target = IN_PLACE;  // a slot of the other side, `CENTRE` or `IN_PLACE`
    bool isLong = false;    // it stops two steps before the target instead of one
    bool isSkill = false;   // else the common attack
  };
  /// Moves the attacker to its striking point and starts its action. False if it is not there, or while
  /// another attack plays.
  bool attackTarget(const Strike& strike);
  /// Plays cast, flight and hits. `onHit` is called for each who is hit, `onCastEnd` when the flight begins.
  void playEffect(const Protos::ServerOtherUseSkillResult& blow, pv::OwnedCallback<Handle> onHit,
                  pv::OwnedCallback<> onCastEnd);
  void showSkillName(std::int64_t skillId, Handle handle);
  void backToQuondamPos(Handle handle);
  void showEntityHurt(Stand stand, int indexPos);
  /// The number floats for `HP_NUMBER_SECONDS`.
  void changeEntityHP(Stand stand, int indexPos, int hp);
  void showEntityFont(Stand stand, int indexPos, MapDefines::FightMark type, int num);
  /// Shows a fighter's death. It counts as gone at once, while its node blinks and fades out.
  void showEntityDie(Handle handle, bool isNotShow = false);

 private:
  static constexpr int SKILL_BUTTONS = 5;  // the common attack, then the four active slots

  struct Entity {
    Handle handle = 0;
    Stand stand = Define::COMBAT_STAND_ME;
    int pos = 0;
    std::string name;
    int weaponKind = 0;  // of a cloned player, 1 to 5
    std::shared_ptr<MapDefines::TrunMonsterEntity> model;
    std::shared_ptr<pv::Label> countText;
    bool isAttacking = false;
  };
  struct Newcomer {
    CombatDef::Fighter fighter;
    bool fadeIn = false;
  };
  struct Place {
    pv::Point point;
    int zorder = 0;
  };
  struct Head {
    Layout icon;
    std::string path = {};
    double percent = 1;
  };
  struct CommentSlot {
    std::shared_ptr<pv::Label> text;
    bool isBusy = false;
  };
  /// All that belongs to one fight.
  struct State {
    pv::Node::Ptr background, fighterLayer, effectLayer, groupHitLayer, testLayer, panelLayer;
    Layout topPanel, leftBar, rightBar, chatPanel, skillPanel;
    std::list<Entity> entities;  // looking one up may add others, which must move none
    std::deque<Newcomer> newcomers;
    std::map<std::pair<bool, int>, Head> heads;  // by whether it is a foe, and slot
    int fullGauges = 0;                          // the last head to reach the middle lies on top
    std::array<std::shared_ptr<pv::ProgressTimer>, SKILL_BUTTONS> coolDowns;
    std::vector<CommentSlot> comments;
    pv::Timer countdown, actionTimeout, joining;
    int multiple = 1;
    bool isAuto = true;
    bool canChangeMode = true;  // false until the server has answered a change
    bool isTest = false;
    std::set<Stand> crowded;  // the sides where somebody stands behind the front row
  };

  pv::Node::Ptr _initRealView(const std::any& values) override;
  void _onRealViewDestroy() override;
  void addTestButtons();
  static Place placeOf(Stand stand, int indexPos);
  void joinNext();
  /// Lets waiting fighters join the field, up to the one that is meant.
  void joinUpTo(const std::function<bool(const CombatDef::Fighter&)>& isMeant);
  void addFigure(const Newcomer& newcomer);
  void levelHeadwears(Stand stand, int row);
  static void hideNameLater(const Entity& entity);
  Entity* getEntityByHandeler(Handle handle);
  Entity* getEntityByIndexPos(Stand stand, int indexPos);
  /// Forgets the fighter and returns its node.
  std::shared_ptr<MapDefines::TrunMonsterEntity> takeEntity(Handle handle);
  int randomBetween(int least, int most);

  void addPanels();
  void setUpSkillPanel();
  void setUpChatPanel();
  void toggleAuto();
  /// Returns the skill of that button if it may be chosen, else 0.
  int selectSkillButton(int index);
  void SkillbtnClick(int index);
  void changeSkillSelect(std::int64_t skillId);
  void textMoveEnd(int key, std::size_t slot);
  static void freeComment(CommentSlot& slot);
  void clearAllDanMu();

  void moveEndCallBack(Handle handle);
  void attackEndCallBack(Handle handle, const std::string& actionName);
  void reportActionEnd(Handle handle);
  void breakOffAttack(Handle handle);
  bool playStage(UIPublic::SkillStage stage, const Protos::ServerOtherUseSkillResult& blow, const Entity& at,
                 bool isFoe, pv::Point target = {}, const pv::OwnedCallback<>& onEnd = {});

  State state_;
  std::minstd_rand random_;
};
