#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Writes a mail to the whole guild, once a day.
class GuildEmail : public Screen {
 public:
  GuildEmail();

 private:
  void setUp(const std::any&) override;
};
