// Screens and their parts, built from ".layout" files:
//
//   <layout w="750" h="1334" sheets="Frame/skill/">
//     <panel name="box" x="375" y="667" w="600" h="300" ax="0.5" ay="0.5" src="UI/bg.png" cap="30 30 12 17">
//       <text name="hint" x="300" y="200" w="520" size="24" color="#594030" align="center">示例</text>
//       <button name="yesBtn" x="300" y="60" src="UI/btn_blue.png" title="确定"/>
//     </panel>
//     <timeline frames="30"><key node="yesBtn" at="0" scale="1"/><key node="yesBtn" at="15"
//     scale="1.2"/></timeline>
//   </layout>
//
// Each tag builds one node. All have name, x, y, w, h, ax and ay (the anchor), scale, sx, sy, rot, z,
// visible, opacity, tag, touch, swallow. `cap` are the borders of `src` that keep their width: left, right,
// top, bottom; with frame="1" the pictures are frames of the sheets.
//   node
//   panel      src cap, color (ground), clip
//   image      src cap, color (tint); sprite: the same without touches
//   button     src pressed disabled cap, title size color font outline ("2 #402010")
//   text       size color align font outline; the text stands between the tags
//   atlas      src, cell (width and height of a character), first (the first character)
//   field      prompt max password src, size color font outline align
//   scroll     src cap color clip, inner (width and height of the inside)
//   list page  the same; list: gap between its items, across="1" for a row
//   check      src, pressed (the tick)
//   slider     src fill thumb, percent
//   bar        src cap, percent, align (right: fills from there)
//   spx skeleton particles   src; action, and the skeleton's sheet
#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/scene/Node.h"

namespace pv {

class Timeline;

namespace LayoutFile {

/// Builds a new node tree whose root is a panel of the layout's size. Throws `Error` with file and line.
Node::Ptr load(const std::string& path);

/// The file's animation, to be run on the tree loaded from it; null if it has none.
std::shared_ptr<Timeline> timeline(const std::string& path);

using Fits = bool (*)(const Node* node);
/// Breadth-first search below `parent`, so the nearest match wins.
Node::Ptr search(std::string_view name, const Node& parent, Fits fits);
[[noreturn]] void missing(std::string_view name, const Node& parent, const std::type_info& kind);

/// The descendant of that name and type; null if there is none.
template <class T = Node>
std::shared_ptr<T> find(std::string_view name, const Node::Ptr& parent) {
  if (!parent) return nullptr;
  const Fits fits = [](const Node* node) { return dynamic_cast<const T*>(node) != nullptr; };
  return std::dynamic_pointer_cast<T>(search(name, *parent, fits));
}

/// Like `find`, but throws `Error` with file, name and type if there is none.
template <class T = Node>
std::shared_ptr<T> child(std::string_view name, const Node::Ptr& parent) {
  if (auto found = find<T>(name, parent)) return found;
  if (!parent) throw Error("nowhere to look for \"" + std::string(name) + "\"");
  missing(name, *parent, typeid(T));
}

}  // namespace LayoutFile
}  // namespace pv
