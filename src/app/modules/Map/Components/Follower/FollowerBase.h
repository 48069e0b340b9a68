#pragma once

#include "engine/scene/Node.h"

class EntityData;

namespace MapDefines {

/// A mark that belongs to an entity but lies outside of its node. It starts hidden.
class FollowerBase : public pv::Node {
 public:
  FollowerBase();

  /// Shows it beside the entity's head, or with `isMonster` at its feet. It does not follow later moves. Null
  /// hides it.
  virtual void setFollowEntity(const std::shared_ptr<EntityData>& entity, bool isMonster = false);

 protected:
  /// Replaces the node that is shown.
  void setView(const Ptr& view);
  const Ptr& getView() const { return view_; }

 private:
  Ptr view_;
};

}  // namespace MapDefines
