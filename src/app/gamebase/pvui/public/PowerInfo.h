// Displays of fighting power: a title and a number.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

/// The base of the power displays: a number that can count up.
class PowerNumber {
 public:
  /// With `action` it counts up to the value in half a second, and ignores a value that is not higher.
  void setString(const PVUI::Text& str, bool action = false);
  void setText(const PVUI::Text& str) { setString(str); }
  const std::shared_ptr<PVUI::Label>& number() const { return number_; }

 protected:
  explicit PowerNumber(std::shared_ptr<PVUI::Label> number) : number_(std::move(number)) {}
  ~PowerNumber() = default;
  virtual void numberChanged() = 0;

 private:
  std::shared_ptr<PVUI::Label> number_;
};

/// Title, sign and number in a row. Its size is fixed at construction.
class PowerInfo : public PVUI::Box, public PowerNumber {
 public:
  explicit PowerInfo(std::shared_ptr<PVUI::Label> number)
      : Box(Row, PVUI::centeredRow(8)), PowerNumber(std::move(number)) {}

 private:
  void numberChanged() override { forceDoLayout(); }
};

struct PowerInfoParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  PVUI::Text text = "0";
  bool colon = true;  // chooses between the two title pictures
  bool isPlus = false;
  bool ignoreAutoUpdate = false;  // false: follows the player's power while on stage
};
std::shared_ptr<PowerInfo> newPowerInfo(const PowerInfoParams& params = {});
std::shared_ptr<PowerInfo> newGodShipPowerInfo(const PowerInfoParams& params = {});

struct LostPowerInfoParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  PVUI::Text text = "0";
  bool isAdd = false;
};
/// The power that a change would lose or gain.
std::shared_ptr<PowerInfo> newLostPowerInfo(const LostPowerInfoParams& params = {});

struct FlyPowerInfoParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  PVUI::Text text = "0";
  bool isPetPower = false;
  bool ignoreAutoUpdate = false;
};
/// Floats over the screen when the power changes; its two parts may be moved one by one.
class FlyPowerInfo : public PVUI::Widget, public PowerNumber {
 public:
  explicit FlyPowerInfo(const FlyPowerInfoParams& params);
  void build() override;
  const std::shared_ptr<PVUI::Sprite>& title() const { return title_; }

 private:
  void numberChanged() override;

  std::shared_ptr<PVUI::Sprite> title_;
};
std::shared_ptr<FlyPowerInfo> newFlyPowerInfo(const FlyPowerInfoParams& params = {});

/// A small power display for the tooltips of equipment.
std::shared_ptr<PVUI::Widget> newPowerInfoMini(const PVUI::WidgetParams& params = {},
                                               const PVUI::Text& text = "");

}  // namespace UIPublic
