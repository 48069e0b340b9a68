#pragma once

#include "app/gamebase/mvc/View.h"

class SkillLyaerView;

/// The skill window. Its content is built anew at each showing, and all its state goes with it.
class SkillModule : public View {
 public:
  SkillModule();

  /// Null while the window is hidden.
  SkillLyaerView* content() const;

 private:
  pv::Node::Ptr _initRealView(const std::any& values) override;
};
