// The world around the player's character.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/gamedefine/client/EventType.h"
#include "schema/binary/default.h"

class MapModule;

class MapController : public Controller {
 protected:
  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override;
  void _onShow(const std::any& values) override;

 private:
  MapModule& view() const;
  /// Hands an event to the operation of the view that takes its payload.
  template <auto operation, class Payload>
  void forward(const Payload& event);
  void enterMapHandler(const EventType::MapEnterMap& event);
  void clearAllHandler();
  void updateCameraPositionHandler();
  void changeSelectedEntityHandler(const EventType::MapChangeSelectedEntity& change);

  void onCreateMainActor(const Protos::ServerCreateMainActor& actor);
  void onActorEnterScene(const Protos::ServerActorEnterScene& place);
  void onPlayerPropertyUpdate(const Protos::ServerActorPropertyChange& change);
};
