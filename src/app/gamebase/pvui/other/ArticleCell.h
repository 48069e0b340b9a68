// The square in which a shop shows an item. It takes an icon and a quality, not item data.
#pragma once

#include "app/gamebase/pvui/basic/Widget.h"

namespace UIPublic {

struct ArticleCellData {
  std::string icon = {};  // a path; empty: the cell shows nothing
  int quality = 1;        // 1 white to 7 gold
};

class ArticleCell : public PVUI::Widget {
 public:
  void build() override;

  void setData(const ArticleCellData& data);
  /// Adds a node above icon and frame.
  void addChildToBgNode(const Ptr& mark) { addChild(mark, 1); }

 private:
  Ptr icon_, frame_;
};

}  // namespace UIPublic
