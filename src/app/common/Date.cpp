/*
 * Converts between seconds, calendar fields and formatted text. Reading and writing share the
 * table `FIELDS` and walk through the format run by run, where a run is one letter repeated.
 * Formats with a run of unsupported length throw a `pv::Error` in both directions.
 */
#include "app/common/Date.h"

#include "app/common/StringUtil.h"
#include "engine/core/Base.h"

namespace {

// Rounds down, also before 1970, where plain division would round towards zero: for -1 s and a
// unit of 86400 it gives day -1, not 0.
std::int64_t wholes(std::int64_t seconds, std::int64_t unit) {
  return seconds / unit - (seconds % unit < 0 ? 1 : 0);
}

/// The field that a letter stands for, with its range.
struct Field {
  char letter;
  // A pointer to a member, so that one loop can read or write whichever field the letter names.
  int pv::Clock::Calendar::*value;
  int least, most;
};
constexpr Field FIELDS[] = {
    {'Y', &pv::Clock::Calendar::year, 0, 9999}, {'M', &pv::Clock::Calendar::month, 1, 12},
    {'D', &pv::Clock::Calendar::day, 1, 31},    {'h', &pv::Clock::Calendar::hour, 0, 23},
    {'m', &pv::Clock::Calendar::min, 0, 59},    {'s', &pv::Clock::Calendar::sec, 0, 59},
};

const Field* fieldOf(char letter) {
  for (const Field& field : FIELDS)
    if (field.letter == letter) return &field;
  return nullptr;
}

std::size_t runAt(std::string_view format, std::size_t at) {
  const std::size_t end = format.find_first_not_of(format[at], at);
  return (end == format.npos ? format.size() : end) - at;
}

}  // namespace

Date createDate(std::int64_t seconds) { return Date().toDate(seconds); }

Date& Date::toDate(std::int64_t seconds) {
  Calendar::operator=(pv::Clock::calendar(seconds));
  return *this;
}

Date& Date::toNextDate(std::int64_t seconds) {
  toDate(seconds);
  // May go past the end of the month; `toSecond` normalises it. `wday` and `yday` are cleared, not
  // worked out anew.
  day += 1;
  hour = min = sec = wday = yday = 0;
  return *this;
}

std::int64_t Date::ToDay() const { return wholes(toSecond(), 86400); }
std::int64_t Date::ToMin() const { return wholes(toSecond(), 60); }

// Fields are read in order, so those before a faulty one have already changed when the error is
// thrown.
void Date::parse(std::string_view text, std::string_view format) {
  for (std::size_t at = 0; at < format.size();) {
    const Field* field = fieldOf(format[at]);
    const std::size_t run = field ? runAt(format, at) : 1;
    if (field) {
      const bool isYear = field->letter == 'Y';
      // The position in the format is also that in the text, so a field needs as many digits as
      // letters: "5" doesn't fit "DD".
      const auto digits = text.substr(std::min(at, text.size()), run);
      // Signs and blanks are turned down before `toNumber` sees them.
      const auto value =
          digits.find_first_not_of("0123456789") == digits.npos ? StringUtil::toNumber(digits) : std::nullopt;
      if (!(isYear ? run == 2 || run == 4 : run <= 2) || digits.size() != run || !value ||
          *value < field->least || *value > field->most)
        throw pv::Error("CDateTime Format Error!" + std::string(text));
      // Two digits mean a year from 2000 on: "24" becomes 2024.
      this->*field->value = static_cast<int>(*value) + (isYear && run == 2 ? 2000 : 0);
    }
    at += run;
  }
}

std::string Date::asString(std::string_view format) const {
  std::string out;
  for (std::size_t at = 0; at < format.size();) {
    const Field* field = fieldOf(format[at]);
    if (!field) {
      out += format[at++];
      continue;
    }
    const std::size_t run = runAt(format, at);
    const bool isYear = field->letter == 'Y';
    if (!(isYear ? run == 2 || run == 4 : run <= 2)) throw pv::Error("CDateTime Format Error!" + out);
    const int value = this->*field->value;
    // Even a single letter is padded to two digits: "D" gives "05". "YY" turns 2024 into "24".
    out += formatText(isYear && run == 4 ? "%d" : "%02d", isYear && run == 2 ? value % 100 : value);
    at += run;
  }
  return out;
}
