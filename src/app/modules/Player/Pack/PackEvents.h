// What screens ask of the bag and the equipment, and what the bag tells them.
#pragma once

#include <charconv>
#include <cstdint>
#include <string>
#include <vector>

#include "app/gamedefine/client/EventType.h"
#include "engine/core/Owner.h"

/// Names a stack by the guid of its record, or by the uid of its item model, which is the guid as text.
struct StackId {
  StackId(std::int64_t recordGuid = 0) : guid(recordGuid) {}
  StackId(const std::string& uid) { std::from_chars(uid.data(), uid.data() + uid.size(), guid); }

  std::int64_t guid = 0;
};

struct EventType::PackItemUse {
  StackId uid;
  std::int64_t amount = 1;
  // The request has no room for these and no answer, so they are ignored.
  std::vector<std::string> values = {};
  pv::OwnedCallback<> onSuccess = {};
  bool limitCall = false;
};
/// The game has no request for selling, so this is ignored.
struct EventType::PackItemSell {
  std::vector<std::string> uids;
  pv::OwnedCallback<> onSuccess = {};
};
