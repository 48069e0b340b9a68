/*
 * Gives the layout loader and its lookup by name one plainly named function per widget type. Each
 * lookup passes its type to `child`, and only the one for buttons does more, as it can also attach
 * a click handler.
 */
#include "app/common/LayoutUtil.h"

#include "engine/nodes/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/LoadingBar.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;
using LayoutFile::child;

namespace LayoutUtil {

Node getLayoutNode(const std::string& path) { return LayoutFile::load(path); }

std::shared_ptr<Button> getLayoutChildButton(std::string_view name, const Node& parent,
                                             std::function<void()> onClick) {
  auto button = child<Button>(name, parent);
  // The handler takes no arguments, so a wrapper drops the widget that the button passes. It owns
  // the handler, which therefore outlives this call. An empty `onClick` is not attached, because
  // calling an empty function would throw.
  if (onClick) button->onClick([onClick = std::move(onClick)](Widget&) { onClick(); });
  return button;
}
std::shared_ptr<ImageView> getLayoutChildImage(std::string_view name, const Node& parent) {
  return child<ImageView>(name, parent);
}
std::shared_ptr<Label> getLayoutChildText(std::string_view name, const Node& parent) {
  return child<Label>(name, parent);
}
std::shared_ptr<Panel> getLayoutChildLayout(std::string_view name, const Node& parent) {
  return child<Panel>(name, parent);
}
std::shared_ptr<TextAtlas> getLayoutChildTextAtlas(std::string_view name, const Node& parent) {
  return child<TextAtlas>(name, parent);
}
std::shared_ptr<CheckBox> getLayoutChildCheckBox(std::string_view name, const Node& parent) {
  return child<CheckBox>(name, parent);
}
std::shared_ptr<LoadingBar> getLayoutChildLoadingBar(std::string_view name, const Node& parent) {
  return child<LoadingBar>(name, parent);
}
std::shared_ptr<ScrollView> getLayoutChildScorllView(std::string_view name, const Node& parent) {
  return child<ScrollView>(name, parent);
}

}  // namespace LayoutUtil
