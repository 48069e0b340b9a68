// Screens and their parts, built from ".layout" files.
#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/scene/Node.h"

namespace pv {

class Timeline;

namespace LayoutFile {

/// A new tree; its root is a panel of the layout's size. Throws `Error` with file, line and what is wrong.
Node::Ptr load(const std::string& path);

/// The movement that the file describes, to be run on the tree that it belongs to; null when it has none.
std::shared_ptr<Timeline> timeline(const std::string& path);

using Fits = bool (*)(const Node& node);
/// Level by level below `parent`, so that the nearest wins.
Node::Ptr search(std::string_view name, const Node& parent, Fits fits);
[[noreturn]] void missing(std::string_view name, const Node& parent, const std::type_info& kind);

/// Null when nothing of that name and kind lies below `parent`.
template <class T = Node>
std::shared_ptr<T> find(std::string_view name, const Node::Ptr& parent) {
  if (!parent) return nullptr;
  const Fits fits = [](const Node& node) { return dynamic_cast<const T*>(&node) != nullptr; };
  return std::dynamic_pointer_cast<T>(search(name, *parent, fits));
}

/// The same, but throws `Error` with file, name and kind.
template <class T = Node>
std::shared_ptr<T> child(std::string_view name, const Node::Ptr& parent) {
  if (auto found = find<T>(name, parent)) return found;
  if (!parent) throw Error("nowhere to look for \"" + std::string(name) + "\"");
  missing(name, *parent, typeid(T));
}

}  // namespace LayoutFile
}  // namespace pv
