// A character outside the map, as screens show it.
#pragma once

#include "app/gamedefine/client/ModelSkeleton.h"
#include "engine/scene/Node.h"

namespace pv {
class SkeletonAnimation;
}

namespace UIPublic {

/// Stands with its feet on its own place.
class ShowEntity : public pv::Node {
 public:
  /// Dresses a body part in one of the model's looks, counted from 1; others change nothing.
  void changeSkin(const ModelSkeleton::Attachment& part, int index);

 private:
  friend std::shared_ptr<ShowEntity> newShowEntity(const struct ShowEntityParams& params);

  std::int64_t modelId_ = 0;
  int face_ = 0;
  std::shared_ptr<pv::SkeletonAnimation> skeleton_;  // null for a model that does not exist
};

struct ShowEntityParams {
  double x = 0, y = 0;
  std::int64_t modelId = 0;
  ModelSkeleton::Face face = ModelSkeleton::SKL_FACE_TO_FRONT;
  double scale = 0.5;
  bool isNotTouch = false;  // lets touches through to what lies beneath
};
std::shared_ptr<ShowEntity> newShowEntity(const ShowEntityParams& params);

}  // namespace UIPublic
