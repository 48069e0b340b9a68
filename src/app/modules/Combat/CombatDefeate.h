#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/gamedefine/server/RuleDef.h"

/// Offers three ways to revive after a lost fight, and the player's formations as a way to do better. The
/// server's answer closes it. Closed in any other way, it revives for free.
class CombatDefeate : public Screen {
 public:
  CombatDefeate();

 private:
  void setUp(const std::any&) override;
  void _onRealViewDestroy() override;
  void revive(Define::ReviveKind kind);
  void reviveFree();
  void reviveForCoins();
  void askForIngots();
  void payIngots();
  void showFormations();

  bool hasAsked_ = false;
};
