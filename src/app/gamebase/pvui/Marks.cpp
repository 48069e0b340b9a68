#include "app/gamebase/pvui/Marks.h"

#include "config/Sounds.h"
#include "engine/audio/AudioEngine.h"
#include "engine/core/Runtime.h"

namespace PVUI {

Marks& marks() { return pv::moduleState<Marks>(); }

void playSound(std::string_view key) { pv::AudioEngine::play({.file = Sounds::get(key)}); }
void playClick() { playSound("button"); }

void ButtonEffect::show(pv::Node& node, bool shown) {
  auto sparks = sparks_.lock();
  if (!sparks && shown && marks().newParticleSquare) sparks_ = sparks = marks().newParticleSquare(node);
  if (sparks) sparks->setVisible(shown);
}

}  // namespace PVUI
