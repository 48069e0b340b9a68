#pragma once

#include "app/gamebase/mvc/Listener.h"
#include "app/gamedefine/client/EventType.h"
#include "engine/scene/Node.h"

class EntityData;

namespace MapDefines {

class HeadwearBase;

/// The node that shows one entity: a body with a headwear above it. The origin is at the feet. It mirrors the
/// data that it is bound to, and destroys that data when it is cleaned up, unless it is the player's own.
/// Outside the screen it is not drawn.
class BaseEntity : public pv::Node, public Listener {
 public:
  static constexpr int BODY_Z = 5, HEADWEAR_Z = 10;

  explicit BaseEntity(std::int64_t modelId = 0) : modelId_(modelId) {}
  void build() override;

  /// Binds the data and shows its state. Other data that was bound is released; the same is shown again.
  virtual void setEntityData(const std::shared_ptr<EntityData>& data);
  /// Null before binding and after the clean-up.
  const std::shared_ptr<EntityData>& getEntityData() const { return entityData_; }

  const Ptr& getViewPlayer() const { return viewPlayer_; }
  const std::shared_ptr<HeadwearBase>& getHeadwear() const { return headwear_; }
  /// The headwear that shows the name.
  virtual HeadwearBase& nameHeadwear() const { return *headwear_; }
  pv::Point getHeadwearPos() const;
  pv::Size getContentSize() const override { return viewPlayer_->getContentSize(); }
  virtual void setEntityOptity(double opacity) { setOpacity(opacity); }

  void drawBranch(pv::Canvas& canvas, const pv::DrawState& own) override;

 protected:
  virtual Ptr _initViewPlayer(std::int64_t modelId) = 0;
  virtual std::shared_ptr<HeadwearBase> _initHeadwear() = 0;
  /// Called when the node tree is complete.
  virtual void _onInit() {}
  virtual void _onEnterScene();
  virtual void _onExitScene();
  virtual void _onDestroy();
  /// Called at binding and on returning to the stage. All listeners end on leaving it.
  virtual void _addListeners();
  /// Copies the data's state, at the same moments: events are missed while the view is off stage.
  virtual void _showData();
  virtual void _setBodyPartsTouchable(bool touchable);
  virtual void _onBodyContainerVisibleChanged(bool /*visible*/) {}
  /// A box around all that the view can draw, to decide whether it is on the screen.
  virtual pv::Rect getDrawBounds() const { return {-400, -400, 800, 800}; }

  virtual void setEntityVisibleHandler(const EventType::MapSetEntityVisible& event);
  virtual void setBodyShieldedHandler();
  virtual void setEntityBodyScaleHandle() {}
  virtual void updateNameHandler();
  virtual void updateTitleHandler();

  /// The dispatcher of the bound data.
  Dispatcher& dataBus() const;

  std::int64_t modelId_;
  std::shared_ptr<EntityData> entityData_;
  Ptr viewPlayer_, bodyContainer_;
  std::shared_ptr<HeadwearBase> headwear_;

 private:
  void entered() final { _onEnterScene(); }
  void exited() final { _onExitScene(); }
  void cleanedUp() final { _onDestroy(); }

  void startListening();
  void stopListening();
  void setBodyVisibleHandler();
  void setHeadwearVisibleHandler();
  void setTouchableHandler(const EventType::MapSetEntityTouchable& event);
  void showBody(bool visible);

  bool isListening_ = false;
};

}  // namespace MapDefines
