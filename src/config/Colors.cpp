/*
 * Looks up text colours by name and item grades by number in one shared table. Both queries return
 * references into it, and both replace an unknown request by a usable entry.
 */
#include "config/Colors.h"

#include "config/Table.h"

namespace ColorStyle {
namespace {

struct Colors {
  static constexpr const char* FILE = "tables/colors.json";
  std::map<std::string, std::string> styles;
  std::vector<Grade> grades;
};

void readFields(config::Fields& field, Colors& colors) {
  field("styles", colors.styles);
  field("grades", colors.grades);
}

}  // namespace

static void readFields(config::Fields& field, Grade& grade) {
  field("name", grade.name);
  field("style", grade.style);
  field("outline", grade.outline);
}

// The fallback entry is looked up only for a missing key. It has to be in the table, since `at`
// throws without it.
const std::string& get(std::string_view key) {
  const auto& styles = config::record<Colors>().styles;
  const auto found = styles.find(std::string(key));
  return found == styles.end() ? styles.at("text_normal1") : found->second;
}

const Grade& grade(int grade) {
  const auto& grades = config::record<Colors>().grades;
  // With seven grades, 9 becomes 6 and -1 becomes 0.
  return grades.at(static_cast<std::size_t>(std::clamp(grade, 0, static_cast<int>(grades.size()) - 1)));
}

}  // namespace ColorStyle
