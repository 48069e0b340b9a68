#include "config/Resources.h"

#include <charconv>

namespace config {
namespace {

/// "face_{1..3}" stands for three names.
std::vector<std::string> unfold(const std::string& text, const Value& value) {
  const std::size_t open = text.find('{'), dots = text.find("..", open), close = text.find('}', open);
  if (open == text.npos) return {text};
  int first = 0, last = -1;
  if (close != text.npos && dots < close) {
    std::from_chars(&text[open + 1], &text[dots], first);
    std::from_chars(&text[dots + 2], &text[close], last);
  }
  if (last < first) value.fail("\"" + text + "\" counts from nowhere to nowhere");
  std::vector<std::string> all;
  for (int i = first; i <= last; ++i) {
    for (std::string& rest : unfold(text.substr(close + 1), value))
      all.push_back(text.substr(0, open) + std::to_string(i) + rest);
  }
  return all;
}

/// `folder` is empty for paths that stand as they are.
void readNames(const Value& list, const std::string& folder, Resources::Names& names,
               std::set<std::string>& paths) {
  list.eachElement([&](const Value& value) {
    std::string text;
    value.to(text);
    for (const std::string& line : unfold(text, value)) {
      std::string name = line.substr(0, line.find(' '));
      const Resources::Entry entry{.path = folder + name + (name.find('.') == name.npos ? ".png" : ""),
                                   .description = line.substr(std::min(name.size() + 1, line.size()))};
      if (!folder.empty()) name.resize(std::min(name.rfind('.'), name.size()));
      if (!paths.insert(entry.path).second) value.fail("\"" + entry.path + "\" stands there twice");
      if (!names.emplace(name, entry).second) value.fail("\"" + name + "\" stands there twice");
    }
  });
}

}  // namespace

void readValue(const Value& file, Resources& resources) {
  file.eachField([&](const std::string& group, const Value& value) {
    Resources::Group& into = resources.groups[group];
    const std::string folder = group == "files" ? "" : group == "font" ? "font/" : "UI/" + group + "/";
    if (value.isList()) return readNames(value, folder, into.names, resources.paths);
    value.eachField([&](const std::string& kind, const Value& names) {
      if (kind.empty()) return readNames(names, folder, into.names, resources.paths);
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
