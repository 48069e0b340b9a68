/*
 * Looks up a head picture by sex and icon and writes it, with name and level, into a layout.
 */
#include "app/modules/FirendSystem/Components/FirendWidgets.h"

#include "app/gamedefine/client/ResDefine.h"

void FirendWidgets::showPerson(const Layout& card, const Person& person) {
  card.setPicture("Image_8", ResDefine::getPlayerHead(person.sex, person.icon));
  card.setText("nameText", person.name);
  card.setText("lvText", "LV：" + std::to_string(person.level));
}
