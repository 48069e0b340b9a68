#pragma once

#include "app/gamebase/mvc/Layout.h"

namespace pv {
class ScrollView;
}

/// The list of the role equipment panel: the player, then knights. Rows beyond the tenth are created when the
/// list is pulled past its end.
class CharacterSelector {
 public:
  struct Entry {
    int id = 0;  // a knight, or 0 for the player
    std::string name, head;
    int level = 0;
  };
  using OnChoice = std::function<void(int row /*from 1*/, int id)>;

  /// Fills this scroll view from now on. The selector must live as long as the view can be touched.
  void attach(std::shared_ptr<pv::ScrollView> list, OnChoice onChoice);
  void setEntries(std::vector<Entry> entries, int selectedId);

 private:
  void addRows(std::size_t most);
  Layout newRow(std::size_t index);
  void select(int id);

  std::shared_ptr<pv::ScrollView> list_;
  OnChoice onChoice_;
  std::vector<Entry> entries_;
  std::vector<Layout> rows_;
  int selectedId_ = 0;
};
