#include "config/Resources.h"

#include <sstream>

namespace config {
namespace {

/// `folder` is empty for paths that stand as they are.
void readNames(const Value& list, const std::string& folder, Resources::Names& names) {
  list.eachElement([&](const Value& value) {
    std::string text, name, word;
    value.to(text);
    std::istringstream words(text);
    words >> name;
    Resources::Entry entry;
    while (words >> word) {
      std::istringstream size(word);
      char x = 0;
      double width = 0, height = 0;
      if (size >> width >> x >> height && x == 'x' && size.eof())
        entry.width = width, entry.height = height;
      else
        entry.kind = word;
    }
    const std::size_t ending = name.rfind('.');
    entry.path = folder + name + (ending == name.npos ? ".png" : "");
    if (!folder.empty()) name.resize(std::min(ending, name.size()));
    if (!names.emplace(name, entry).second) value.fail("\"" + name + "\" stands there twice");
  });
}

}  // namespace

void readValue(const Value& file, Resources& resources) {
  file.eachField([&](const std::string& group, const Value& value) {
    Resources::Group& into = resources.groups[group];
    const std::string folder = group == "files" ? "" : group == "font" ? "font/" : "UI/" + group + "/";
    if (value.isList()) return readNames(value, folder, into.names);
    value.eachField([&](const std::string& kind, const Value& names) {
      readNames(names, group == "font" ? folder : folder + kind + "/", into.subs[kind]);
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
