#pragma once

#include <any>

#include "app/gamebase/mvc/Component.h"

struct ItemRow;
enum class UIMap;

/// The base of the two panels of ItemDetails.h: a backdrop that closes at a tap, and a card on it whose
/// sections hang one below the other.
class DetailPanel : public Component {
 protected:
  explicit DetailPanel(const ItemRow& item);

  struct Section {
    const char* name;
    double height;  // 0 hides it
  };

  /// Adds the card, with the item's name as its title.
  void loadCard(const char* layoutPath, pv::Point position);
  /// Hides both nodes for an item of no particular school.
  void showSchool(const char* caption, const char* value);
  /// Shows the item's description and returns the height of its section.
  double showDescription(const char* label);
  /// Places the sections from the top down, and gives the background their height.
  void stack(const char* background, std::initializer_list<Section> sections);

  /// Closes the panel and opens a window in its place.
  void openWindow(UIMap viewPath, std::any values);

  const ItemRow& item_;
  Layout card_;
};
