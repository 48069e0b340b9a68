#include "app/gamebase/pvui/custom/HintedField.h"

void PVUI::fadeWhileEmpty(pv::TextField& field) {
  constexpr pv::Color HINT{162, 71, 7}, WRITTEN{92, 39, 1};
  const bool isEmpty = field.getString().empty();
  field.updatePlaceHolderStyle({.color = HINT});  // its own colour is a faded one
  field.setColor(isEmpty ? HINT : WRITTEN);
  field.setOpacity(isEmpty ? 102 : 255);
}
