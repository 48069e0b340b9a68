#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"

/// The base of the panels that say what the character is doing on its own.
class StripPanel : public Component {
 protected:
  static constexpr pv::Size SIZE{376, 74};

  /// Sizes the panel, and adds its background.
  void addStrip();

  // Lines of size 16, anchored at the middle of their left edge.
  static std::shared_ptr<PVUI::Label> createLabel(pv::Point place, const PVUI::Text& text,
                                                  const PVUI::TextStyle& style = {});
  static std::shared_ptr<PVUI::RichText> createRichText(pv::Point place, const std::string& markup);
};
