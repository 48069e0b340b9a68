/*
 * Loads an XML file as a tree and turns its attributes into checked numbers, with errors that
 * begin with file and line. The constructor checks the file as a whole, so a finished object has
 * the expected root and a bounded depth and number of tags. The raw text is kept beside the tree
 * because line numbers are counted in it.
 */
#include "engine/files/Xml.h"

#include <charconv>

#include "engine/files/EngineUtil.h"

namespace pv {
namespace {

constexpr std::string_view gaps = " ,\t\r\n";
constexpr Range fileBytes{0, 8 << 20}, depthOfTags{0, 32}, tagCount{0, 10'000};

/// Checks the tree without recursion, so that its readers may use recursion.
class TreeCheck : public pugi::xml_tree_walker {
 public:
  explicit TreeCheck(const XmlFile& file) : file_(file) {}

  bool for_each(pugi::xml_node& node) override {
    if (node.type() != pugi::node_element) return true;
    file_.at(node, [&] {
      depthOfTags.check(depth(), "the depth of nesting");
      tagCount.check(++tags_, "the number of tags");
    });
    return true;
  }

 private:
  const XmlFile& file_;
  int tags_ = 0;
};

}  // namespace

XmlFile::XmlFile(std::string path, const char* root) : path_(std::move(path)) {
  if (EngineUtil::resourcePath(path_).empty()) throw Error(path_ + ": there is no such file");
  // The size is checked before the file is read, so an oversized one is never loaded into memory.
  fileBytes.check(EngineUtil::size(path_), path_ + ": the size");
  text_ = EngineUtil::read(path_);
  const auto result = document_.load_buffer(text_.data(), text_.size());
  if (!result) throw Error(where(result.offset) + result.description());
  if (std::string_view(this->root().name()) != root)
    throw error(this->root(), "the file must begin with <" + std::string(root) + ">");
  TreeCheck check(*this);
  document_.traverse(check);
}

std::string XmlFile::where(std::ptrdiff_t offset) const {
  const auto end =
      text_.begin() + std::clamp<std::ptrdiff_t>(offset, 0, static_cast<std::ptrdiff_t>(text_.size()));
  return path_ + ", line " + std::to_string(1 + std::count(text_.begin(), end, '\n')) + ": ";
}

Error XmlFile::error(pugi::xml_node at, const std::string& what) const {
  return Error(where(at.offset_debug()) + what);
}

std::vector<double> XmlFile::numbers(pugi::xml_node node, const char* attribute, std::size_t count,
                                     Range range) const {
  const std::string_view text = node.attribute(attribute).value();
  std::vector<double> numbers;
  std::size_t from = text.find_first_not_of(gaps);
  for (; from != text.npos; from = text.find_first_not_of(gaps, from)) {
    const std::size_t end = std::min(text.find_first_of(gaps, from), text.size());
    double number = 0;
    const auto [stop, fault] = std::from_chars(text.data() + from, text.data() + end, number);
    // A break leaves `from` at the bad word, which the test after the loop takes as failure. So
    // "30 12px" fails, and so do "inf" and "nan", which from_chars accepts.
    if (fault != std::errc() || stop != text.data() + end || !std::isfinite(number)) break;
    numbers.push_back(at(node, [&] { return range.check(number, attribute); }));
    from = end;
  }
  if (from != text.npos || numbers.size() != count) {
    throw error(node, std::string(attribute) + "=\"" + std::string(text) + "\" must be " +
                          (count == 1 ? "a number" : std::to_string(count) + " numbers"));
  }
  return numbers;
}

double XmlFile::number(pugi::xml_node node, const char* attribute, double otherwise, Range range) const {
  // An attribute that is present but empty throws, since one number is expected. `otherwise` is
  // not checked against `range`.
  return node.attribute(attribute) ? numbers(node, attribute, 1, range).front() : otherwise;
}

}  // namespace pv
