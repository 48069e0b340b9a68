/*
 * Puts the skill window into the window layer and centres its content. The cast in `content`
 * relies on `_initRealView` building a SkillLyaerView.
 */
#include "app/modules/Skill/SkillModule.h"

#include "app/managers/LayerManager.h"
#include "app/modules/Skill/Components/SkillLyaerView.h"

SkillModule::SkillModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr SkillModule::_initRealView(const std::any&) {
  const auto view = pv::make<SkillLyaerView>();
  Layout(view).centre();
  return view;
}

SkillLyaerView* SkillModule::content() const { return static_cast<SkillLyaerView*>(getRealView().get()); }
