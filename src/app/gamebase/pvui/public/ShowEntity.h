// A character outside the map, as screens show it.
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

/// Stands with its feet on its own place. Each face has a skeleton of its own, built when it is first shown;
/// actions and looks reach the one that shows. Asking for what holds already changes nothing.
class ShowEntity : public pv::Node {
 public:
  /// A body part in one of the model's looks, counted from 1; others change nothing.
  struct Skin {
    ModelSkeleton::Attachment key;
    std::int64_t index = 0;
  };

  explicit ShowEntity(const ShowEntityParams& params) : params_(params) {}
  void build() override;

  /// For a face that the model lacks, the last one stays.
  void changeFace(ModelSkeleton::Face face);
  void changeModel(std::int64_t modelId, std::optional<ModelSkeleton::Face> face = {});
  void changeStatusAction(MapDefines::ModelStatus status, bool isnotLoop = false);
  void changeSkin(const std::vector<Skin>& list);
  void setModelScale(double scale);
  /// Clothes, eyes, mouth and hair of a player.
  void updataModule(const std::map<Define::PropActor, int>& playerList);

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
