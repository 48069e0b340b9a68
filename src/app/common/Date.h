// A date in local time, read from and written as text.
#pragma once

#include <string>
#include <string_view>

#include "engine/core/Clock.h"

/// Fields out of range are normalised on conversion: April 31 is May 1.
struct Date : pv::Clock::Calendar {
  std::int64_t toSecond() const { return pv::Clock::seconds(*this); }
  Date& toDate(std::int64_t seconds);
  /// The midnight after `seconds`.
  Date& toNextDate(std::int64_t seconds);
  /// Days and minutes since 1970. Days begin at midnight UTC, whatever the time zone.
  std::int64_t ToDay() const;
  std::int64_t ToMin() const;

  // In a format, a run of Y, M, D, h, m or s stands for that field. Text that doesn't match is an error.

  /// Changes only the fields that the format names.
  void parse(std::string_view text, std::string_view format = "YYYY-MM-DD hh:mm:ss");
  std::string asString(std::string_view format = "YYYY-MM-DD hh:mm:ss") const;
};

Date createDate(std::int64_t seconds = pv::Clock::now());
