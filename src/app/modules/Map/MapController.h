// The world around the player's character.
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "schema/binary/default.h"

class MapController : public Controller {
 protected:
  std::shared_ptr<View> _initViewClass() override;
  void _onInit() override;

 private:
  void onCreateMainActor(const Protos::ServerCreateMainActor& actor);
  void onActorEnterScene(const Protos::ServerActorEnterScene& place);
  void onPlayerPropertyUpdate(const Protos::ServerActorPropertyChange& change);
};
