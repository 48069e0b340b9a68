#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/modules/TaskTrace/Layers/TaskTraceGuidePeriodLayer.h"

/// The view of the quest tracker. The main interface hides its node by mode and the map hides the panel in
/// it, so the tracker is seen only while both allow it.
class TaskTraceModule : public View {
 public:
  TaskTraceModule();

  TaskTraceGuidePeriodLayer& panel() const { return *panel_; }

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;

  std::shared_ptr<TaskTraceGuidePeriodLayer> panel_;
};
