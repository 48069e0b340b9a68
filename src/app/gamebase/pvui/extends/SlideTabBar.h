// A framed strip of pictures at the side of the screen, one of which is selected.
#pragma once

#include "app/gamebase/pvui/basic/TabBar.h"

namespace pv {
class Sprite;
}

namespace PVUI {

inline constexpr double SLIDE_TABBAR_X = 67, SLIDE_TABBAR_Y_OFFSET = 3;

struct SlideTabBarParams {
  double x = SLIDE_TABBAR_X, y = 559 + SLIDE_TABBAR_Y_OFFSET;
  pv::Point anchorPoint = POINT_CENTER_TOP;
  std::vector<std::string> normalRes = {};                 // a picture for each tab
  std::string selectedRes = {};                            // lights up behind the selected one
  std::string bg = {};                                     // the frame's background; empty: the default
  double itemWidth = 110, itemHeight = 138, itemGap = 36;  // size of a field, and its free space
  TabBarDirection direction = TABBAR_DIRECTION_VR;
  Callback<TabBar&, int, std::optional<int>, const Key&> onChange = {};
};

class SlideTabBar : public pv::Widget {
 public:
  explicit SlideTabBar(const SlideTabBarParams& params) : params_(params) {}
  void build() override;

  void setCurrentIndex(int index) { bar_->setSelectedIndex(index); }
  std::optional<int> getCurrentIndex() const { return bar_->getSelectedIndex(); }

 private:
  void buildFrame();
  void changed(TabBar& bar, int now, std::optional<int> last, const Key& key);

  SlideTabBarParams params_;
  std::vector<std::shared_ptr<pv::Sprite>> lights_;
  std::shared_ptr<TabBar> bar_;
};
std::shared_ptr<SlideTabBar> newSlideTabBar(const SlideTabBarParams& params);

}  // namespace PVUI
