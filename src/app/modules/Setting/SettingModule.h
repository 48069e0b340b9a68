#pragma once

#include "app/gamebase/mvc/View.h"

/// The settings window. Its two pages edit the local copy, and closing it asks whether to save the edits.
class SettingModule : public View {
 public:
  SettingModule();

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
  void askToClose();
};
