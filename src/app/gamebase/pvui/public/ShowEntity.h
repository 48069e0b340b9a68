// A character preview, for screens outside the map.
#pragma once

#include <map>

#include "app/common/ModelUtil.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "engine/nodes/SkeletonAnimation.h"

namespace UIPublic {

struct ShowEntityParams {
  double x = 0, y = 0;
  std::int64_t modelId = 0;
  ModelSkeleton::Face face = ModelSkeleton::SKL_FACE_TO_FRONT;
  MapDefines::ModelStatus status = MapDefines::ModelStatus::STAY;
  double scale = 0.5;
  bool isnotLoop = false;
  bool isNotTouch = false;  // lets touches through to what lies beneath
};

/// The origin is at the feet. Each facing direction has its own skeleton, built on first use; actions and
/// skins apply to the visible one. Setting the current value again does nothing.
class ShowEntity : public pv::Node {
 public:
  /// A body part and the index of its look in the model, from 1. An invalid index is ignored.
  struct Skin {
    ModelSkeleton::Attachment key;
    std::int64_t index = 0;
  };

  explicit ShowEntity(const ShowEntityParams& params) : params_(params) {}
  void build() override;

  /// Keeps the current face if the model lacks the new one.
  void changeFace(ModelSkeleton::Face face);
  void changeModel(std::int64_t modelId, std::optional<ModelSkeleton::Face> face = {});
  void changeStatusAction(MapDefines::ModelStatus status, bool isnotLoop = false);
  void changeSkin(const std::vector<Skin>& list);
  void setModelScale(double scale);
  /// Applies a player's clothes, eyes, mouth and hair.
  void updataModule(const std::map<Define::PropActor, int>& playerList);
  /// The same, and the weapon.
  void dress(const std::map<Define::PropActor, int>& looks);

  /// The faces built so far, for screens that tint them.
  std::map<ModelSkeleton::Face, std::shared_ptr<pv::SkeletonAnimation>> skeletonNode;

 private:
  pv::SkeletonAnimation* current() const;
  void showFace();
  void play();

  ShowEntityParams params_;
};
std::shared_ptr<ShowEntity> newShowEntity(const ShowEntityParams& params);

}  // namespace UIPublic
