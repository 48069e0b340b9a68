#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/modules/Activity/ActivityInfo.h"

/// A gift package that the player earns again and again: what it holds, how many wait, or how far the next
/// one is. It follows the progress by itself.
class PackageRow : public Component {
 public:
  static constexpr pv::Size SIZE{724, 400};
  explicit PackageRow(ActivityPtr activity) : activity_(std::move(activity)) {}

 private:
  struct Condition {
    Proto::Public::EActiveTemplate5ConditionType type;
    std::shared_ptr<PVUI::Label> label;  // how far the player is
  };

  void setUp() override;
  void entered() override;
  void exited() override;
  void onProgress(const Proto::Public::SActiveMsg& message);
  void addLabels();
  void addSpent();
  void show(const pv::Json& progress);
  bool isConsume() const { return activity_->code == EActiveType::EActiveTypeGetConsumePackageReward; }

  ActivityPtr activity_;
  std::vector<Condition> conditions_;
  std::shared_ptr<UIPublic::PictureButton> claim_;
  std::shared_ptr<PVUI::Label> count_, spent_;
  std::shared_ptr<PVUI::Button> shop_;
};
