/*
 * Ties two sliders and two switches to the key-value store. Each control first shows its stored
 * value; a later change is stored and flushed before its effect runs, so that whoever reads the
 * store in response finds the new value.
 */
#include "app/modules/SystemSetup/Components/MusicSetupView.h"

#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Map/MapEvents.h"
#include "engine/files/KeyValueStore.h"
#include "engine/widgets/Slider.h"

namespace Store = pv::KeyValueStore;

namespace {
constexpr int DEFAULT_VOLUME = 50;
}

MusicSetupView::MusicSetupView() : Screen(ResDefine::SETTINGMUSIC_LAYOUT_PATH) {}

void MusicSetupView::setUp(const std::any&) {
  setUpVolume("Slider_1", "musicNum", SoundManager::setMusicVolume);
  setUpVolume("Slider_2", "musicNumm", SoundManager::setSoundVolume);
  setUpSwitch("btn1", "boolNum", [] {  // hide players
    EventDispatcher::dispatchEvent(EventType::MAP_SHIELD_SETTING_CHANGED, {{"showPlayerNum"}});
  });
  setUpSwitch("btn2", "boolNumm", [] { EventDispatcher::dispatchEvent(EventType::SHOW_JOYSTICK); });
  ui.onTap("closeBtn", [this] { closeView(); });
}

void MusicSetupView::setUpVolume(const char* slider, const char* key, void (*apply)(double)) {
  const auto node = ui.get<pv::Slider>(slider);
  // Set before the handler is attached, so that loading the value neither writes it back nor calls
  // apply.
  node->setPercent(static_cast<double>(Store::getInteger(key, DEFAULT_VOLUME)));
  node->onChange([key, apply](pv::Slider&, int percent) {
    Store::setInteger(key, percent);
    Store::flush();
    apply(percent);
  });
}

void MusicSetupView::setUpSwitch(const char* button, const char* key, void (*onChange)()) {
  // The handlers keep the bare pointers button and key, which must therefore outlive the view. The
  // string literals passed by setUp do.
  const auto showTick = [this, button, key] {
    ui.in(button).setVisible("btnImg", Store::getBool(key, false));
  };
  showTick();
  // A key that was never stored counts as off, so the first tap stores true.
  ui.onTap(button, [key, showTick, onChange] {
    Store::setBool(key, !Store::getBool(key, false));
    Store::flush();
    showTick();
    onChange();
  });
}
