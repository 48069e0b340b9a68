// A text from top to bottom on a narrow plate, for names on the map.
#pragma once

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"

namespace PVUI {

/// Both are centred on the same point; the image belongs below the label.
struct ColumnPlate {
  std::shared_ptr<Label> label;
  std::shared_ptr<Image> image;
};
/// `style` overrides the usual brown lettering.
ColumnPlate newColumnPlate(const std::string& text, const TextStyle& style = {});

}  // namespace PVUI
