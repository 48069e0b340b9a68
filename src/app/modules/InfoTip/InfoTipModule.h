#pragma once

#include "app/gamebase/mvc/View.h"

/// A small window that lists the notices. It closes after the last one is tapped.
class InfoTipModule : public View {
 public:
  InfoTipModule();

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
};
