/*
 * Drives the career form from one table, in which each row ties a career to its button, its
 * description and the offset of its picture. A tap reports the career through the owner's callback
 * and changes nothing on the panel itself; the owner calls show() to mark the choice.
 */
#include "app/modules/Login/Components/CareerPanel.h"

#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/widgets/Button.h"

using Define::EJobType;

namespace {

struct Choice {
  EJobType career;
  const char* button;
  const char* description;
  pv::Point pictureOffset;
};
constexpr Choice choices[] = {
    {EJobType::enVocTL, "kzsBtn", "kzsInfo", {35, -51}},
    {EJobType::enVocYH, "yxkBtn", "yxkInfo", {0, -23}},
    {EJobType::enVocYY, "mdsBtn", "mdsInfo", {-12, -73}},
};

}  // namespace

CareerPanel::CareerPanel(std::function<void(EJobType)> onChosen)
    : Component("0_UIEdit/createrole_career.layout"), onChosen_(std::move(onChosen)) {}

void CareerPanel::setUp() {
  for (const Choice& choice : choices) ui.onTap(choice.button, [this, &choice] { onChosen_(choice.career); });
}

void CareerPanel::show(EJobType career) {
  const std::string picture = "player_e_" + std::to_string(static_cast<int>(career));
  ui.setPicture("player", ResManager::getRes(ResType::LOGIN, picture));
  // The reset comes first so that a career outside the table does not keep the offset of the
  // picture before it. For enVocYH the loop then moves the picture to (0, -23).
  ui.get("player")->setPosition(0, 0);
  for (const Choice& choice : choices) {
    const bool chosen = choice.career == career;
    ui.get<pv::Button>(choice.button)->setBrightStyle(chosen);
    ui.setVisible(choice.description, chosen);
    if (chosen) ui.get("player")->setPosition(choice.pictureOffset);
  }
}
