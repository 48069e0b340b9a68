#include "app/modules/FirendSystem/Components/FirendWidgets.h"

#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"

std::string FirendWidgets::headPath(std::int64_t icon, int sex) {
  constexpr int BOY_HEAD = 1001, GIRL_HEAD = 1004;
  const int byDefault = sex == Define::number(Define::ESexType::enSexGirl) ? GIRL_HEAD : BOY_HEAD;
  return ResDefine::getHeadPath(icon == 0 ? byDefault : icon);
}

void FirendWidgets::showPerson(const Layout& card, const Person& person) {
  card.setPicture("Image_8", headPath(person.icon, person.sex));
  card.setText("nameText", person.name);
  card.setText("lvText", "LV：" + std::to_string(person.level));
}
