// How a rule says no. Each of these ends the rule at once, so check first and change afterwards.
#pragma once

#include <stdexcept>
#include <string>

#include "engine/net/Record.h"

namespace standin {

/// Thrown by a rule and caught by the server. A remote call fails with `code` and the text. A message is
/// answered with `answer`, if there is one, and with the text as a floating tip, if there is one.
struct Refusal : std::runtime_error {
  /// Codes for remote calls where the client knows no special one.
  enum Code { REFUSED = 1, UNKNOWN_OPERATION, BAD_ARGUMENTS, NOT_IN_GAME, NO_TESTER, SERVER_ERROR };

  explicit Refusal(const std::string& text, int errorCode = REFUSED, pv::AnyRecord errorAnswer = {})
      : std::runtime_error(text), code(errorCode), answer(std::move(errorAnswer)) {}

  int code;
  pv::AnyRecord answer;
};

[[noreturn]] inline void refuse(const std::string& tip, int code = Refusal::REFUSED) {
  throw Refusal(tip, code);
}

/// For requests whose answer has a result field: `refuse(ServerRetRelive{.result = NO_MONEY})`.
template <pv::SchemaRecord Answer>
[[noreturn]] void refuse(Answer answer, const std::string& tip = {}) {
  throw Refusal(tip, Refusal::REFUSED, std::move(answer));
}

/// Refuses unless `condition` holds; the other arguments are those of `refuse`.
template <class Condition, class... Reason>
void require(const Condition& condition, const Reason&... reason) {
  if (!condition) refuse(reason...);
}

}  // namespace standin
