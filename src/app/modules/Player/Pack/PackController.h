#pragma once

#include "app/gamebase/mvc/Controller.h"

/// The half of `PlayerController` that handles the bag and the equipment.
class PackController : public Controller {
 protected:
  void _onInit() override {}
};
