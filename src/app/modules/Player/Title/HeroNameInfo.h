#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/Player/Cache/TitleCache.h"

/// Lists the titles that the player owns. A tap expands one, to activate or display it.
class HeroNameInfo : public Screen {
 public:
  HeroNameInfo();

  /// Takes a `TitleViewUpdate`.
  void updateView(const std::any& values) override;

 private:
  struct Entry {
    TitleCache::OwnedTitle title;
    Layout compact;
  };

  void setUp(const std::any&) override;
  void createList();
  Layout createSmallItem(std::size_t position, int titleId);
  void createBigItem();
  void updateHeroInfo();

  /// Expands an entry of the list. Without a position it collapses the open one.
  void expand(std::optional<std::size_t> position);
  void updataBigItemInfo();
  void updataTitleTime();
  void showActive(bool isActive);
  void showDisplayed(bool isDisplayed);
  void requestActive(bool isActive);
  void requestDisplayed(bool isDisplayed);

  std::vector<Entry> entries_;
  Layout bigItem_;  // shared by all entries
  std::optional<std::size_t> expanded_;
};
