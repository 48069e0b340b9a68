/*
 * Builds node trees and timelines from XML layouts. load() parses the file, or takes it from a
 * cache, makes the root panel and then descends through the tags: each is looked up in a table of
 * kinds, has its attributes checked, is built, gets the properties common to all nodes and then
 * its children. timeline() reads the same cached file. search() and missing() serve the lookups by
 * name in the finished tree. Both loaders run inside readOrUseShipped(), so an Error on the way
 * may lead to a second run with the game's own file.
 */
#include "engine/layout/LayoutFile.h"

#include <cxxabi.h>

#include <deque>
#include <map>

#include "engine/core/App.h"
#include "engine/draw/SheetCache.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Shipped.h"
#include "engine/files/Xml.h"
#include "engine/layout/Timeline.h"
#include "engine/layout/TimelineData.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/ParticleSystem.h"
#include "engine/nodes/SPXSprite.h"
#include "engine/nodes/SkeletonAnimation.h"
#include "engine/nodes/Sprite.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/ImageView.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/LoadingBar.h"
#include "engine/widgets/PageView.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextField.h"

namespace pv::LayoutFile {
namespace {

constexpr Range outlineWidth{0, 20}, fieldLength{0, 65'535};
// It also keeps the casts of `tag` and `z` to a 64-bit integer within range.
constexpr Range wholeNumber{-9e15, 9e15};  // exact in a double

/// Knows its file, so that a missing part can be told with it.
class Root : public Panel {
 public:
  explicit Root(std::string file) : path(std::move(file)) {}
  const std::string path;
};

// Parsed files by full path. The purge destroys them, so a reference from read(), or an Element
// that holds one, must not be kept beyond the call that needs it.
struct Kept {
  std::map<std::string, std::shared_ptr<const XmlFile>, std::less<>> files;
  Kept() {
    Phases::add(Phases::Purge, [this](double) { files.clear(); });
  }
};

const XmlFile& read(const std::string& path) {
  auto& files = engineState<Kept>().files;
  // The key is the full path and not the name, since useShipped() can make the same name mean
  // another file.
  const std::string place = EngineUtil::fullPath(path);
  const auto known = files.find(place);
  if (known != files.end()) return *known->second;
  // The right side of an assignment is evaluated first, so if XmlFile throws, no null entry stays
  // in the map for the next call to dereference.
  return *(files[place] = std::make_shared<const XmlFile>(path, "layout"));
}

/// One tag, with its attributes as values.
class Element {
 public:
  Element(const XmlFile& file, pugi::xml_node tag) : file_(file), tag_(tag) {}

  // True also for an attribute with an empty value: pugixml's empty() asks whether the attribute
  // is absent. flag() and the test of `align` in style() differ, as they take an empty value for
  // an absent one.
  bool has(const char* name) const { return !tag_.attribute(name).empty(); }
  std::string text(const char* name) const { return tag_.attribute(name).value(); }
  double number(const char* name, double otherwise = 0, Range range = Limit::number) const {
    return file_.number(tag_, name, otherwise, range);
  }
  std::vector<double> numbers(const char* name, std::size_t count, Range range = Limit::number) const {
    return file_.numbers(tag_, name, count, range);
  }
  bool flag(const char* name, bool otherwise = false) const {
    const std::string value = text(name);
    if (value.empty()) return otherwise;
    if (value == "1" || value == "true") return true;
    if (value == "0" || value == "false") return false;
    // Other spellings such as "yes" throw, so that a slip isn't read as false.
    throw error(std::string(name) + " must be 0 or 1, not \"" + value + "\"");
  }
  Color color(const std::string& value) const {
    return file_.at(tag_, [&] { return parseColor(value); });
  }
  Size size(Size otherwise = {}) const {
    return {number("w", otherwise.width), number("h", otherwise.height)};
  }
  /// The picture that an attribute names; `cap` is for that of `src`.
  Skin skin(const char* name) const {
    Insets insets;
    if (has("cap")) {
      // The order left, right, top, bottom is that of the members of Insets, which middleOf()
      // relies on too.
      const auto cap = numbers("cap", 4);
      insets = {cap[0], cap[1], cap[2], cap[3]};
    }
    return flag("frame") ? Skin::frame(text(name), insets) : Skin(text(name), insets);
  }
  /// What stands between the tags.
  std::string content() const {
    // This is the first piece of text directly inside the tag; text after a nested tag is not part
    // of it. Blanks are cut at both ends but kept between words.
    const std::string_view all = tag_.child_value();
    const auto first = all.find_first_not_of(" \t\r\n");
    return first == all.npos ? std::string()
                             : std::string(all.substr(first, all.find_last_not_of(" \t\r\n") + 1 - first));
  }
  TextStyle style() const {
    // Starts from the defaults of TextStyle and replaces just what the tag names.
    TextStyle style;
    if (has("font")) style.font = text("font");
    if (has("size")) style.size = number("size", 0, Limit::fontSize);
    if (has("color")) style.color = color(text("color"));
    if (has("outline")) {
      // A width, and a colour behind it.
      const std::string outline = text("outline");
      const auto gap = outline.find(' ');
      // "2 #402010" has its gap at 1, so the width is "2" and the colour "#402010". For "2" alone
      // the gap is npos, the whole text is the width and the colour keeps its default. at() adds
      // file and line, which the parser of the number doesn't know.
      style.outline = file_.at(tag_, [&] { return outlineWidth.parse(outline.substr(0, gap), "outline"); });
      if (gap != outline.npos) style.outlineColor = color(outline.substr(gap + 1));
    }
    if (const std::string align = text("align"); !align.empty()) {
      if (align != "left" && align != "center" && align != "right")
        throw error("align must be left, center or right");
      style.halign = align == "left" ? HAlign::Left : align == "center" ? HAlign::Center : HAlign::Right;
    }
    return style;
  }
  Error error(const std::string& what) const { return file_.error(tag_, what); }

 private:
  const XmlFile& file_;
  pugi::xml_node tag_;
};

void addGround(Panel& panel, const Element& element) {
  panel.setBackground(element.skin("src"));
  // Colour and clipping are set only if the tag has them, so each kind of panel keeps its own
  // default.
  if (element.has("color")) panel.setBackgroundColor(element.color(element.text("color")));
  if (element.has("clip")) panel.setClippingEnabled(element.flag("clip"));
}

template <class T>
std::shared_ptr<T> picture(const Element& element) {
  auto made = make<T>();
  const Skin skin = element.skin("src");
  if (skin) {
    made->setTexture(skin.texture);
    made->setInsets(skin.insets);
  }
  if (element.has("color")) made->setColor(element.color(element.text("color")));
  return made;
}

/// The part of a nine-slice picture that stretches.
Rect middleOf(const Skin& skin) {
  // A picture of 100 by 60 with cap="30 30 12 17" gives x 30, y 12, width 40 and height 31. The
  // skin must have a texture.
  const Size size = skin.texture->size();
  const auto [left, right, top, bottom] = skin.insets;
  return {left, top, size.width - left - right, size.height - top - bottom};
}

void addInside(ScrollView& view, const Element& element) {
  addGround(view, element);
  // The view gets its size here, ahead of place(), because `inner` is compared with it. A missing
  // w or h counts as 0.
  const Size size = element.size();
  view.setContentSize(size);
  if (!element.has("inner")) return;
  const auto inner = element.numbers("inner", 2);
  // In a view of 600 by 300, inner="600 900" scrolls vertically, "900 300" horizontally and "900
  // 900" both ways. An inside that is no larger than the view gets Vertical.
  const bool across = inner[0] > size.width, down = inner[1] > size.height;
  view.setInnerContainerSize({inner[0], inner[1]});
  view.setDirection(across && down ? ScrollView::Both
                    : across       ? ScrollView::Horizontal
                                   : ScrollView::Vertical);
}

/// What each tag builds, and the attributes that it has beside those of all.
struct Kind {
  // Each list of attributes needs a space before and after every word, because checkAttributes()
  // looks for the name with a space on both sides. Without the last space the last attribute would
  // be refused.
  std::string_view name, attributes;
  // A plain function pointer, so the lambdas of the table can't capture anything. It is null for
  // the root tag, which is only checked against its Kind.
  Node::Ptr (*build)(const Element& element);
};

constexpr std::string_view common =
    " name x y w h ax ay scale sx sy rot z visible opacity tag touch swallow ";
// Values of these must name a file of the game. A new attribute that names a file belongs here as
// well as in the list of its kind.
constexpr std::string_view namingFiles = " src pressed disabled fill thumb font sheet ";

// clang-format off
const Kind kinds[] = {
    {"node", "", [](const Element&) -> Node::Ptr { return make<Node>(); }},
    {"panel", " src frame cap color clip ",
     [](const Element& element) -> Node::Ptr {
       auto panel = make<Panel>();
       addGround(*panel, element);
       return panel;
     }},
    {"sprite", " src frame cap color ", [](const Element& element) -> Node::Ptr { return picture<Sprite>(element); }},
    {"image", " src frame cap color ", [](const Element& element) -> Node::Ptr { return picture<ImageView>(element); }},
    {"button", " src pressed disabled frame cap title size color font outline ",
     [](const Element& element) -> Node::Ptr {
       auto button = make<Button>(element.skin("src"), element.skin("pressed"), element.skin("disabled"));
       // Without `title` and `size`, the attributes color, font and outline are accepted but not
       // read.
       if (element.has("title") || element.has("size")) {  // a caption may come later
         button->setTitleText(element.text("title"));
         button->getTitleRenderer()->updateStyle(element.style());
       }
       return button;
     }},
    {"text", " size color align font outline ",
     [](const Element& element) -> Node::Ptr { return make<Label>(element.content(), element.style()); }},
    {"atlas", " src cell first color ",
     [](const Element& element) -> Node::Ptr {
       const auto cell = element.numbers("cell", 2, Limit::pictureSide);
       const std::string first = element.text("first");
       return make<TextAtlas>(element.content(), element.text("src"), Size{cell[0], cell[1]},
                              first.empty() ? U'0' : static_cast<char32_t>(first[0]));
     }},
    {"field", " src cap prompt max password size color font outline align ",
     [](const Element& element) -> Node::Ptr {
       auto field = make<TextField>(element.text("prompt"), element.style());
       field->setString(element.content());
       // The range keeps the cast to int valid; a fraction is cut off, so 12.7 becomes 12.
       field->setMaxLength(static_cast<int>(element.number("max", 0, fieldLength)));
       if (element.flag("password")) field->setPasswordEnabled(true);
       // A field has no `frame` attribute, so its skin is a file of its own and the same name can
       // be passed on with the stretching part.
       if (const Skin skin = element.skin("src")) field->setBackground(element.text("src"), middleOf(skin));
       return field;
     }},
    {"scroll", " src frame cap color clip inner ",
     [](const Element& element) -> Node::Ptr {
       auto view = make<ScrollView>();
       addInside(*view, element);
       return view;
     }},
    {"list", " src frame cap color clip inner across gap ",
     [](const Element& element) -> Node::Ptr {
       auto list = make<ListView>();
       addInside(*list, element);
       // Must follow addInside(), which may have chosen a direction from `inner`; `across`
       // overrides it.
       if (element.flag("across")) list->setDirection(ScrollView::Horizontal);
       list->setItemsMargin(element.number("gap"));
       return list;
     }},
    {"page", " src frame cap color clip ",
     [](const Element& element) -> Node::Ptr {
       auto view = make<PageView>();
       // A page view has no `inner` attribute, so this sets just the ground and the size.
       addInside(*view, element);
       return view;
     }},
    {"check", " src pressed frame cap ",
     [](const Element& element) -> Node::Ptr {
       return make<CheckBox>(CheckBox::Skins{.box = element.skin("src"), .cross = element.skin("pressed")});
     }},
    {"slider", " src fill thumb frame cap percent ",
     [](const Element& element) -> Node::Ptr {
       // The thumb is taken as a file even with frame="1", and `cap` doesn't apply to it.
       auto slider = make<Slider>(element.skin("src"), element.skin("fill"), Skin(element.text("thumb")));
       slider->setPercent(element.number("percent"));
       return slider;
     }},
    {"bar", " src frame cap percent align ",
     [](const Element& element) -> Node::Ptr {
       auto bar = make<LoadingBar>(element.skin("src"));
       bar->setPercent(element.number("percent", 100));
       if (element.text("align") == "right") bar->setDirection(LoadingBar::Right);
       return bar;
     }},
    {"spx", " src action ",
     [](const Element& element) -> Node::Ptr {
       auto sprite = make<SPXSprite>(element.text("src"));
       if (element.has("action")) sprite->setAction(element.text("action"));
       return sprite;
     }},
    {"skeleton", " src sheet action ",
     [](const Element& element) -> Node::Ptr {
       auto figure = make<SkeletonAnimation>(element.text("src"), element.text("sheet"));
       // The skeleton starts with "idle" if the tag names no action.
       figure->setAnimation(0, element.has("action") ? element.text("action") : "idle", true);
       return figure;
     }},
    {"particles", " src ", [](const Element& element) -> Node::Ptr { return make<ParticleSystem>(element.text("src")); }},
};
// clang-format on

void checkAttributes(const XmlFile& file, pugi::xml_node tag, const Kind& kind) {
  for (const auto attribute : tag.attributes()) {
    // With the spaces, "x" is found as a word of its own and not inside "ax". An unknown name
    // throws, so a misspelt attribute doesn't go unnoticed.
    const std::string word = " " + std::string(attribute.name()) + " ";
    if (common.find(word) == common.npos && kind.attributes.find(word) == kind.attributes.npos)
      throw file.error(tag, "<" + std::string(kind.name) + "> has no attribute \"" + attribute.name() + "\"");
    const std::string_view value = attribute.value();
    // An empty value passes; one of which tidyName() leaves nothing is refused.
    if (namingFiles.find(word) != namingFiles.npos && !value.empty() && EngineUtil::tidyName(value).empty())
      throw file.error(tag, std::string(attribute.name()) + " must name one of the game's files");
  }
}

void place(Node& node, const Element& element) {
  if (element.has("w") || element.has("h")) {
    // A side that isn't given keeps its present length. For a Label it is 0 instead, not the
    // present extent of the text: w="520" alone asks for 520 by 0.
    const Size size = element.size(dynamic_cast<Label*>(&node) ? Size{} : node.getContentSize());
    // Scroll views, lists and page views already have this size from addInside(), so it isn't set
    // twice.
    if (size != node.getContentSize()) node.setContentSize(size);
  }
  const Point anchor = node.getAnchorPoint();
  node.setAnchorPoint({element.number("ax", anchor.x), element.number("ay", anchor.y)});
  node.setPosition(element.number("x"), element.number("y"));
  // `scale` is the default for both axes: scale="2" sx="1" gives 1 across and 2 down.
  const double scale = element.number("scale", 1, Limit::scale);
  node.setScaleX(element.number("sx", scale, Limit::scale));
  node.setScaleY(element.number("sy", scale, Limit::scale));
  node.setRotation(element.number("rot"));
  node.setVisible(element.flag("visible", true));
  node.setOpacity(element.number("opacity", 255));
  node.setName(element.text("name"));
  node.setTag(static_cast<std::int64_t>(element.number("tag", -1, wholeNumber)));
  // A widget whose tag has neither attribute keeps its own touch settings. With `touch` alone,
  // swallowing is switched on; with `swallow` alone, whether it feels touches stays as it was.
  if (!element.has("touch") && !element.has("swallow")) return;
  auto* widget = dynamic_cast<Widget*>(&node);
  if (!widget) throw element.error("only widgets feel touches");
  if (element.has("touch")) widget->setTouchEnabled(element.flag("touch"));
  widget->setSwallowTouches(element.flag("swallow", true));
}

void addChildren(Node& parent, const XmlFile& file, pugi::xml_node tag);

// Calls itself through addChildren(). The recursion is bounded because XmlFile has already refused
// tags that are nested too deeply.
Node::Ptr build(const XmlFile& file, pugi::xml_node tag) {
  const auto kind = std::find_if(std::begin(kinds), std::end(kinds),
                                 [&](const Kind& one) { return one.name == tag.name(); });
  if (kind == std::end(kinds))
    throw file.error(tag, "there is no kind of node <" + std::string(tag.name()) + ">");
  checkAttributes(file, tag, *kind);
  const Element element(file, tag);
  auto node = kind->build(element);
  place(*node, element);
  addChildren(*node, file, tag);
  return node;
}

void addChildren(Node& parent, const XmlFile& file, pugi::xml_node tag) {
  for (const auto inner : tag.children()) {
    // Skips text and comments between the tags, and the timeline, which is no node.
    if (inner.type() != pugi::node_element || std::string_view(inner.name()) == "timeline") continue;
    // The child is complete with its own children before the parent gets it. An Error from further
    // down therefore leaves no half-built child in the parent.
    const auto child = build(file, inner);
    if (auto* list = dynamic_cast<ListView*>(&parent)) {
      list->pushBackCustomItem(child);
    } else if (auto* pages = dynamic_cast<PageView*>(&parent)) {
      const auto page = std::dynamic_pointer_cast<Widget>(child);
      if (!page) throw file.error(inner, "a page must be a panel or another widget");
      pages->addPage(page);
    } else {
      // `z` is read only here; for children of lists and page views it has no effect.
      parent.addChild(child, static_cast<std::int64_t>(file.number(inner, "z", 0, wholeNumber)));
    }
  }
}

/// "pv::ScrollView" as "ScrollView".
std::string kindName(const std::type_info& kind) {
  int failed = 0;
  // __cxa_demangle allocates the name with malloc, hence std::free. If it fails it returns null,
  // and the raw name is used.
  const std::unique_ptr<char, void (*)(void*)> name(
      abi::__cxa_demangle(kind.name(), nullptr, nullptr, &failed), std::free);
  const std::string full = name ? name.get() : kind.name();
  // In "pv::ScrollView" the last colon is at 3, so the text from 4 on is returned. Without a colon
  // npos + 1 wraps to 0, which keeps the whole name.
  return full.substr(full.rfind(':') + 1);
}

Node::Ptr buildFrom(const std::string& path) {
  const XmlFile& file = read(path);
  const auto tag = file.root();
  checkAttributes(file, tag, {"layout", " sheets src frame cap color clip ", nullptr});
  const Element element(file, tag);
  const std::string sheets = element.text("sheets");
  // Sheets are loaded before anything is built, since pictures with frame="1" are taken from them.
  // Repeated spaces do no harm: for "a  b" the round that starts at 2 also ends at 2 and loads
  // nothing.
  for (std::size_t at = 0; at < sheets.size();) {
    const std::size_t end = std::min(sheets.find(' ', at), sheets.size());
    if (end > at) SheetCache::load(sheets.substr(at, end - at));
    at = end + 1;
  }
  // The root is a Root and not a plain Panel, so that missing() can find the path again.
  auto root = make<Root>(path);
  addGround(*root, element);
  place(*root, element);
  addChildren(*root, file, tag);
  return root;
}

}  // namespace

Node::Ptr load(const std::string& path) {
  // Each call builds a new tree; only the parsed file is shared.
  return EngineUtil::readOrUseShipped(path, [&] { return buildFrom(path); });
}

std::shared_ptr<Timeline> timeline(const std::string& path) {
  return EngineUtil::readOrUseShipped(path, [&]() -> std::shared_ptr<Timeline> {
    const XmlFile& file = read(path);
    // A file without a timeline is no error, so it doesn't lead to the shipped file.
    if (!file.root().child("timeline")) return nullptr;
    return std::make_shared<Timeline>(std::make_shared<const TimelineData>(file));
  });
}

Node::Ptr search(std::string_view name, const Node& parent, Fits fits) {
  std::vector<Node::Ptr> level = parent.branch();
  while (!level.empty()) {
    std::vector<Node::Ptr> next;
    for (const auto& node : level) {
      // The type is tested during the search and not on its result, so a nearer node of the same
      // name but another type doesn't hide the wanted one. Among equals on one level the first
      // wins. `parent` itself is not tested.
      if (node->getName() == name && fits(node.get())) return node;
      const auto below = node->branch();
      next.insert(next.end(), below.begin(), below.end());
    }
    level = std::move(next);
  }
  return nullptr;
}

void missing(std::string_view name, const Node& parent, const std::type_info& kind) {
  // Climbs from `parent` itself to the nearest Root, so with one layout inside another the inner
  // file is named. If there is none, the message does without a file.
  const Node* above = &parent;
  while (above && !dynamic_cast<const Root*>(above)) above = above->getParent();
  const std::string file = above ? static_cast<const Root*>(above)->path + ": " : std::string();
  // Searches again for a node of any type, to tell a wrong type from a missing name. If a Button
  // "yesBtn" is wanted and an ImageView has that name, the text says so.
  const auto other = search(name, parent, [](const Node*) { return true; });
  const std::string what = "\"" + std::string(name) + "\"";
  const std::string wanted = kindName(kind);
  const Node* found = other.get();
  throw Error(file + (found ? what + " is a " + kindName(typeid(*found)) + ", not a " + wanted
                            : "there is no " + wanted + " " + what));
}

}  // namespace pv::LayoutFile
