/*
 * Hosts the place chooser in the window layer and builds switches for the skills of the automatic
 * fight. The opening values decide whether the host gets a chooser or stays empty. The host owns
 * the chooser and the module holds it weakly, so an update finds it only while it lives.
 */
#include "app/modules/AutoFight/AutoFightModule.h"

#include <bit>

#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/modules/AutoFight/AutoFightEvents.h"
#include "app/modules/AutoFight/Components/AutoFightUpExpView.h"
#include "app/modules/Setting/SettingCache.h"
#include "app/modules/Skill/SkillCache.h"
#include "engine/widgets/ImageView.h"

using namespace pv;

AutoFightModule::AutoFightModule() { setLayer(LayerManager::layers().windowLayer); }

Node::Ptr AutoFightModule::_initRealView(const std::any& values) {
  const auto host = make<Node>();
  if (valuesOf<AutoFightOpening>(values).index != AutoFightOpening::PLACE_CHOOSER) return host;
  const auto chooser = make<AutoFightUpExpView>();
  host->addChild(chooser);
  chooser_ = chooser;
  return host;
}

void AutoFightModule::updateView(const std::any&) {
  if (const auto chooser = chooser_.lock()) chooser->listDungeons();
}

// Takes exactly one set bit, whose position gives the slot: 4 has two trailing zeros, so it is
// slot 3. An empty slot is greyed and takes no touches.
Node::Ptr AutoFightModule::createSkillToggle(int slotBit) {
  const SkillCache& skills = Cache::skillCache();
  const int slot = std::countr_zero(static_cast<unsigned>(slotBit)) + 1;
  const LearnedSkill* skill = skills.getSkillDataBySoltId(slot, skills.gtCurColumnID());
  const auto toggle = make<ImageView>();
  toggle->setSource(ResDefine::getSkillPath(skill ? skill->icon : 0));
  toggle->setDiscolored(!skill || (usedSkills_ & slotBit) == 0);
  toggle->setTouchEnabled(skill != nullptr);
  toggle->onClick(owned([this, slotBit](Widget& self) {
    // The exclusive or flips this slot alone: 5 with bit 4 becomes 1, and the next tap restores 5.
    usedSkills_ ^= slotBit;
    self.setDiscolored((usedSkills_ & slotBit) == 0);
    Cache::settingCache().native.hangUseSkills = usedSkills_;
  }));
  return toggle;
}
