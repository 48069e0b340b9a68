/*
 * Keeps the server's latest worship answer, each new one replacing the old as a whole, beside the
 * configured rules, so that the count and its limit can be read from one place.
 */
#pragma once

#include "app/managers/Cache.h"
#include "config/Worship.h"
#include "schema/binary/worship.h"

/// How often the player has worshipped today.
class FeteSkyCache {
 public:
  void setFeteInfo(const Protos::ServerRepWorshipInfo& info) { info_ = info; }
  const Protos::ServerRepWorshipInfo& getFeteInfo() const { return info_; }
  static const WorshipRules& getFeteConf() { return worshipconfig::get(); }

 private:
  Protos::ServerRepWorshipInfo info_;
};

namespace Cache {
inline FeteSkyCache& feteSkyCache() { return ofRole<FeteSkyCache>(); }
}  // namespace Cache
