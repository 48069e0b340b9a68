/*
 * Turns markup into a flat list of elements and reads their attributes as data. `markupTags` finds
 * where the tags stand, `decodeHtmlText` walks them in order and pairs an opening tag with the
 * next end tag, and `Attributes` parses the text of a tag by recursive descent into a tree of
 * `MarkupValue`. Bad attribute syntax throws `Error`, while looking up a missing field or the
 * wrong kind just gives an empty value. The factories for custom nodes are kept by name in
 * `moduleState`, which `registerRichCreator` and `richCreator` share.
 */
#include "app/gamebase/pvui/basic/richText/RichHtmlReader.h"

#include <charconv>
#include <map>

#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/files/EngineUtil.h"

using namespace pv;

namespace PVUI {
namespace {

// Bounds the recursion between `table` and `value`. The attribute list of a tag is itself the
// first level, so seven braces may nest inside it and the eighth fails.
constexpr int deepest = 8;          // tables within tables
// Compared after each tag, which can add two elements (the text before it and itself), so a list
// may end with 2001. The rest of the markup is then dropped.
constexpr std::size_t most = 2000;  // elements of one markup

bool isBlank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
bool isDigit(char c) { return c >= '0' && c <= '9'; }
bool isLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; }

/// Reads the attributes of a tag.
class Attributes {
 public:
  explicit Attributes(std::string_view text) : text_(text) {}

  // The end mark '\0' stands for the end of the text, and each value needs a name here.
  MarkupValue::Table fields() { return table('\0', false); }
  MarkupValue single() {
    skip();
    MarkupValue found = value();
    skip();
    if (at_ != text_.size()) fail();
    return found;
  }

 private:
  [[noreturn]] void fail() const { throw Error("markup can't be read: \"" + std::string(text_) + "\""); }
  // Gives '\0' behind the end, so the scanning loops stop there without checks of their own.
  char next() const { return at_ < text_.size() ? text_[at_] : '\0'; }
  void skip() {
    while (isBlank(next())) ++at_;
  }
  bool take(std::string_view word) {
    if (!text_.substr(at_).starts_with(word)) return false;
    at_ += word.size();
    return true;
  }
  void expect(char c) {
    skip();
    if (next() != c) fail();
    ++at_;
  }
  std::string_view name() {
    const std::size_t start = at_;
    if (isLetter(next()))
      while (isLetter(next()) || isDigit(next())) ++at_;
    return text_.substr(start, at_ - start);
  }

  MarkupValue::Table table(char end, bool unnamed) {
    if (++depth_ > deepest) fail();
    MarkupValue::Table fields;
    int position = 0;
    // Fields must be parted by blanks or commas: `{1 2}` holds two values, but `{'a''b'}` fails.
    // It starts as true because the first field needs nothing before it.
    for (bool parted = true;;) {
      while (isBlank(next()) || next() == ',') {
        ++at_;
        parted = true;
      }
      if (end == '\0' ? at_ == text_.size() : next() == end) break;
      if (!parted) fail();
      parted = false;
      const std::size_t start = at_;
      std::string key(name());
      skip();
      if (!key.empty() && next() == '=') {
        ++at_;
        skip();
      } else {
        if (!unnamed) fail();
        // The word just read may be the value itself, such as `true`, so go back and let `value`
        // read it again. Only unnamed fields are counted: `{5,a=1,6}` gets the names "1", "a" and
        // "2".
        at_ = start;
        key = std::to_string(++position);
      }
      MarkupValue read = value();
      fields.push_back({std::move(key), std::move(read)});
    }
    // Steps over the closing brace. The outermost list has none.
    if (end) ++at_;
    --depth_;
    return fields;
  }

  MarkupValue value() {
    const char c = next();
    if (c == '\'' || c == '"') return MarkupValue(string());
    if (c == '{') {
      ++at_;
      return MarkupValue(table('}', true));
    }
    if (c == '-' || isDigit(c)) return MarkupValue(number());
    const std::size_t start = at_;
    const std::string_view word = name();
    if (word == "true" || word == "false") return MarkupValue(word == "true");
    // Not a boolean, so the word must be read again as the start of a colour call.
    at_ = start;
    return MarkupValue(color());
  }

  std::string string() {
    // There are no escapes within quotes: the text runs to the next quote of the same sort, and
    // the other sort may stand inside it.
    const std::size_t start = at_ + 1, end = text_.find(text_[at_], start);
    if (end == text_.npos) fail();
    at_ = end + 1;
    return std::string(text_.substr(start, end - start));
  }

