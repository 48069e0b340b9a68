// A drop-down list: shows the current choice, and opens the list of choices on a tap.
#pragma once

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"

namespace UIPublic {

/// Shows `node` above all layers until a touch lands outside it; that touch still reaches the nodes beneath.
/// Returns the layer that holds it.
pv::Node::Ptr showDropDown(const pv::Node::Ptr& node);

/// The part of a drop-down that is independent of the entry type. Entries count from 1. The open list follows
/// the plate's position and scale, and closes when the plate is hidden.
class DropDownBase : public PVUI::Image {
 public:
  void build() override;

  /// Without an index it shows `nilText`. `force` calls back even if the entry is already selected.
  void setSelectedIndex(std::optional<int> index, bool force = false);
  /// Initially `nullopt`, although the plate shows the first entry.
  std::optional<int> getSelectedIndex() const { return selected_; }
  bool isOpen() const;
  std::string caption() const override { return caption_ ? caption_->getText() : ""; }

 protected:
  struct Options {
    double width, height;
    std::string nilText;
    double itemHeight;
    int maxItemShow;
    bool isUp;
  };
  explicit DropDownBase(Options options);

  virtual int count() const = 0;
  /// Empty where there is no entry.
  virtual std::string captionAt(int index) const = 0;
  virtual void report(std::optional<int> index) = 0;
  void close();
  void exited() override { close(); }

 private:
  void open();
  void placeList(pv::Node& list) const;

  Options options_;
  std::optional<int> selected_;
  std::shared_ptr<PVUI::RichText> caption_;
  std::weak_ptr<pv::Node> layer_;
};

template <class Value>
class DropDown;

template <class Value = std::string>
struct DropDownParams {
  double x = 0, y = 0, width = 200, height = 44;  // x, y is the middle of its left edge
  std::vector<Value> dataProvider = {};
  /// Returns an entry's caption as markup. By default texts and numbers are shown as they are.
  std::function<std::string(const Value&)> textGetter = {};
  /// Gets the index and its entry, which is null if there is none.
  PVUI::Callback<DropDown<Value>&, std::optional<int>, const Value*> onSelectedChanged = {};
  std::string nilText = {};
  double itemHeight = 34;
  int maxItemShow = 7;  // a longer list scrolls
  bool isUp = false;    // the list opens above the plate
};

template <class Value>
class DropDown : public DropDownBase {
 public:
  explicit DropDown(const DropDownParams<Value>& params)
      : DropDownBase({params.width, params.height, params.nilText, params.itemHeight, params.maxItemShow,
                      params.isUp}),
        params_(params) {}

  /// Replaces the entries, selects the first and calls back.
  void setDataProvider(std::vector<Value> data) {
    close();
    params_.dataProvider = std::move(data);
    setSelectedIndex(1, true);
  }

 private:
  int count() const override { return static_cast<int>(params_.dataProvider.size()); }
  std::optional<Value> entryAt(int index) const {
    if (index < 1 || index > count()) return {};
    return params_.dataProvider[static_cast<std::size_t>(index - 1)];
  }
  std::string captionAt(int index) const override {
    const auto entry = entryAt(index);
    if (entry && params_.textGetter) return params_.textGetter(*entry);
    if constexpr (std::convertible_to<Value, PVUI::Text>)
      if (entry) return PVUI::Text(*entry).text();
    return {};
  }
  void report(std::optional<int> index) override {
    const auto entry = entryAt(index.value_or(0));  // a copy: the callback may replace the entries
    params_.onSelectedChanged(*this, index, entry ? &*entry : nullptr);
  }

  DropDownParams<Value> params_;
};

template <class Value = std::string>
std::shared_ptr<DropDown<Value>> newDropDown(const DropDownParams<Value>& params = {}) {
  auto selector = pv::make<DropDown<Value>>(params);
  selector->setPosition(params.x, params.y);
  return selector;
}

}  // namespace UIPublic
