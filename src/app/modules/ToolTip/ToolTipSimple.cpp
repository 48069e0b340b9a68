#include "app/modules/ToolTip/ToolTipSimple.h"

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamedefine/client/UIType.h"

using namespace pv;

namespace {

constexpr double usualWidth = 230, marginX = 15, marginY = 25;

struct Data : ToolTipData, ToolTipText {};

}  // namespace

std::shared_ptr<ToolTipData> ToolTipSimple::toToolTipData(const std::any& source) {
  auto data = std::make_shared<Data>();
  if (const auto* content = std::any_cast<ToolTipText>(&source)) static_cast<ToolTipText&>(*data) = *content;
  if (const auto* text = std::any_cast<std::string>(&source)) data->text = *text;
  return data;
}

void ToolTipSimple::setData(const std::shared_ptr<ToolTipData>& data) {
  const auto* content = dynamic_cast<const ToolTipText*>(data.get());
  if (!content) return;
  const double width = content->width.value_or(usualWidth);
  PVUI::RichTextStyle style = content->style;
  style.outline = 0;
  const auto text = PVUI::newRichText({.x = marginX,
                                       .y = marginY,
                                       .width = width - 2 * marginX,
                                       .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                                       .text = content->text,
                                       .style = style});
  const double height = text->getContentSize().height + 2 * marginY;
  removeAllChildren();
  addChild(PVUI::newImage({.width = width,
                           .height = height,
                           .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                           .style = PVUI::uiSkin(UIType::TOOLTIP, "tip_back_1", {30, 30, 10, 30})}));
  addChild(text);
  setContentSize({width, height});
}
