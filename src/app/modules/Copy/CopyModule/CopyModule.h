#pragma once

#include "app/gamebase/mvc/View.h"

/// The view of the dungeon module: a button that asks whether to leave.
class CopyModule : public View {
 public:
  CopyModule();

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
};

/// The view of a kind of dungeon that shows nothing of its own.
class EmptyCopyModule : public View {
 public:
  EmptyCopyModule();

 private:
  pv::Node::Ptr _initRealView(const std::any&) override { return pv::make<pv::Node>(); }
};
