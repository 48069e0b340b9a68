// Who called whom, up to one place in the program.
#pragma once

#include <string>
#include <vector>

namespace pv {

class Traceback {
 public:
  /// From the caller outward, without the nearest `skip`.
  static Traceback here(int skip = 0);
  /// From the inside out: `[game]:0x2f1c in function "LoginController::onShow()"`. With the number a
  /// developer finds the line. Functions of a program that doesn't tell their names have none.
  std::vector<std::string> frames() const;

 private:
  std::vector<void*> places_;
};

}  // namespace pv
