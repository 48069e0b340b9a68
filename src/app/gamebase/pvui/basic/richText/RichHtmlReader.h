// The parser of rich-text markup:
// `<font style={color='#ff0000',size=24}>red</font><br/><img src='UI/public/empty.png'/>`.
// Markup is data and is never executed. Escape text from players with `literal`.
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

/// An attribute value: a number, a text, a boolean, a colour, or a table of values.
class MarkupValue {
 public:
  using Table = std::vector<MarkupField>;
  using Data = std::variant<std::monostate, double, std::string, bool, pv::Color, Table>;

  MarkupValue() = default;
  template <class T>
  requires std::constructible_from<Data, T>
  explicit MarkupValue(T data) : data_(std::move(data)) {}
  /// Parses one value, such as `{name='boat',width=90}`. Throws `Error` for invalid syntax.
  static MarkupValue read(std::string_view text);

  bool has() const { return data_.index() != 0; }
  const Table& table() const;  // empty for all other kinds
  /// A field of a table; an empty value if it is missing. The first unnamed field is "1".
  const MarkupValue& operator[](std::string_view name) const;

  std::optional<double> number() const;
  double number(double fallback) const { return number().value_or(fallback); }
  std::optional<bool> flag() const;
  /// A text or number as display text. Empty if there is no value.
  std::string text() const;
  /// The text without unescaping, for parsing it as markup again.
  const std::string* markup() const { return std::get_if<std::string>(&data_); }
  /// "#rrggbb", a colour, or a table {r, g, b, a}, in which a missing channel is that of `base`.
  std::optional<pv::Color> color(pv::Color base = {}) const;
  /// The value as an asset path; empty if it would escape the game's folders.
  std::string file() const;

 private:
  Data data_;
};
struct MarkupField {
  std::string name;
  MarkupValue value;
};

struct MarkupElement {
  std::string kind;  // the tag's name in lower case; "font" for plain text
  MarkupValue params;
  std::string text = {};  // the displayed text, for kind "font"
};

/// Throws `Error` when the attributes of a tag can't be read.
std::vector<MarkupElement> decodeHtmlText(std::string_view markup);
/// The text without tags, as a fallback for invalid markup.
std::string plainText(std::string_view markup);

struct MarkupTag {
  std::size_t begin, end;
  bool isEnd;  // "</font>", "<br/>"
};
/// The positions of the tags, except those nested inside another tag.
std::vector<MarkupTag> markupTags(std::string_view markup);

/// A factory for `<node creator='name',creatorParams=…/>`. It may return null.
using RichCreator = std::function<pv::Node::Ptr(const MarkupValue& params)>;
void registerRichCreator(const std::string& name, RichCreator creator);
/// Empty for an unknown name.
RichCreator richCreator(const std::string& name);

}  // namespace PVUI
