// Pages side by side, one at a time.
#pragma once

#include "engine/widgets/ScrollView.h"

namespace pv {

/// Pages are indexed from 0 and are as large as the view. Other children are drawn over them and move with
/// them.
class PageView : public ScrollView {
 public:
  PageView() { setDirection(Horizontal); }

  void addPage(const std::shared_ptr<Widget>& page) { insertPage(page, pages_.size()); }
  /// An index past the end appends.
  void insertPage(const std::shared_ptr<Widget>& page, std::size_t index);
  void removePage(const std::shared_ptr<Widget>& page);
  void removePageAtIndex(std::size_t index);
  void removeAllPages();
  const std::vector<std::shared_ptr<Widget>>& getPages() const { return pages_; }
  std::shared_ptr<Widget> getPage(std::size_t index) const {
    return index < pages_.size() ? pages_[index] : nullptr;
  }

  /// The page that is shown or being turned to; -1 without pages.
  int getCurPageIndex() const { return pages_.empty() ? -1 : current_; }
  void scrollToPage(int index);
  /// The drag distance that turns the page. The default is half the width.
  void setCustomScrollThreshold(double pixels) { threshold_ = pixels; }
  double getCustomScrollThreshold() const { return threshold_.value_or(getContentSize().width / 2); }
  void onPageTurn(std::function<void(PageView&)> callback) { onPageTurn_ = std::move(callback); }

 protected:
  void touched(TouchPhase phase, Touch& touch) override;
  void released(Point speed) override;
  bool wheeled(Point steps) override;
  void sizeChanged() override;
  void exited() override;
  void insideChanged() override;

 private:
  void place();

  std::vector<std::shared_ptr<Widget>> pages_;
  int current_ = 0;
  double from_ = 0;  // position of the inner container when the touch began
  std::optional<double> threshold_;
  std::function<void(PageView&)> onPageTurn_;
};

}  // namespace pv
