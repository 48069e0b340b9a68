// A stack trace.
#pragma once

#include <string>
#include <vector>

namespace pv {

class Traceback {
 public:
  /// Captures the caller's stack, without the innermost `skip` frames.
  static Traceback here(int skip = 0);
  /// Innermost first: `[game]:0x2f1c in function "LoginController::onShow()"`. The offset leads to the source
  /// line. The name is missing where the program has no symbol for it.
  std::vector<std::string> frames() const;

 private:
  std::vector<void*> places_;
};

}  // namespace pv
