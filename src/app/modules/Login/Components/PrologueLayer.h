// The story that a new role reads before its first scene, line by line.
#pragma once

#include "app/gamebase/mvc/Screen.h"

/// Opens with a `Prologue`. A tap shows all remaining lines; a second tap, or a count-down, closes it.
class PrologueLayer : public Screen {
 public:
  PrologueLayer();

 private:
  void setUp(const std::any& values) override;
  void showPrologue();
  void nextLine();
  void createLine(std::string_view text, double y);
  void allShow();
  void countDownToClose();
  void close();

  std::function<void()> endCallback_;
  pv::Timer timer_;
  std::size_t linesShown_ = 0;
  int ticksLeft_ = 5;  // after the last line
  bool closing_ = false;
};
