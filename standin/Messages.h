#pragma once

#include <vector>

#include "engine/core/Base.h"
#include "engine/net/RecordType.h"

namespace standin {

/// Messages in the order of their arrival, for tests to look at.
struct Messages : std::vector<pv::AnyRecord> {
  template <class Message>
  std::vector<Message> all() const {
    std::vector<Message> found;
    for (const pv::AnyRecord& record : *this)
      if (const auto* message = record.get<Message>()) found.push_back(*message);
    return found;
  }

  /// Throws `pv::Error` if there is none.
  template <class Message>
  Message last() const {
    const auto found = all<Message>();
    if (found.empty()) throw pv::Error(std::string("no ") + Message::TYPE.name + " has arrived");
    return found.back();
  }
};

}  // namespace standin
