#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Names and founds a guild.
class CreateGuild : public Screen {
 public:
  CreateGuild();

  std::string getName() const { return ui.getText("TextField_1"); }
  /// Shows whether the name can be taken. A refusal stands until the name is edited.
  void updateAccord(bool accord);

 private:
  void setUp(const std::any&) override;
  void checkName();
  void create();

  bool isAccord_ = false;
  std::int64_t ingots_ = 0;
};
