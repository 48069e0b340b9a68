// Reading of XML files that tells file and line of every mistake. For .cpp files only: the parser is large.
#pragma once

#include <pugixml.hpp>

#include "engine/core/Base.h"

namespace pv {

class XmlFile {
 public:
  /// Throws `Error` when the file is missing or broken, or when its root is no `<root>`.
  XmlFile(std::string path, const char* root);

  const std::string& path() const { return path_; }
  pugi::xml_node root() const { return document_.document_element(); }
  /// "Map/mapData/1.tmx, line 12: " and what is wrong there.
  Error error(pugi::xml_node at, const std::string& what) const;

  /// A whole attribute, or `otherwise` without one. Text that is no number is an error.
  double number(pugi::xml_node node, const char* attribute, double otherwise) const;
  /// Several numbers between spaces or commas; an error unless there are `count` of them.
  std::vector<double> numbers(pugi::xml_node node, const char* attribute, std::size_t count) const;

 private:
  std::string where(std::ptrdiff_t offset) const;

  std::string path_, text_;
  pugi::xml_document document_;
};

}  // namespace pv
