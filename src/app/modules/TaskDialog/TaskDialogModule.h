#pragma once

#include "app/gamebase/mvc/View.h"
#include "app/managers/LayerManager.h"
#include "app/modules/TaskDialog/TaskDialogLayer.h"

/// Holds the dialog's window on the message layer. It opens with a `TaskTalkToNpc`.
class TaskDialogModule : public View {
 public:
  TaskDialogModule() { setLayer(LayerManager::layers().messageLayer); }

  /// Null while the dialog is closed.
  std::shared_ptr<TaskDialogLayer> getDialogLayer() const {
    return std::static_pointer_cast<TaskDialogLayer>(getRealView());
  }

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override {
    return pv::make<TaskDialogLayer>(valuesOf<EventType::TaskTalkToNpc>(values));
  }
};
