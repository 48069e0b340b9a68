#pragma once

#include "app/gamebase/mvc/Proxy.h"

class BigMealProxy : public Proxy {
 public:
  /// Claims the meal. The server then sends the new progress.
  void getBigMeal();
};
