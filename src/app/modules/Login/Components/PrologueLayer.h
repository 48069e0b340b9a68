// The story that leads a new role to the first scene, told line by line.
#pragma once

#include "app/gamebase/mvc/View.h"

/// A touch shows all that is left, another one ends it; so does waiting.
class PrologueLayer : public View {
 public:
  PrologueLayer();

 protected:
  /// With a `Prologue`.
  pv::Node::Ptr _initRealView(const std::any& values) override;

 private:
  void showPrologue();
  void nextLine();
  void createLine(std::string_view text, double y);
  void allShow();
  void every(double seconds, void (PrologueLayer::*step)());
  void countDown();
  void close();

  std::function<void()> endCallback_;
  pv::Node::Ptr lines_, continue_;
  pv::Timer timer_;
  std::size_t shown_ = 0;
  int countdown_ = 5;
  bool closing_ = false;
};
