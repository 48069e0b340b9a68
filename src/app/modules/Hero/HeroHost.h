#pragma once

/// What the role equipment panel asks of the knight window around it:
/// `if (auto* host = HeroHost::shown()) host->showKnightView(row);`
class HeroHost {
 public:
  /// Null while the window is closed.
  static HeroHost* shown();

  /// Shows a row of the selector in the training frame: 1 is the player, then the team follows.
  virtual void showKnightView(int index) = 0;
  /// Hides the list of the aptitude's steps.
  virtual void showHeroTip() = 0;

 protected:
  ~HeroHost() = default;
};
