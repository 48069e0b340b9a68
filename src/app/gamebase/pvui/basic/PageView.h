// Swipeable pages with a row of indicator dots.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/widgets/PageView.h"

namespace PVUI {

struct PagePointStyle {
  double gap = 10;                    // between neighbours
  std::optional<double> offset = {};  // y of their lower edge in the view; default 0
  std::optional<std::string> normalSkinSrc = {}, selectedSkinSrc = {};
};
struct PageViewStyle {
  std::optional<pv::Color> bgColor = {};
  PagePointStyle pagePoint = {};
};
struct PageViewParams {
  double x = 0, y = 0, width = 0, height = 0;
  pv::Point anchorPoint = POINT_LEFT_BOTTOM;
  bool showPagePoint = true;
  int numPages = 1, defaultPage = 1;
  std::optional<double> scrollThreshold = {};  // drag distance that turns the page; default 100
  PageViewStyle style = {};
  /// Gets the new page and the previous one, 0 the first time. The first call comes before the factory
  /// returns.
  Callback<pv::PageView&, int, int> onChange = {};
};

/// Pages count from 1. The dots move closer together if they don't fit the view.
class PageView : public pv::Widget {
 public:
  explicit PageView(PageViewParams params) : params_(std::move(params)) {}
  void build() override;

  std::shared_ptr<pv::Panel> addPage();
  /// Inserts before page `idx`, without calling `onChange`.
  std::shared_ptr<pv::Panel> insertPage(int idx);
  void removePage(const std::shared_ptr<pv::Panel>& page);
  void removePageAtIndex(int idx);
  void removeAllPages();
  /// The index is clamped.
  void scrollToPage(int idx);
  int getCurPageIndex() const { return container_->getCurPageIndex() + 1; }
  int getPageNum() const { return static_cast<int>(container_->getPages().size()); }
  /// Null when there is no such page.
  std::shared_ptr<pv::Widget> getPage(int idx) const;
  /// Returns the child, or null if there is no such page.
  Ptr addChildToPage(int idx, const Ptr& child, std::int64_t z = 0, std::int64_t tag = -1);
  Ptr getChildAtPageByTag(int idx, std::int64_t tag) const;
  void setScrollThreshold(std::optional<double> pixels);
  const std::shared_ptr<pv::PageView>& getPageViewNode() const { return container_; }
  void setContentSize(pv::Size size) override;

 private:
  void check();

  const PageViewParams params_;
  std::shared_ptr<pv::PageView> container_;
  Ptr points_;
  int told_ = 0;
};
std::shared_ptr<PageView> newPageView(const PageViewParams& params);

}  // namespace PVUI
