#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Offers three ways to revive after a lost fight, and the player's formations as a way to do better. The
/// server's answer closes it; left alone, it revives for free.
class CombatDefeate : public Screen {
 public:
  CombatDefeate();

 private:
  void setUp(const std::any&) override;
  void _onRealViewDestroy() override;
  void askForIngots();
  void payIngots();
  void showFormations();
};
