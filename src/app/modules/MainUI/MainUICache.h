#pragma once

#include <set>
#include <string>

#include "app/managers/Cache.h"
#include "app/modules/MainUI/MainUIModes.h"

/// The screen mode, and the flags that several components of the main interface share. It is cleared at every
/// entry into the game.
class MainUICache {
 public:
  MainUIModes getCurMode() const { return curMode_; }
  MainUIModes getPrevMode() const { return prevMode_; }
  /// Whether a fight or a talk covers the map. What opens or begins by itself waits for its end.
  bool isMapCovered() const {
    return curMode_ == MainUIModes::TRUN_COMBAT || curMode_ == MainUIModes::TASK_DIALOG;
  }
  /// Raises `MAIN_SCREEN_SWITCH_MODE`. Does nothing while the guide has locked the mode, for the current
  /// mode, and from `QUESTION` to `FUNCTION`.
  void setCurMode(MainUIModes value);
  void gotoPrevMode() { setCurMode(prevMode_); }
  /// Goes back to the previous mode if the current one is `FUNCTION`.
  void exitFuncMode();
  /// The guide's lock: false refuses every change of mode.
  void setModeModifyEnabled(bool change) { modeEnabled_ = change; }
  bool getModeEnabled() const { return modeEnabled_; }

  /// Whether the activity panel is open.
  void setActivityViewIsShow(bool value) { activityViewIsShow_ = value; }
  bool getActivityViewIsShow() const { return activityViewIsShow_; }
  /// Whether the button that leaves a dungeon is wanted. It gives way to the activity panel.
  void setCopyBtnShow(bool value) { copyBtnShow_ = value; }
  bool getCopyBtnShow() const { return copyBtnShow_; }
  void setPetVisible(bool value) { data_.isPetVisible = value; }
  bool isPetVisible() const { return data_.isPetVisible; }
  void setNavbarWarning(bool isWarning) { data_.isNavbarWarning = isWarning; }
  bool isNavbarWarning() const { return data_.isNavbarWarning; }
  /// The icon types whose one-time effect has played since the login.
  std::set<std::string>& getActivityOnceEffectList() { return data_.activityOnceEffectList; }

  /// The type under which the prompts of an activity's icon are registered.
  static std::string getActivityPromptType(const std::string& iconType);

 private:
  struct CacheData {
    bool isPetVisible = false;
    std::set<std::string> activityOnceEffectList;
    bool isNavbarWarning = false;
  };

  MainUIModes curMode_ = MainUIModes::NORMAL;
  MainUIModes prevMode_ = MainUIModes::NORMAL;
  bool modeEnabled_ = true;
  bool activityViewIsShow_ = false;
  bool copyBtnShow_ = false;
  CacheData data_;
};

namespace Cache {
inline MainUICache& mainUICache() { return ofRole<MainUICache>(); }
}  // namespace Cache
