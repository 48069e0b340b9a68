/*
 * Lays out a grid of keys and collects the typed digits as text. Each key's click goes to press,
 * which edits digits_ itself or through type, and then hands the resulting number to onClick.
 * Layout values that the caller leaves out come from the default parameters.
 */
#include "app/gamebase/pvui/extends/NumericKeypad.h"

#include "app/common/Debug.h"
#include "app/gamedefine/client/UIType.h"

using namespace pv;

namespace PVUI {

KeypadParams NUMERICKEYPAD_DEFAULT() {
  const Insets borders{10, 10, 10, 10};
  return {.map = {{{1, "1"}, {2, "2"}, {3, "3"}, {NUMERICKEY_BACK, "←"}},
                  {{4, "4"}, {5, "5"}, {6, "6"}, {0, "0"}},
                  {{7, "7"}, {8, "8"}, {9, "9"}, {NUMERICKEY_CLEAR, "C"}}},
          .style = {.normal = {.label = {.size = 35}, .skin = uiSkin(UIType::KEYPAD, "normal", borders)},
                    .selected = {.skin = uiSkin(UIType::KEYPAD, "press", borders)},
                    .disabled = {.skin = uiSkin(UIType::BUTTON, "normal", {5, 5, 5, 5})}},
          .gap = Size{18, 20},
          .keySize = Size{78, 78}};
}

void Keypad::build() {
  const KeypadParams usual = NUMERICKEYPAD_DEFAULT();
  const auto& rows = params_.map.empty() ? usual.map : params_.map;
  const Size gap = params_.gap.value_or(*usual.gap), key = params_.keySize.value_or(*usual.keySize);
  std::size_t columns = 0;
  for (const auto& row : rows) columns = std::max(columns, row.size());
  // Spans count keys with gaps only between them. With the defaults, four columns give 4 * (78 +
  // 18) - 18 = 366 and three rows give 3 * (78 + 20) - 20 = 274.
  const auto length = [](std::size_t count, double each, double between) {
    return static_cast<double>(count) * (each + between) - between;
  };
  const Size size{length(columns, key.width, gap.width), length(rows.size(), key.height, gap.height)};
  setContentSize(size);
  for (std::size_t row = 0; row < rows.size(); ++row)
    for (std::size_t column = 0; column < rows[row].size(); ++column) {
      const auto& [code, text] = rows[row][column];
      // The far edge of the key less half its size is its centre: 174 - 39 = 135 for the second
      // default column. Rows count down from the top, so the first has y = 274 - 78 + 39 = 235.
      addChild(newButton({.x = length(column + 1, key.width, gap.width) - key.width / 2,
                          .y = size.height - length(row + 1, key.height, gap.height) + key.height / 2,
                          .width = key.width,
                          .height = key.height,
                          .text = text,
                          .style = params_.style.over(usual.style),
                          .onClick = [this, code] { press(code); }}));
    }
}

void Keypad::press(int key) {
  if (!params_.enableInput) return;
  // The range test relies on the digit keys being consecutive from 0 in the enum, so that key is
  // also the digit's value.
  if (key >= NUMERICKEY_0 && key <= NUMERICKEY_9)
    type(key);
  else if (key == NUMERICKEY_CLEAR)
    digits_.clear();
  else if (key != NUMERICKEY_BACK)
    print("newKeypad: ", "invalid key: ", key);
  else if (!digits_.empty())
    digits_.pop_back();
  // Also reached when nothing changed, as after a backspace on an empty number or an unknown key.
  params_.onClick(*this, getString());
}

void Keypad::type(int digit) {
  digits_ += static_cast<char>('0' + digit);
  if (params_.maxValue) {
    const std::string most = std::to_string(*params_.maxValue);
    // Compares length first and then text, which orders numbers correctly only without leading
    // zeros, and needs no conversion that could overflow. With a maximum of 250, "99" stays
    // because it is shorter, while "257" becomes "250".
    if (std::pair(digits_.size(), digits_) > std::pair(most.size(), most)) digits_ = most;
  }
  // Zero is kept as empty text; otherwise a following 5 would give "05" and break the comparison
  // above.
  if (digits_ == "0") digits_.clear();
}

std::shared_ptr<Keypad> newKeypad(const KeypadParams& params) { return newControl<Keypad>(params); }

}  // namespace PVUI
