// The square in which a shop shows an item. It knows looks only, no items.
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
  /// A mark above icon and frame.
  void addChildToBgNode(const Ptr& mark) { addChild(mark, 1); }

 private:
  Ptr icon_, frame_;
};

}  // namespace UIPublic
