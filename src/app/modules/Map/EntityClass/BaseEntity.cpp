/*
 * Ties an entity's data to the nodes that show it, the body and the headwear. build must come
 * before setEntityData, because showing the data touches those nodes. While the figure listens,
 * events from the data's own dispatcher reach the handlers, most of which read the current state
 * from the data instead of the event. Listening ends when the figure leaves the scene; on return
 * the whole state is shown anew, so changes missed in between are caught up.
 */
#include "app/modules/Map/EntityClass/BaseEntity.h"

#include "app/modules/Map/Components/Headwear/HeadwearBase.h"
#include "app/modules/Map/EntityData/EntityData.h"
#include "app/modules/Map/EntityData/EntityWorld.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Widget.h"

using namespace pv;

namespace MapDefines {

void BaseEntity::build() {
  viewPlayer_ = _initViewPlayer(modelId_);
  headwear_ = _initHeadwear();
  bodyContainer_ = make<Node>();
  // Opacity and colour pass down one level at a time, so both nodes need the flags. Without them
  // on the container, a fade of the figure would not reach the model.
  for (Node* node : {static_cast<Node*>(this), bodyContainer_.get()}) {
    node->setCascadeOpacityEnabled(true);
    node->setCascadeColorEnabled(true);
  }
  bodyContainer_->addChild(viewPlayer_);
  addChild(bodyContainer_, BODY_Z);
  // The headwear is a sibling of the body container, not its child, so the name can stay while the
  // body is hidden.
  addChild(headwear_, HEADWEAR_Z);
  _onInit();
}

void BaseEntity::setEntityData(const std::shared_ptr<EntityData>& data) {
  if (!data) throw Error("BaseEntity:setEntityData param 'value' must be a EntityData!");
  // Must happen before the data is exchanged, while the listeners still belong to the old
  // dispatcher. Setting the same data again skips the exchange and just refreshes the view.
  stopListening();
  if (entityData_ != data) {
    _onDestroy();
    entityData_ = data;
  }
  startListening();
}

Point BaseEntity::getHeadwearPos() const { return headwear_->getPosition(); }

Dispatcher& BaseEntity::dataBus() const { return entityData_->events(); }

// Skips the figure with all its children when its box lies wholly off the screen. On a screen 1280
// wide, a box that starts at 1281 is skipped and one at 1280 is drawn.
void BaseEntity::drawBranch(Canvas& canvas, const DrawState& own) {
  const Rect box = own.transform.apply(getDrawBounds());
  const Size screen = winSize();
  if (box.right() < 0 || box.top() < 0 || box.x > screen.width || box.y > screen.height) return;
  Node::drawBranch(canvas, own);
}

void BaseEntity::_onEnterScene() {
  if (entityData_) startListening();
}

void BaseEntity::_onExitScene() { stopListening(); }

void BaseEntity::_onDestroy() {
  stopListening();
  // The field is emptied before destroy is called, so a call that comes back here finds no data
  // and destroys nothing twice. The data is destroyed only if its life is bound to the view.
  const auto data = std::exchange(entityData_, nullptr);
  if (data && data->getBindLife2View()) data->destroy();
}

void BaseEntity::startListening() {
  // The flag makes a second call harmless: entering the scene after setEntityData neither
  // registers the handlers twice nor shows the data again.
  if (std::exchange(isListening_, true)) return;
  _addListeners();
  _showData();
}

void BaseEntity::stopListening() {
  if (std::exchange(isListening_, false)) unlistenAll();
}

void BaseEntity::_addListeners() {
  using namespace EventType;
  auto& bus = dataBus();
  listen(bus, MAP_SET_ENTITY_VISIBLE, &BaseEntity::setEntityVisibleHandler);
  listen(bus, MAP_SET_ENTITY_BODY_VISIBLE, &BaseEntity::setBodyVisibleHandler);
  listen(bus, MAP_SET_ENTITY_BODY_SCALE, &BaseEntity::setEntityBodyScaleHandle);
  listen(bus, MAP_SET_ENTITY_BODY_SHIELDED, &BaseEntity::setBodyShieldedHandler);
  listen(bus, MAP_SET_ENTITY_HEADWEAR_VISIBLE, &BaseEntity::setHeadwearVisibleHandler);
  listen(bus, MAP_SET_ENTITY_HEADWEAR_SHIELDED, &BaseEntity::setHeadwearVisibleHandler);
  listen(bus, MAP_SET_ENTITY_TOUCHABLE, &BaseEntity::setTouchableHandler);
  listen(bus, MAP_UPDATE_ENTITY_NAME, &BaseEntity::updateNameHandler);
  listen(bus, MAP_UPDATE_ENTITY_TITLE, &BaseEntity::updateTitleHandler);
}

void BaseEntity::_showData() {
  // Data that doesn't sync its position leaves the node where it is.
  if (entityData_->getSyncPos2View()) setPosition(entityData_->getPixelPos().point());
  setEntityVisibleHandler({.visible = entityData_->getVisible()});
  _setBodyPartsTouchable(entityData_->getTouchable());
  setBodyVisibleHandler();
  setHeadwearVisibleHandler();
  updateNameHandler();
  updateTitleHandler();
}

void BaseEntity::_setBodyPartsTouchable(bool touchable) {
  // Only a Widget can be switched; for other models the call has no effect.
  if (auto* widget = dynamic_cast<Widget*>(viewPlayer_.get())) widget->setTouchEnabled(touchable);
}

void BaseEntity::setEntityVisibleHandler(const EventType::MapSetEntityVisible& event) {
  setVisible(event.visible);
}

void BaseEntity::setBodyVisibleHandler() {
  showBody(entityData_->getBodyVisible() && !entityData_->getBodyShielded());
}

void BaseEntity::setBodyShieldedHandler() {
  if (entityData_->getShieldable())
    setBodyVisibleHandler();
  else
    showBody(true);
}

void BaseEntity::showBody(bool visible) {
  // Without this test _onBodyContainerVisibleChanged would also be called when nothing has
  // changed.
  if (bodyContainer_->isVisible() == visible) return;
  bodyContainer_->setVisible(visible);
  _onBodyContainerVisibleChanged(visible);
}

// Selection outweighs both flags: a name that is hidden or shielded still shows while its entity
// is selected.
void BaseEntity::setHeadwearVisibleHandler() {
  const bool wanted = entityData_->getHeadwearVisible() && !entityData_->getHeadwearShielded();
  headwear_->setVisible(wanted || EntityWorld::get().isSelected(*entityData_));
}

void BaseEntity::setTouchableHandler(const EventType::MapSetEntityTouchable& event) {
  _setBodyPartsTouchable(event.touchable);
}

void BaseEntity::updateNameHandler() { headwear_->setName(entityData_->getName()); }

void BaseEntity::updateTitleHandler() { headwear_->setTitle(entityData_->getTitle()); }

}  // namespace MapDefines
