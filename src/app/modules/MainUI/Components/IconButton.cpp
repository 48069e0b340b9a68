/*
 * Builds a picture button with a caption as its child, so that the two move and hide together.
 */
#include "app/modules/MainUI/Components/IconButton.h"

#include "app/gamebase/pvui/basic/Label.h"

using namespace pv;

std::shared_ptr<Button> newIconButton(const char* name, const std::string& picture,
                                      const std::string& caption) {
  const auto button = make<Button>(Skin(picture));
  button->setName(name);
  // Half the button's width keeps the caption in the middle whatever the size of the picture.
  button->addChild(PVUI::newLabel(
      {.x = button->getContentSize().width / 2,
       .y = 4,
       .anchorPoint = PVUI::POINT_CENTER,
       .text = caption,
       .style = {
           .size = 22, .color = Color{255, 240, 200}, .outline = 2, .outlineColor = Color{36, 24, 12}}}));
  return button;
}
