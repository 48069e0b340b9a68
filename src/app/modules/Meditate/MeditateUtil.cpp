/*
 * Shows up to 24 whole hours as a clock and more as days rounded up: 90000 seconds are 25 hours,
 * and (25 + 23) / 24 gives 2.
 */
#include "app/modules/Meditate/MeditateUtil.h"

#include "app/common/CountDownUtil.h"
#include "app/common/langReader.h"

std::string MeditateUtil::secondsConvert(std::int64_t seconds) {
  const std::int64_t hours = seconds / 3600;
  if (hours > 24) return langReader::getString(111817, (hours + 23) / 24);  // %s days
  return CountDownUtil::formatTime(seconds * 1000, hours > 0 ? "hh:mm:ss" : "mm:ss");
}
