#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Gives the guild another name, for the price of founding one.
class GuildChangeName : public Screen {
 public:
  GuildChangeName();

 private:
  void setUp(const std::any&) override;
};
