// What the friends' windows share.
#pragma once

#include "app/gamebase/mvc/Layout.h"

namespace FirendWidgets {

struct Person {
  std::int64_t icon = 0;
  int sex = 0;
  const std::string& name;
  int level = 0;
};
/// Fills the head, the name and the level of a row or a card.
void showPerson(const Layout& card, const Person& person);

}  // namespace FirendWidgets
