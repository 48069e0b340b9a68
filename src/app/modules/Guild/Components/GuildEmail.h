#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Writes a mail to the whole guild, once a day.
class GuildEmail : public Screen {
 public:
  GuildEmail();

  /// Somebody else may have written today's mail meanwhile.
  void updateView(const std::any&) override;

 private:
  void setUp(const std::any&) override;
};
