#include "app/modules/ToolTip/ToolTipSimple.h"

#include "app/gamebase/pvui/public/ToolTipText.h"

std::shared_ptr<ToolTipData> ToolTipSimple::toToolTipData(const std::any& source) {
  auto tip = std::make_shared<ToolTipProvider>();
  auto content = readToolTipInput<ToolTipText>(source);
  if (const auto text = readToolTipInput<std::string>(source)) content = ToolTipText{.text = *text};
  if (!content) return tip;

  // The given width is that of the panel, so the text wraps within its padding.
  const ToolTipFrame frame;
  const double width = content->width.value_or(ToolTipEntries::TEXT_WIDTH);
  const double textWidth = std::max(width - frame.paddingLeft - frame.paddingRight, content->style.size);
  tip->content.richText({.width = textWidth, .text = content->text, .style = content->style});
  return tip;
}
