// An XML reader whose errors name file and line. Include it only in .cpp files: the parser's header is large.
#pragma once

#include <pugixml.hpp>

#include "engine/core/Base.h"
#include "engine/core/Limits.h"

namespace pv {

class XmlFile {
 public:
  /// Throws `Error` if the file is missing, invalid, too large or too deep, or its root element is not named
  /// `root`.
  XmlFile(std::string path, const char* root);

  const std::string& path() const { return path_; }
  pugi::xml_node root() const { return document_.document_element(); }
  /// An `Error` whose text is `what` after a prefix like "Map/mapData/1.tmx, line 12: ".
  Error error(pugi::xml_node at, const std::string& what) const;

  /// Returns what `read()` returns, and adds file and line to the `Error` that it throws.
  template <class Read>
  auto at(pugi::xml_node node, const Read& read) const {
    try {
      return read();
    } catch (const Error& wrong) {
      throw error(node, wrong.what());
    }
  }

  /// A numeric attribute, or `otherwise` if it is absent. Throws unless it is a number in `range`.
  double number(pugi::xml_node node, const char* attribute, double otherwise,
                Range range = Limit::number) const;
  /// Numbers separated by spaces or commas. Throws unless there are exactly `count`, all in `range`.
  std::vector<double> numbers(pugi::xml_node node, const char* attribute, std::size_t count,
                              Range range = Limit::number) const;

 private:
  std::string where(std::ptrdiff_t offset) const;

  std::string path_, text_;
  pugi::xml_document document_;
};

}  // namespace pv
