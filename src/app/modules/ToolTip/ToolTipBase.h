#pragma once

#include "app/modules/ToolTip/ToolTipData.h"

/// The measures of a kind's panel.
struct ToolTipFrame {
  double minWidth = 230;
  std::optional<double> maxHeight = {};  // 20 less than the screen
  double paddingLeft = 15, paddingRight = 15, paddingTop = 20, paddingBottom = 25;
  double bgOpacity = 255;
  std::string bgSource = {};  // instead of the usual panel
};

/// A panel with a head and a scrolling content, and a column of buttons to its right. A kind only lists its
/// entries; this class makes the nodes, and is as large as they need. docs/tooltips.md shows a whole kind.
class ToolTipBase : public ToolTip {
 public:
  explicit ToolTipBase(ToolTipFrame frame = {}) : frame_(std::move(frame)) {}
  void build() override;

  /// Shows the name of a cell's item, or a text.
  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override;
  /// Takes a `ToolTipProvider`; anything else changes nothing.
  void setData(const std::shared_ptr<ToolTipData>& data) override;
  const std::shared_ptr<ToolTipProvider>& getData() const { return data_; }
  /// True for a touch beside the panel and the buttons, which closes the tooltip.
  bool onTouchFromTopTipManager(pv::Point onScreen) override;

  /// The node of the last entry with that key, or null.
  pv::Node::Ptr getComponentByKey(std::string_view key) const;
  /// Fits the panel to its nodes again, after one of them has changed its size.
  void updateContentSize();

 protected:
  /// Unless `HIDE_TEST` is set, the tooltip of a tapped cell gets a button that deletes the item.
  static void addTestButton(const std::any& source, ToolTipProvider& tip);

 private:
  class Column;

  void onUpdate(std::string_view key, const EntryUpdate& value);

  ToolTipFrame frame_;
  std::shared_ptr<ToolTipProvider> data_;
  std::shared_ptr<PVUI::Image> bgmask_, bg_;
  std::shared_ptr<pv::ScrollView> scrollView_;
  std::shared_ptr<Column> headNode_, contentNode_, funNode_;
};

/// Reads the input of a showing as a kind's own type; nothing when it is of another one.
template <class Input>
std::optional<Input> readToolTipInput(const std::any& source) {
  const auto* input = std::any_cast<Input>(&source);
  return input ? std::optional(*input) : std::nullopt;
}

/// The input of a kind that reads none. It accepts any.
struct NoInput {};
template <>
inline std::optional<NoInput> readToolTipInput(const std::any&) {
  return NoInput{};
}

/// The base of most kinds: `Input` is what callers give as `data`. Any other input shows nothing.
template <class Input>
class ToolTipFor : public ToolTipBase {
 public:
  using ToolTipBase::ToolTipBase;

  std::shared_ptr<ToolTipData> toToolTipData(const std::any& source) override {
    auto tip = std::make_shared<ToolTipProvider>();
    if (const auto input = readToolTipInput<Input>(source)) fill(*input, *tip);
    addTestButton(source, *tip);
    return tip->isCancelled ? nullptr : tip;
  }

 protected:
  /// Another instance may show the entries, so their callbacks don't capture `this`.
  virtual void fill(const Input& input, ToolTipProvider& tip) = 0;
};
