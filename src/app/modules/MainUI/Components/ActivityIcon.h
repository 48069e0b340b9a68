#pragma once

#include <optional>
#include <string>

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/public/FunctionIcon.h"
#include "app/modules/MainUI/ActivityIconEvents.h"

/// The button of one activity, with a prompt while it is active, a count-down and a mark for double rewards.
class ActivityIcon : public Component {
 public:
  explicit ActivityIcon(std::string iconType, std::optional<ActivityIconData> data = {})
      : iconType_(std::move(iconType)), data_(std::move(data)) {}

  /// Whether the player's level still keeps that icon hidden.
  static bool isLevelLimit(const std::string& iconType);
  const std::string& getIconType() const { return iconType_; }
  /// The key by which icons are sorted.
  int _getActivityPriority() const;

  bool getIsActive() const { return isActive_; }
  void setIsActive(bool value);
  /// Takes the state from the data's `checkActive`, if it has one.
  void checkActive();

  bool getIsDouble() const { return doubleMark_ != nullptr; }
  void setIsDouble(bool value);
  void showWarning() { face_->showWarning(); }
  void hideWarning() { face_->hideWarning(); }

  /// `format` is one of `CountDownUtil::formatTime`. `ACTIVITY_ICON_COUNT_DOWN_FINISH` tells the end.
  void startClock(std::int64_t seconds, const std::string& format,
                  const std::optional<PVUI::TextStyle>& style = {});
  /// `text` gives the label from the milliseconds left.
  void startClock(std::int64_t seconds, std::function<std::string(std::int64_t)> text,
                  const std::optional<PVUI::TextStyle>& style = {});
  void stopClock();
  /// Milliseconds.
  std::int64_t getTimeRemain() const { return timeRemain_; }

 private:
  void setUp() override;
  void enterFinished() override;
  void exited() override;
  void cleanedUp() override;
  void onTap();

  std::string iconType_;
  std::optional<ActivityIconData> data_;
  std::shared_ptr<UIPublic::FunctionIcon> face_;
  Ptr button_, circle_, doubleMark_;
  bool isActive_ = false;

  std::shared_ptr<PVUI::Label> timeLabel_;
  pv::Timer clock_;
  std::int64_t timeRemain_ = 0;
};

/// Calls a function in each second of the server's clock, from `onEnter` to `onExit`.
class UpdateFun : public Listener {
 public:
  explicit UpdateFun(std::function<void()> updateFun) : updateFun_(std::move(updateFun)) {}
  void onEnter();
  void onExit() { unlistenAll(); }

 private:
  void tick() { updateFun_(); }

  std::function<void()> updateFun_;
};
