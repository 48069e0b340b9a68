// What a tooltip shows: three lists of entries, each of which makes one node.
#pragma once

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/other/VBoxLabel.h"
#include "app/managers/ToolTipTypes.h"

/// Where an entry stands in its column. Its margins add to the tooltip's padding.
struct EntryLayout {
  pv::HAlign align = pv::HAlign::Left;
  double left = 0, right = 0, top = 0, bottom = 0;
};
inline constexpr EntryLayout CENTERED{.align = pv::HAlign::Center}, INDENTED{.left = 10};

/// The new content of an entry. What is absent stays.
struct EntryUpdate {
  std::optional<PVUI::Text> text = {};  // of a key-value line, the value
  std::optional<pv::TextStyle> style = {};
};

struct ToolTipEntry {
  /// Called at each showing, after the kind has returned: it captures by value. Null skips the entry.
  std::function<pv::Node::Ptr()> creator = {};
  EntryLayout layoutParams = {};
  std::string key = {};  // for `getComponentByKey` and `TOOLTIP_UPDATE`
  std::function<void(pv::Node&, const EntryUpdate&)> update = {};
  bool isDivider = false;
};

/// The entries of one column, from top to bottom. Each call appends one and returns it, to set its key.
class ToolTipEntries {
 public:
  /// Labels and rich texts wrap at this width unless they have their own.
  static constexpr double TEXT_WIDTH = 230;

  ToolTipEntry& label(PVUI::LabelParams params, const EntryLayout& layout = {});
  /// A rich text without an outline.
  ToolTipEntry& richText(PVUI::RichTextParams params, const EntryLayout& layout = {});
  ToolTipEntry& image(const PVUI::ImageParams& params, const EntryLayout& layout = {});
  ToolTipEntry& keyValue(const UIPublic::KeyValueLabelParams& params, const EntryLayout& layout = {});
  ToolTipEntry& vBoxLabel(const UIPublic::VBoxLabelParams& params, const EntryLayout& layout = {});
  ToolTipEntry& vBoxLabelContainer(const UIPublic::VBoxLabelContainerParams& params,
                                   const EntryLayout& layout = {});
  /// A power display with a fixed value.
  ToolTipEntry& power(std::int64_t value, const EntryLayout& layout = CENTERED);
  /// A line across the whole tooltip.
  ToolTipEntry& divider(const EntryLayout& layout = {});
  /// 126 × 57 unless it has a size. It closes all tooltips after its action.
  ToolTipEntry& button(PVUI::ButtonParams params, const EntryLayout& layout = {});
  ToolTipEntry& button(int textId, std::function<void()> action = {});
  /// Any other node. Its content size is the room that it gets.
  ToolTipEntry& add(std::function<pv::Node::Ptr()> creator, const EntryLayout& layout = {});

  void clear() { entries_.clear(); }
  bool isEmpty() const { return entries_.empty(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }

 private:
  std::vector<ToolTipEntry> entries_;
};

/// The content of one showing of a `ToolTipBase`.
struct ToolTipProvider : ToolTipData {
  ToolTipEntries head;          // stays in place
  ToolTipEntries content;       // scrolls when the tooltip would be too high
  ToolTipEntries fun;           // the buttons beside the panel
  bool isDisplayUseBtn = true;  // false leaves those out
  bool isCancelled = false;     // nothing is shown at all

  bool isEmpty() const override { return head.isEmpty() && content.isEmpty() && fun.isEmpty(); }
};

/// For a condition that the player does not meet.
constexpr pv::Color UNMET_COLOR{0xd7, 0x4e, 0x4e};
/// Text styles, with a colour by its name in `tables/colors.json`.
pv::TextStyle tipStyle(std::string_view colorType, double size = PVUI::FONT_SIZE_SMALL);
PVUI::RichTextStyle richTipStyle(std::string_view colorType, double size = PVUI::FONT_SIZE_SMALL);
