/*
 * Turns the text of one schema into a `File` by recursive descent. The text is first cut into
 * tokens, and remarks go straight into the `File` by line; then the parser walks the tokens with
 * one index, `at_`, that all its methods share. Line ends stay among the tokens, so each method
 * has to choose between looking past them and stopping at them. The first fault is thrown and ends
 * the reading. Type names are left unresolved here.
 */
#include <algorithm>
#include <cctype>
#include <set>
#include <string_view>

#include "Schema.h"

namespace schemac {
namespace {

// The text alone tells the sort of a token: a quoted text keeps its quotes, so "}" in quotes is
// not mistaken for the sign.
struct Token {
  std::string text;
  int line;
};

// The space keeps it apart from any word in the text, since a word token cannot hold one.
const std::string END = "the end";

bool isWord(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }
bool isNumber(const std::string& text) {
  return !text.empty() && (std::isdigit(static_cast<unsigned char>(text[0])) || text[0] == '-');
}
bool isName(const std::string& text) { return !text.empty() && isWord(text[0]) && !isNumber(text); }

/// Words, numbers, texts and signs. A line end is a token, too, since it separates the items of a list.
std::vector<Token> tokensOf(const std::string& text, File& file) {
  std::vector<Token> tokens;
  int line = 1;
  for (std::size_t i = 0; i < text.size();) {
    const char c = text[i];
    // Moves the shared `i` over all characters that belong and returns them, possibly none.
    const auto take = [&](auto belongs) {
      const std::size_t begin = i;
      while (i < text.size() && belongs(text[i])) ++i;
      return text.substr(begin, i - begin);
    };
    if (c == '\n') {
      // The token gets the number of the line it ends; the count goes up afterwards.
      tokens.push_back({"\n", line++});
      ++i;
    } else if (std::isspace(static_cast<unsigned char>(c))) {
      ++i;
    } else if (c == '#') {
      const std::string remark = take([](char next) { return next != '\n'; });
      // Nothing before it on its line makes a remark a heading. For a bare `#` the search finds
      // nothing, and the `min` turns that into an empty text where `substr` would throw.
      const bool alone = tokens.empty() || tokens.back().text == "\n";
      (alone ? file.headings : file.remarks)[line] =
          remark.substr(std::min(remark.find_first_not_of("# "), remark.size()));
    } else if (isNumber(text.substr(i, 1)) && text.compare(i, 2, "->") != 0) {
      // The first character is taken by hand because it may be a minus, which `isWord` refuses.
      // Points and letters pass here, so `1.5` can be a start value; `number` is stricter.
      ++i;
      tokens.push_back({c + take([](char next) { return isWord(next) || next == '.'; }), line});
    } else if (isWord(c)) {
      tokens.push_back({take(isWord), line});
    } else if (c == '"') {
      ++i;
      // There are no escapes: a text runs to the next quote and must end on its own line.
      const std::string inside = take([](char next) { return next != '"' && next != '\n'; });
      if (i == text.size() || text[i] != '"') throw Fault{line, "the text \"" + inside + " has no end"};
      ++i;
      tokens.push_back({'"' + inside + '"', line});
    } else if (text.compare(i, 2, "->") == 0) {
      tokens.push_back({"->", line});
      i += 2;
    } else if (std::string_view("{}()[],:=").find(c) != std::string_view::npos) {
      tokens.push_back({std::string(1, c), line});
      ++i;
    } else {
      throw Fault{line, std::string("'") + c + "' has no meaning here"};
    }
  }
  // This last token stops `peek`, and since `take` refuses it, `at_` stays inside the vector.
  tokens.push_back({END, line});
  return tokens;
}

class Parser {
 public:
  // Reads the whole text at once, so a `Parser` that exists has succeeded. `take` moves the result
  // out and is meant for one call.
  Parser(const std::string& path, const std::string& text) {
    file_.path = path;
    tokens_ = tokensOf(text, file_);
    expect("layer");
    const std::string layer = name();
    if (layer != "binary" && layer != "remote") fail("the layer is binary or remote, not '" + layer + "'");
    file_.remote = layer == "remote";
    while (peek() != END) statement();
  }
  File take() { return std::move(file_); }

 private:
  [[noreturn]] void fail(const std::string& text) { throw Fault{line(), text}; }
  int line() {
    peek();
    return tokens_[at_].line;
  }

  // Moves `at_` past line ends for good, even if the caller takes nothing afterwards.
  const std::string& peek() {
    while (tokens_[at_].text == "\n") ++at_;
    return tokens_[at_].text;
  }
  /// Takes the token if it stands here, on the same line.
  bool follows(const std::string& token) {
    if (tokens_[at_].text != token) return false;
    ++at_;
    return true;
  }
  // Unlike `follows`, it looks beyond line ends, and they stay skipped even when it returns false.
  bool accept(const std::string& token) {
    peek();
    return follows(token);
  }
  void expect(const std::string& token) {
    if (!accept(token)) fail("'" + token + "' should stand where '" + peek() + "' does");
  }
  std::string take(bool (*fits)(const std::string&), const std::string& what) {
    const std::string token = peek();
    // `END` needs its own test: it starts with a letter and would pass as a name.
    if (!fits(token) || token == END) fail(what + " should stand where '" + token + "' does");
    ++at_;
    return token;
  }
  std::string name() { return take(isName, "a name"); }
  std::int64_t number() {
    const std::string text = take(isNumber, "a number");
    try {
      std::size_t read = 0;
      // `stoll` throws on a lone minus or a value beyond 64 bits. It stops early at `1.5`, with
      // `read` 1 of 3, so the length is compared, too.
      const std::int64_t value = std::stoll(text, &read);
      if (read == text.size()) return value;
    } catch (const std::exception&) {
    }
    fail("'" + text + "' is no whole number");
  }

