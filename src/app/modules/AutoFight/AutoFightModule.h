#pragma once

#include "app/gamebase/mvc/View.h"

class AutoFightUpExpView;

/// The window of the module `AUTO_FIGHT`, which holds the chooser of the hang-up's place. It opens with an
/// `AutoFightOpening`.
class AutoFightModule : public View {
 public:
  AutoFightModule();

  /// Lists the dungeons again.
  void updateView(const std::any&) override;
  /// A switch for whether the automatic fight uses the skill of a slot. The slots 1 to 4 are the bits 1, 2, 4
  /// and 8 of the setting `hangUseSkills`.
  pv::Node::Ptr createSkillToggle(int slotBit);

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;

  std::weak_ptr<AutoFightUpExpView> chooser_;
  int usedSkills_ = 0;
};
