/*
 * Picks the window's content from its opening value and passes task lists on to the quest panel.
 */
#include "app/modules/Quest/QuestModule.h"

#include "app/managers/LayerManager.h"
#include "app/modules/Quest/Components/QuestPanel.h"
#include "app/modules/Quest/Components/TianshuModule.h"

QuestModule::QuestModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr QuestModule::_initRealView(const std::any& values) {
  if (valuesOf<Define::QuestTag>(values) != Define::QUEST_TAG_NORMAL) return pv::make<TianshuModule>();
  panel_ = pv::make<QuestPanel>();
  // The list is requested as soon as the panel exists; the answer can reach it because `panel_` is
  // already set.
  panel_->askForList();
  return panel_;
}

void QuestModule::updateTask(Define::QuestClass classType, const std::vector<QuestEntry>& entries) {
  if (panel_) panel_->updateTask(classType, entries);
}
