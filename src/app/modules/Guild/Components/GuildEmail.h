#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Writes a mail to the whole guild, once a day.
class GuildEmail : public Screen {
 public:
  GuildEmail();

  /// Shows again how many mails are left today, since somebody else may have written one.
  void updateView(const std::any&) override;

 private:
  void setUp(const std::any&) override;
};
