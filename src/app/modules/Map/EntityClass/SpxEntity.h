#pragma once

#include <array>
#include <map>
#include <optional>

#include "app/common/ModelUtil.h"
#include "app/modules/Map/EntityClass/BaseEntity.h"

struct Model;
namespace pv {
class Label;
class SkeletonAnimation;
class Sprite;
}  // namespace pv
namespace PVUI {
class TouchLayer;
}

namespace MapDefines {

enum class FightMark { CRITICAL = 1, DODGE, PARRY };

/// An entity view whose body is a model, standing on a shadow. The model is a skeleton for each facing, a
/// frame animation or a picture.
class SpxEntity : public BaseEntity {
 public:
  using BaseEntity::BaseEntity;
  void build() override;

  /// 0 returns to the data's own model. Skins go with the old model.
  virtual void changeModel(std::int64_t modelId);
  /// Shows the skeleton for a facing. A model without a rear skeleton never turns.
  virtual void changeFaceModel(ModelFaces face);
  void changeModelScale(double scale);
  /// Index 0 takes the skin off; one that the model lacks changes nothing.
  void changeSkin(ModelSkeleton::Attachment part, int index);
  /// Replaces the file of a model that is no skeleton.
  void setSource(const std::string& file);
  pv::Size getModelSize() const { return modelSize_; }
  /// The skeleton that is shown, or null.
  pv::SkeletonAnimation* getCurrentModel() const { return models_[currentFaceTo_].get(); }

  /// Sets the action. Only skeletons play it.
  virtual void setActionName(const std::string& name, bool playOnce = false);
  const std::string& getActionName() const { return actionName_; }
  /// Called when a single play ends, and in the fight stances after every cycle.
  using ActionEnd = std::function<void(SpxEntity&, pv::SkeletonAnimation&, const std::string& action)>;
  void setActionEndCallBack(ActionEnd callback) { actionEndCallBack_ = std::move(callback); }
  /// Holds the pose, also after turning, until it is switched off.
  void setModelPaused(bool paused);
  void clearAllModelTracks();
  /// Models have no named points: all lie at the model's origin.
  pv::Point getCustomPointByKey(std::string_view key) const;

  void showShadow();
  void setShadow(bool on);
  void setShadowScale(double scale);
  /// Fades the model, but neither shadow nor headwear.
  void updateOpacity(double opacity);
  void setEntityOptity(double opacity) override;
  /// Puts the headwear on top of the model.
  virtual void resetHeadwearPos();

  // Buffs: a row of icons above the head, and an effect for each. `handle` names one use of a buff.

  /// Adds the icon or changes its count, and restarts the buff's effect.
  void addBuffs(std::int64_t handle, std::int64_t count, int buffId);
  void addBuffEffect(std::int64_t handle, int effectId);
  void removeOneBuff(std::int64_t handle);
  void removeBuffByType(int type);
  void removeAllBuffs();
  void refreshBuffIconPos();

  // Fights. The callbacks are not called once the view is removed.

  /// A number that rises and drifts away: white for a loss, green for a gain.
  void setShowHP(std::int64_t change, std::function<void()> onEnd = {});
  /// The same for a word. Only a critical hit shows its number.
  void setShowFightFont(FightMark mark, std::optional<std::int64_t> number = {});
  /// Dashes to `target`, unless that equals `start`, then plays the action once and calls back.
  using AttackStart = std::function<void(SpxEntity&, bool hasDashed)>;
  void moveAttack(pv::Point start, pv::Point target, const std::string& action, AttackStart onAttack = {});
  bool isMoveAttacking() const { return dashes_ > 0; }
  virtual void showHurtRetreat(pv::Point /*offset*/) {}
  virtual void showDieFadeOut(std::function<void()> /*onEnd*/) {}

 protected:
  void _onBodyContainerVisibleChanged(bool visible) override;
  Ptr _initViewPlayer(std::int64_t modelId) override;
  std::shared_ptr<HeadwearBase> _initHeadwear() override;
  void _onEnterScene() override;
  void _onExitScene() override;
  void _addListeners() override;
  pv::Rect getDrawBounds() const override;
  virtual void _updateProperty(const EventType::MapUpdateEntityProperty& change);

  /// The node to which floating numbers and marks are added.
  virtual pv::Node& textHolder() { return *this; }
  /// Views that answer true get a touch area. On the others a tap reaches the ground.
  virtual bool takesTaps() const { return false; }
  virtual void _onTapHandler() {}
  /// Sends `MAP_TAP_ENTITY` if data is bound.
  void reportTap();

  Ptr createViewPlayer(std::int64_t modelId);
  /// Stores the model's size and moves the headwear to its height.
  void updateSize(pv::Size size);
  /// The row of the model that is shown: the default NPC for an unknown id.
  const Model& getModel() const;
  bool hasSkeleton(ModelSkeleton::Face slot) const;
  /// Makes that slot the current one. An empty slot shows no body.
  void setSkeletonModelVisible(ModelSkeleton::Face slot, bool mirrored);
  /// Builds the next of the walking facings and has its pictures painted, so that it is ready for a turn.
  void prefetchNextFacing();

  ModelSkeleton::ModelRes modelType_ = ModelSkeleton::MODEL_RES_SKELETON;
  ModelSkeleton::Face currentFaceTo_ = ModelSkeleton::SKL_FACE_TO_FRONT;
  ModelStatus modelStatus_ = ModelStatus::STAY;
  pv::Size modelSize_;
  double modelScale_ = 1, modelOpacity_ = 255;
  bool hasShadow_ = true;  // a subclass may turn it off in its constructor
  bool isAfloat_ = false;  // a raft lies in the shadow's place
  std::shared_ptr<pv::Sprite> shadowView_;
  std::shared_ptr<pv::Sprite> mainView_;              // of a frame model
  std::shared_ptr<pv::Sprite> imageView_;             // of a picture model
  std::shared_ptr<PVUI::TouchLayer> imageTouchNode_;  // of a picture model
  std::shared_ptr<PVUI::TouchLayer> touchNode_;       // while on stage, if `takesTaps`

 private:
  void createFrameModel(pv::Node& container);
  void createImageModel(pv::Node& container);
  void createSkeletonModels(pv::Node& container);
  void createSkeleton(ModelSkeleton::Face slot);
  std::string skinFile(int slot, ModelSkeleton::Attachment part, int index) const;
  void fitTouchAreas();
  void removeBuffEffect(std::int64_t handle);
  double offsetOntoScreen(double width) const;
  void floatAway(const Ptr& text, double holdTime, std::function<void()> onEnd = {});

  struct Skin {
    ModelSkeleton::Attachment part;
    int index;
  };
  std::array<std::shared_ptr<pv::SkeletonAnimation>, 5> models_;  // by slot; on stage once they were shown
  int prefetchedFacings_ = 0;
  std::vector<Skin> skins_;
  bool modelPaused_ = false;
  std::string actionName_;
  ActionEnd actionEndCallBack_;

  struct BuffIcon {
    std::int64_t handle;
    int buffId;
    Ptr node;
    std::shared_ptr<pv::Label> count;
  };
  std::vector<BuffIcon> buffIcons_;
  std::map<std::int64_t, std::weak_ptr<pv::Node>> buffEffects_;  // by handle
  int dashes_ = 0;                                               // under way
};

}  // namespace MapDefines
