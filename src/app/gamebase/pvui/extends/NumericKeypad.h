// An on-screen numeric keypad, for devices whose own keyboard would cover the screen.
#pragma once

#include "app/gamebase/pvui/basic/Button.h"

namespace PVUI {

enum NumericKey {
  NUMERICKEY_0,
  NUMERICKEY_1,
  NUMERICKEY_2,
  NUMERICKEY_3,
  NUMERICKEY_4,
  NUMERICKEY_5,
  NUMERICKEY_6,
  NUMERICKEY_7,
  NUMERICKEY_8,
  NUMERICKEY_9,
  NUMERICKEY_BACK,  // backspace
  NUMERICKEY_CLEAR
};

class Keypad;

struct KeypadParams {
  struct Entry {
    int key;
    std::string text;
  };
  double x = 0, y = 0;
  pv::Point anchorPoint = POINT_CENTER;
  std::vector<std::vector<Entry>> map = {};  // rows from the top; default: telephone layout
  ButtonStyle style = {};
  std::optional<pv::Size> gap = {}, keySize = {};
  bool enableInput = false;  // false: the keys do nothing
  std::optional<std::int64_t> maxValue = {};
  Callback<Keypad&, const std::string&> onClick = {};  // after each key, with the number
};
/// The default parameters.
KeypadParams NUMERICKEYPAD_DEFAULT();

class Keypad : public pv::Widget {
 public:
  explicit Keypad(const KeypadParams& params) : params_(params) {}
  void build() override;

  /// "0" when nothing is typed.
  std::string getString() const { return digits_.empty() ? "0" : digits_; }
  void clearValue() { digits_.clear(); }
  /// Applies from the next digit on.
  void setMaxValue(std::optional<std::int64_t> value) { params_.maxValue = value; }

 private:
  void press(int key);
  void type(int digit);

  KeypadParams params_;
  std::string digits_;  // never begins with 0
};
std::shared_ptr<Keypad> newKeypad(const KeypadParams& params = {});

}  // namespace PVUI
