// The markup of rich text: `<font style={color='#ff0000',size=24}>red</font><br/><img
// src='UI/public/empty.png'/>`. It is data; nothing in it is run. Players' words enter it through `literal`.
#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/scene/Node.h"

namespace PVUI {

struct MarkupField;

/// What stands behind an attribute's "=": a number, a text, true or false, a colour, or a table of more.
class MarkupValue {
 public:
  using Table = std::vector<MarkupField>;
  using Data = std::variant<std::monostate, double, std::string, bool, pv::Color, Table>;

  MarkupValue() = default;
  template <class T>
  requires std::constructible_from<Data, T>
  explicit MarkupValue(T data) : data_(std::move(data)) {}
  /// One value in the syntax of attributes, `{name='boat',width=90}`; throws `Error` for anything else.
  static MarkupValue read(std::string_view text);

  bool has() const { return data_.index() != 0; }
  const Table& table() const;  // empty for all other kinds
  /// A field of a table; one without a value when there is none. The first unnamed field is "1".
  const MarkupValue& operator[](std::string_view name) const;

  std::optional<double> number() const;
  double number(double fallback) const { return number().value_or(fallback); }
  std::optional<bool> flag() const;
  /// A text for the player, also of a number. Empty without a value.
  std::string text() const;
  /// The text as it stands in the markup, for those who read it as markup again.
  const std::string* markup() const { return std::get_if<std::string>(&data_); }
  /// "#rrggbb", a colour, or a table {r, g, b, a}, in which a missing channel is that of `base`.
  std::optional<pv::Color> color(pv::Color base = {}) const;
  /// A file of the game; empty for names that lead out of its folders.
  std::string file() const;

 private:
  Data data_;
};
struct MarkupField {
  std::string name;
  MarkupValue value;
};

struct MarkupElement {
  std::string kind;  // the tag's name in small letters; "font" for plain text
  MarkupValue params;
  std::string text = {};  // of kind "font", as it is shown
};

/// Throws `Error` when the attributes of a tag can't be read.
std::vector<MarkupElement> decodeHtmlText(std::string_view markup);
/// The words alone, for markup that can't be read.
std::string plainText(std::string_view markup);

struct MarkupTag {
  std::size_t begin, end;
  bool isEnd;  // "</font>", "<br/>"
};
/// Without those that lie inside another.
std::vector<MarkupTag> markupTags(std::string_view markup);

/// Makes the node for `<node creator='name',creatorParams=…/>`, or none.
using RichCreator = std::function<pv::Node::Ptr(const MarkupValue& params)>;
void registerRichCreator(const std::string& name, RichCreator creator);
/// Empty for an unknown name.
RichCreator richCreator(const std::string& name);

}  // namespace PVUI