  double number() {
    const char* const end = text_.data() + text_.size();
    // `from_chars` doesn't accept the prefix, so it is taken off first: "0x1F" gives 31, and a
    // bare "0x" fails for want of digits.
    if (take("0x") || take("0X")) {
      std::uint64_t whole = 0;
      const auto read = std::from_chars(text_.data() + at_, end, whole, 16);
      finished(read.ptr, read.ec);
      return static_cast<double>(whole);
    }
    const char after = at_ + 1 < text_.size() ? text_[at_ + 1] : '\0';
    // `from_chars` would also accept "-inf" and "-nan"; asking for a digit after the minus keeps
    // such values out of the later arithmetic.
    if (next() == '-' && !isDigit(after)) fail();
    double found = 0;
    const auto read = std::from_chars(text_.data() + at_, end, found);
    finished(read.ptr, read.ec);
    return found;
  }
  void finished(const char* end, std::errc error) {
    if (error != std::errc()) fail();
    at_ = static_cast<std::size_t>(end - text_.data());
  }

  // The two calls are matched as words and mapped to functions here; another name fails.
  Color color() {
    const bool byName = take("PVUI.getColorType");
    if (!byName && !take("PVUI.htmlColor2Rgb")) fail();
    expect('(');
    skip();
    if (next() != '\'' && next() != '"') fail();
    const std::string argument = string();
    expect(')');
    return byName ? getColorType(argument) : htmlColor2Rgb(argument);
  }

  std::string_view text_;
  std::size_t at_ = 0;
  int depth_ = 0;
};

/// One tag, taken apart. "</font>" has no name, nor has "<3>".
struct Tag {
  std::string kind;
  // A view into the markup, which has to outlive the tag.
  std::string_view attributes;

  // Needs a text from '<' to its '>'. The scans have no bounds check, since that last '>' stops
  // them.
  explicit Tag(std::string_view text) {
    std::size_t at = 1;
    while (isBlank(text[at])) ++at;
    const std::size_t start = at;
    if (isLetter(text[at]))
      while (isLetter(text[at]) || isDigit(text[at])) ++at;
    for (const char c : text.substr(start, at - start))
      kind += static_cast<char>(c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c);

    std::size_t end = at;
    if (kind == "font") {
      end = text.find('>', at);
      while (end > at && (isBlank(text[end - 1]) || text[end - 1] == '/')) --end;
    } else {
      // The attributes end at the first slash that has only blanks between it and a '>'. In `<img
      // src='UI/a.png'/>` the slash of the path is passed over because a letter follows. Without
      // such a slash the attributes stay empty.
      for (std::size_t slash = text.find('/', at); slash != text.npos; slash = text.find('/', slash + 1)) {
        std::size_t behind = slash + 1;
        while (isBlank(text[behind])) ++behind;
        if (text[behind] != '>') continue;
        end = slash;
        break;
      }
    }
    attributes = text.substr(at, end - at);
  }
};

MarkupElement plain(std::string_view text) { return {"font", {}, StringUtil::unliteral(text)}; }

MarkupElement element(const Tag& tag, std::string_view content) {
  MarkupElement made{tag.kind, MarkupValue(Attributes(tag.attributes).fields())};
  // Only "font" keeps what stands between its tags; for other kinds it is dropped.
  if (made.kind == "font") made.text = StringUtil::unliteral(content);
  return made;
}

// One lasting empty value, so that `operator[]` can return a reference for a missing field and
// lookups can be chained.
const MarkupValue& nothing() {
  static const MarkupValue value;
  return value;
}

/// Words in an art font, `y` above the line: what `HtmlUtil::formatBMFData` writes.
Node::Ptr artText(const MarkupValue& params) {
  const auto label = newBMFontLabel(
      {.y = params["y"].number(0), .text = params["text"].text(), .style = {.font = params["font"].file()}});
  // The holder takes the label's size without `y`, so the offset shifts the words but doesn't make
  // the element taller.
  const auto holder =
      newNode({.width = label->getContentSize().width, .height = label->getContentSize().height});
  holder->addChild(label);
  return holder;
}

struct Creators {
  std::map<std::string, RichCreator> byName{{"bmf", artText}};
};

}  // namespace

MarkupValue MarkupValue::read(std::string_view text) { return Attributes(text).single(); }

const MarkupValue::Table& MarkupValue::table() const {
  static const Table none;
  const auto* const fields = std::get_if<Table>(&data_);
  return fields ? *fields : none;
}

const MarkupValue& MarkupValue::operator[](std::string_view name) const {
  const Table& fields = table();
  // Searches from the back, so the last of several equal names counts: `{a=1,a=2}` gives 2. The
  // reference points into this value and lives no longer than it.
  const auto found = std::find_if(fields.rbegin(), fields.rend(),
                                  [&](const MarkupField& field) { return field.name == name; });
  return found == fields.rend() ? nothing() : found->value;
}

