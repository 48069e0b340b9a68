/*
 * Builds the entries of a tooltip's columns. Each method fills in default sizes and stores a
 * creator with its own copy of the parameters, so that one entry can make a fresh node whenever it
 * is shown. Labels, rich texts and key-value lines also get an `update`, which changes a node that
 * is already there. The methods all end in `add`, directly or through another one.
 */
#include "app/modules/ToolTip/ToolTipData.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ToolTipManager.h"

using namespace pv;

namespace {

constexpr Size BUTTON_SIZE{126, 57};

// True as soon as one of the three states has a label style or a skin that differs from the
// default. The binding names every member of the style, so a fourth state would have to be added
// here.
bool hasOwnStyle(const PVUI::ButtonParams& params) {
  const auto& [normal, selected, disabled] = params.style;
  return std::ranges::any_of(std::array{&normal, &selected, &disabled}, [](const PVUI::StateStyle* state) {
    return state->label != TextStyle{} || state->skin != PVUI::SkinStyle{};
  });
}

}  // namespace

// The reference points into the vector and can dangle after the next `add`. Set the key at once
// and do not keep it.
ToolTipEntry& ToolTipEntries::add(std::function<Node::Ptr()> creator, const EntryLayout& layout) {
  return entries_.emplace_back(ToolTipEntry{.creator = std::move(creator), .layoutParams = layout});
}

ToolTipEntry& ToolTipEntries::label(PVUI::LabelParams params, const EntryLayout& layout) {
  if (params.width == 0) params.width = TEXT_WIDTH;
  ToolTipEntry& entry = add([params] { return PVUI::newLabel(params); }, layout);
  // The cast is unchecked and relies on the creator above making a label, so the two must change
  // together. The same goes for the other updates.
  entry.update = [](Node& node, const EntryUpdate& value) {
    auto& label = static_cast<PVUI::Label&>(node);
    if (value.text) label.setText(*value.text);
    if (value.style) label.updateStyle(*value.style);
  };
  return entry;
}

ToolTipEntry& ToolTipEntries::richText(PVUI::RichTextParams params, const EntryLayout& layout) {
  if (params.width == 0) params.width = TEXT_WIDTH;
  params.style.outline = 0;
  ToolTipEntry& entry = add([params] { return PVUI::newRichText(params); }, layout);
  entry.update = [](Node& node, const EntryUpdate& value) {
    if (value.text) static_cast<PVUI::RichText&>(node).setText(*value.text);
  };
  return entry;
}

ToolTipEntry& ToolTipEntries::image(const PVUI::ImageParams& params, const EntryLayout& layout) {
  return add([params] { return PVUI::newImage(params); }, layout);
}

ToolTipEntry& ToolTipEntries::keyValue(const UIPublic::KeyValueLabelParams& params,
                                       const EntryLayout& layout) {
  ToolTipEntry& entry = add([params] { return UIPublic::newKeyValueLabel(params); }, layout);
  entry.update = [](Node& node, const EntryUpdate& value) {
    auto& line = static_cast<UIPublic::KeyValueLabel&>(node);
    // The optional is passed on even when it holds no text, unlike in `label`. A new style goes to
    // the key, while a new text goes to the value.
    line.setString(value.text);
    if (value.style) line.updateStyle({.key = value.style});
  };
  return entry;
}

ToolTipEntry& ToolTipEntries::vBoxLabel(const UIPublic::VBoxLabelParams& params, const EntryLayout& layout) {
  return add([params] { return UIPublic::newVBoxLabel(params); }, layout);
}

ToolTipEntry& ToolTipEntries::vBoxLabelContainer(const UIPublic::VBoxLabelContainerParams& params,
                                                 const EntryLayout& layout) {
  return add([params] { return UIPublic::newVBoxLabelContainer(params); }, layout);
}

ToolTipEntry& ToolTipEntries::power(std::int64_t value, const EntryLayout& layout) {
  return add([value] { return UIPublic::newPowerInfo({.text = value, .ignoreAutoUpdate = true}); }, layout);
}

ToolTipEntry& ToolTipEntries::divider(const EntryLayout& layout) {
  // The width of 10 is only a start: the flag set below makes the column stretch the line when it
  // arranges its rows.
  ToolTipEntry& entry = image(
      {.width = 10, .height = 3, .style = PVUI::uiSkin(UIType::WINDOW, "sep_line1", {1, 1, 1, 1})}, layout);
  entry.isDivider = true;
  return entry;
}

ToolTipEntry& ToolTipEntries::button(PVUI::ButtonParams params, const EntryLayout& layout) {
  // Width and height are filled in separately, so a button that asks only for a width of 200
  // becomes 200 × 57.
  if (params.width == 0) params.width = BUTTON_SIZE.width;
  if (params.height == 0) params.height = BUTTON_SIZE.height;
  if (!hasOwnStyle(params)) {
    if (StringUtil::getLength(params.text.text()) == 2)
      params.style.normal.label.additionalKerning = PVUI::BUTTON_ADDITIONKERNING;
    params.style.disabled.skin.src = "";
  }
  // The action runs before the tooltips are hidden, so a tooltip that it opens itself is closed as
  // well.
  params.onClick = [action = params.onClick](PVUI::Button& sender, std::string_view event) {
    action(sender, event);
    ToolTipManager::hide();
  };
  return add([params] { return PVUI::newButton(params); }, layout);
}

ToolTipEntry& ToolTipEntries::button(int textId, std::function<void()> action) {
  return button({.text = langReader::getString(textId), .onClick = std::move(action)});
}

TextStyle tipStyle(std::string_view colorType, double size) {
  return {.size = size, .color = PVUI::getColorType(colorType)};
}

PVUI::RichTextStyle richTipStyle(std::string_view colorType, double size) {
  return {.size = size, .color = PVUI::getColorType(colorType)};
}