  /// Named items up to `end`, separated by commas or line ends.
  template <class Item, class Read>
  std::vector<Item> items(const std::string& end, Read read) {
    std::vector<Item> list;
    while (!accept(end)) {
      if (peek() == END) fail("'" + end + "' is missing at the end");
      // Noted before `read` moves on, so an item that spans lines counts from its first one. The
      // readers therefore leave `line` at 0.
      const int first = line();
      Item item = read();
      item.line = first;
      if (std::ranges::find(list, item.name, &Item::name) != list.end()) {
        throw Fault{first, item.name + " stands twice in one list"};
      }
      list.push_back(std::move(item));
      // The line end is tried first because `accept` would swallow it. A comma before `end` is
      // allowed; at `END` the loop goes round once more to report the missing sign.
      if (follows("\n") || accept(",") || peek() == end || peek() == END) continue;
      fail("a comma or a line end is missing before '" + peek() + "'");
    }
    return list;
  }

  void statement() {
    const int first = line();
    const std::string word = name();
    if (word == "use") {
      const std::string path =
          take([](const std::string& text) { return text[0] == '"'; }, "a file name in quotes");
      file_.uses.push_back({path.substr(1, path.size() - 2), first});
    } else if (word == "system" && !file_.remote) {
      // Holds for all definitions that follow, until the next such statement.
      scope_ = name();
      file_.systems.push_back({scope_, first, number()});
    } else if (word == "namespace" && file_.remote) {
      scope_ = name();
      static const std::set<std::string> known = {"Public", "Game", "BroadCast", "Command"};
      if (!known.contains(scope_))
        throw Fault{first, "the namespaces are Public, Game, BroadCast and Command"};
    } else {
      // A `system` in a remote file or a `namespace` in a binary one lands here, too, and is
      // refused as an unknown word.
      definition(word, first);
    }
  }

  void definition(const std::string& word, int first) {
    static const std::map<std::string, Definition::Kind> kinds = {{"enum", Definition::Enum},
                                                                  {"record", Definition::Record},
                                                                  {"message", Definition::Message},
                                                                  {"sequence", Definition::Sequence},
                                                                  {"dictionary", Definition::Dictionary},
                                                                  {"interface", Definition::Interface}};
    const auto kind = kinds.find(word);
    if (kind == kinds.end() || (!file_.remote && kind->second != Definition::Message)) {
      throw Fault{first,
                  "'" + word + "' begins nothing in the " + (file_.remote ? "remote" : "binary") + " layer"};
    }
    if (scope_.empty())
      throw Fault{first, std::string("a ") + (file_.remote ? "namespace" : "system") + " must come first"};
    // Braces evaluate from left to right, which makes the name be read before what follows it.
    // `file` stays null and has to be set before `write`, which reads it through the definitions.
    Definition d{kind->second, name(), scope_, first, nullptr};
    switch (d.kind) {
      case Definition::Enum:
        expect("{");
        d.members = items<Member>("}", [&] { return Member{name(), 0, number()}; });
        break;
      case Definition::Message:
        d.number = number();
        // A message is a record with a number and this mark in front, hence the fall into the next
        // case.
        d.repeatable = follows("repeatable");
        [[fallthrough]];
      case Definition::Record: {
        const bool unsent = follows("unsent");
        expect("{");
        d.fields = items<Field>("}", [&] { return field(); });
        // `unsent` before the brace marks every field; `|=` keeps a field's own mark.
        for (Field& field : d.fields) field.unsent |= unsent;
        break;
      }
      case Definition::Sequence:
        expect("[");
        d.fields = {{"element", first, type()}};
        expect("]");
        break;
      case Definition::Dictionary:
        expect("{");
        d.fields = {{"key", first, type()}};
        expect(":");
        d.fields.push_back({"value", first, type()});
        expect("}");
        break;
      case Definition::Interface:
        expect("{");
        d.operations = items<Operation>("}", [&] { return operation(); });
    }
    // Held by pointer so that its address survives growth of the vector and moves of the `File`;
    // `TypeUse::definition` points to it.
    file_.definitions.push_back(std::make_unique<Definition>(std::move(d)));
  }

  Operation operation() {
    Operation operation{name(), 0, number()};
    operation.repeatable = follows("repeatable");
    expect("(");
    operation.arguments = items<Field>(")", [&] { return field(); });
    // Looking for `->` may skip the line end that separates this operation from the next, and
    // `items` would then miss it. So the position is put back if there are no results.
    const std::size_t before = at_;
    if (accept("->")) {
      expect("(");
      operation.results = items<Field>(")", [&] { return field(); });
    } else {
      at_ = before;  // the line end behind it separates
    }
    return operation;
  }

  Field field() {
    Field field{name(), 0, type()};
    // Any one token will do, and a quoted text keeps its quotes for the C++. The marks must follow
    // on the same line, `unsent` before `secret`.
    if (follows("=")) field.start = take([](const std::string&) { return true; }, "a start value");
    field.unsent = follows("unsent");
    field.secret = follows("secret");
    return field;
  }

  TypeUse type() {
    if (accept("[")) {
      // Each bracket adds one on the way out: `[[int]]` gives the name `int` with `lists` 2.
      TypeUse element = type();
      expect("]");
      ++element.lists;
      return element;
    }
    const int first = line();
    return {name(), 0, first};
  }

  File file_;
  std::vector<Token> tokens_;
  std::size_t at_ = 0;
  std::string scope_;
};

}  // namespace

File parse(const std::string& path, const std::string& text) { return Parser(path, text).take(); }

}  // namespace schemac
