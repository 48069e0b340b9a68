// Loads layout files and finds their nodes by name: the nearest below `parent` wins. A missing node throws an
// `Error` that names the file. Features use these functions through `Layout`.
#pragma once

#include "engine/layout/LayoutFile.h"

namespace pv {
class Button;
class CheckBox;
class ImageView;
class Label;
class LoadingBar;
class Panel;
class ScrollView;
class TextAtlas;
}  // namespace pv

namespace LayoutUtil {

using Node = pv::Node::Ptr;

Node getLayoutNode(const std::string& path);
std::shared_ptr<pv::Button> getLayoutChildButton(std::string_view name, const Node& parent,
                                                 std::function<void()> onClick = {});
std::shared_ptr<pv::ImageView> getLayoutChildImage(std::string_view name, const Node& parent);
std::shared_ptr<pv::Label> getLayoutChildText(std::string_view name, const Node& parent);
std::shared_ptr<pv::Panel> getLayoutChildLayout(std::string_view name, const Node& parent);
std::shared_ptr<pv::TextAtlas> getLayoutChildTextAtlas(std::string_view name, const Node& parent);
std::shared_ptr<pv::CheckBox> getLayoutChildCheckBox(std::string_view name, const Node& parent);
std::shared_ptr<pv::LoadingBar> getLayoutChildLoadingBar(std::string_view name, const Node& parent);
std::shared_ptr<pv::ScrollView> getLayoutChildScorllView(std::string_view name, const Node& parent);

}  // namespace LayoutUtil