std::optional<double> MarkupValue::number() const {
  if (const auto* const number = std::get_if<double>(&data_)) return *number;
  return {};
}

std::optional<bool> MarkupValue::flag() const {
  if (const auto* const flag = std::get_if<bool>(&data_)) return *flag;
  return {};
}

std::string MarkupValue::text() const {
  if (const auto found = number()) return numberText(*found);
  return markup() ? StringUtil::unliteral(*markup()) : std::string();
}

std::optional<Color> MarkupValue::color(Color base) const {
  if (const auto* const color = std::get_if<Color>(&data_)) return *color;
  if (markup()) return htmlColor2Rgba(*markup());
  if (table().empty()) return {};
  const auto channel = [&](std::string_view name, std::uint8_t fallback) {
    // Clamped before the narrowing cast: 300 becomes 255 and -5 becomes 0, where the bare cast
    // would wrap or be undefined.
    return static_cast<std::uint8_t>(std::clamp((*this)[name].number(fallback), 0.0, 255.0));
  };
  return Color{channel("r", base.r), channel("g", base.g), channel("b", base.b), channel("a", base.a)};
}

std::string MarkupValue::file() const { return EngineUtil::safePath("", text()); }

// A '>' closes the nearest open '<', so in "1 < 2 <br/>" only the last part is a tag and the first
// '<' stays text. Dropping the tags inside a larger one leaves the list in order and free of
// overlaps, which callers need when they subtract positions.
std::vector<MarkupTag> markupTags(std::string_view markup) {
  std::vector<MarkupTag> tags;
  std::vector<std::size_t> open;
  for (std::size_t at = 0; at < markup.size(); ++at) {
    if (markup[at] == '<') open.push_back(at);
    if (markup[at] != '>' || open.empty()) continue;
    const std::size_t begin = open.back();
    open.pop_back();
    while (!tags.empty() && tags.back().begin > begin) tags.pop_back();  // they lie in this one
    // Both scans stop at the brackets at the latest, even for "<>", as these aren't blank.
    std::size_t first = begin + 1, last = at - 1;
    while (isBlank(markup[first])) ++first;
    while (isBlank(markup[last])) --last;
    tags.push_back({begin, at + 1, markup[first] == '/' || markup[last] == '/'});
  }
  return tags;
}

// `position` is the end of the last tag handled and `pending` an opening tag waiting for its end.
// For `a<font size=9>b</font>`, "a" is added when the opening tag comes, and "b" with size 9 when
// the end tag comes.
std::vector<MarkupElement> decodeHtmlText(std::string_view markup) {
  std::vector<MarkupElement> elements;
  std::optional<Tag> pending;
  std::size_t position = 0;
  const auto text = [&](std::size_t end) {
    if (end > position) elements.push_back(plain(markup.substr(position, end - position)));
  };
  for (const MarkupTag& place : markupTags(markup)) {
    const std::string_view whole = markup.substr(place.begin, place.end - place.begin);
    const Tag tag(whole);
    // Names aren't compared, as "</font>" yields none: the next end tag closes the pending one.
    if (place.isEnd && pending) {
      elements.push_back(element(*pending, markup.substr(position, place.begin - position)));
      pending.reset();
    } else {
      // Pairs don't nest: what stood in the first one is shown without its looks.
      if (pending)
        Log::line("RichHtmlReader.decodeHtmlText, html format error! Auto remove tag:\"" +
                  std::string(whole) + "\"");
      text(place.begin);
      pending.reset();
      if (place.isEnd && !tag.kind.empty())
        elements.push_back(element(tag, ""));
      else if (!place.isEnd && tag.kind.empty())
        elements.push_back(plain(whole));
      else if (!place.isEnd)
        pending = tag;
    }
    position = place.end;
    if (elements.size() >= most) return elements;
  }
  // The rest after the last tag. If an opening tag is still pending, its content is added here as
  // plain text.
  text(markup.size());
  return elements;
}

std::string plainText(std::string_view markup) {
  std::string words;
  std::size_t position = 0;
  // Only the names of the tags are used, so attributes that can't be read don't matter here.
  for (const MarkupTag& place : markupTags(markup)) {
    words += markup.substr(position, place.begin - position);
    if (Tag(markup.substr(place.begin, place.end - place.begin)).kind == "br") words += '\n';
    position = place.end;
  }
  words += markup.substr(position);
  return StringUtil::unliteral(words);
}

void registerRichCreator(const std::string& name, RichCreator creator) {
  moduleState<Creators>().byName[name] = std::move(creator);
}

// Returns a copy, which stays usable if the name is registered anew.
RichCreator richCreator(const std::string& name) {
  const auto& known = moduleState<Creators>().byName;
  const auto found = known.find(name);
  return found == known.end() ? nullptr : found->second;
}

}  // namespace PVUI
