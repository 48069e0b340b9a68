/*
 * Turns the lists of resource names into entries with a path and a description. readValue picks
 * the folder of each group and subgroup, readNames splits the lines, and unfold first expands the
 * counters in them. The set of paths is shared by all groups and so catches a file listed twice
 * anywhere, while names need to be unique just within their own group or subgroup.
 */
#include "config/Resources.h"

namespace config {
namespace {

constexpr pv::Range lineBytes{0, 512}, counter{0, 1e9}, namesOfALine{1, 1000}, namesOfAll{0, 100'000};

/// "face_{1..3}" stands for three names.
std::vector<std::string> unfold(const std::string& text) {
  // The limit on the length also bounds the recursion, which goes one step deeper for each counter
  // in the line.
  lineBytes.check(text.size(), "the length of a line");
  const std::size_t open = text.find('{'), dots = text.find("..", open), close = text.find('}', open);
  if (open == text.npos) return {text};
  // A missing ".." is caught too, since npos is greater than any position of the brace.
  if (close == text.npos || dots > close) throw pv::Error("\"" + text + "\" counts from nowhere to nowhere");
  const auto number = [&](std::size_t from, std::size_t to) {
    return static_cast<std::int64_t>(counter.parse(text.substr(from, to - from), "a counter"));
  };
  const std::int64_t first = number(open + 1, dots), last = number(dots + 2, close);
  // The rest of the line is unfolded first, then each number is put before each result:
  // "a_{1..2}_{3..4}" gives a_1_3, a_1_4, a_2_3 and a_2_4.
  const std::vector<std::string> rests = unfold(text.substr(close + 1));
  // Checked before the loop, so a huge span fails before it takes memory. A backward one such as
  // {3..1} gives -1 and fails as well.
  namesOfALine.check((last - first + 1) * std::ssize(rests), "the number of names");
  std::vector<std::string> all;
  for (std::int64_t i = first; i <= last; ++i)
    for (const std::string& rest : rests) all.push_back(text.substr(0, open) + std::to_string(i) + rest);
  return all;
}

/// `folder` is empty for paths that stand as they are.
void readNames(const Value& list, const std::string& folder, Resources::Names& names,
               std::set<std::string>& paths) {
  list.eachElement([&](const Value& value) {
    std::string text;
    value.to(text);
    for (const std::string& line : value.at([&] { return unfold(text); })) {
      std::string name = line.substr(0, line.find(' '));
      // In group "login", the line "logo 400x160" becomes the path "UI/login/logo.png" with the
      // description "400x160".
      const Resources::Entry entry{.path = folder + name + (name.find('.') == name.npos ? ".png" : ""),
                                   .description = line.substr(std::min(name.size() + 1, line.size()))};
      // The key drops the extension, so "a.png" and "a.jpg" in one list pass the check of paths
      // but clash as names. Whole paths keep theirs.
      if (!folder.empty()) name.resize(std::min(name.rfind('.'), name.size()));
      if (!paths.insert(entry.path).second) value.fail("\"" + entry.path + "\" stands there twice");
      if (!names.emplace(name, entry).second) value.fail("\"" + name + "\" stands there twice");
      value.at([&] { namesOfAll.check(paths.size(), "the number of all names"); });
    }
  });
}

}  // namespace

void readValue(const Value& file, Resources& resources) {
  file.eachField([&](const std::string& group, const Value& value) {
    // A group that is already there is added to, not replaced.
    Resources::Group& into = resources.groups[group];
    const std::string folder = group == "files" ? "" : group == "font" ? "font/" : "UI/" + group + "/";
    if (value.isList()) return readNames(value, folder, into.names, resources.paths);
    value.eachField([&](const std::string& kind, const Value& names) {
      if (kind.empty()) return readNames(names, folder, into.names, resources.paths);
      // Subgroups of fonts sort the names but add no folder to the path.
      readNames(names, group == "font" ? folder : folder + kind + "/", into.subs[kind], resources.paths);
    });
  });
}

void Resources::each(const std::function<void(const Entry&)>& call) const {
  for (const auto& [name, group] : groups) {
    for (const auto& [key, entry] : group.names) call(entry);
    for (const auto& [kind, names] : group.subs)
      for (const auto& [key, entry] : names) call(entry);
  }
}

}  // namespace config
