/*
 * Builds the settings window with its two pages and decides what happens to the edits when it
 * closes. The pages work on the native copy; closing compares it with the copy in force and asks
 * the player if they differ. Yes sends a save request through the event dispatcher, no puts the
 * old settings back.
 */
#include "app/modules/Setting/SettingModule.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/LayerStack.h"
#include "app/gamebase/pvui/public/WindowWithTabbar.h"
#include "app/managers/AlertManager.h"
#include "app/managers/LayerManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/Setting/Components/SettingLayers.h"
#include "app/modules/Setting/SettingCache.h"
#include "app/modules/Setting/SettingEvents.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;

namespace {

// Tabs count from 1 in the order of the layers in _initRealView, so 2 opens the window on the
// shielding page.
constexpr int SHIELD_TAB = 2;

/// Also undoes the sound settings, which the window applies at once.
void discardEdits() {
  // The keys are compared before the copy at the end, which makes both sides equal. In the other
  // order no sound setting would count as changed, and the edited volume would go on playing.
  SettingCache& cache = Cache::settingCache();
  if (cache.checkChangedByKey("silence")) SoundManager::setIsSilence(cache.server.silence);
  if (cache.checkChangedByKey("musicVolume")) SoundManager::setMusicVolume(cache.server.musicVolume);
  if (cache.checkChangedByKey("soundVolume")) SoundManager::setSoundVolume(cache.server.soundVolume);
  cache.setNative2Server();
}

// An answer that is neither yes nor no leaves the window open and the edits untouched.
void onAnswer(const Alert::Event& answer) {
  if (answer.detail == Alert::ALERT_YES)
    dispatchEvent(EventType::SETTING_SAVE_SETTING_REQ);
  else if (answer.detail == Alert::ALERT_NO)
    discardEdits();
  else
    return;
  // Closes without waiting for the server. The edits stay in the native copy, where the proxy
  // finds them when the reply comes.
  closeModule(ModuleType::SETTING);
}

}  // namespace

SettingModule::SettingModule() { setLayer(LayerManager::layers().windowLayer); }

pv::Node::Ptr SettingModule::_initRealView(const std::any&) {
  const auto pages = PVUI::newLayerStack(
      {.x = 163,
       .y = 28,
       .layers = {{getString(110351), [] { return pv::make<SettingBaseLayer>(); }},       // basic
                  {getString(110352), [] { return pv::make<SettingShieldLayer>(); }}}});  // shielding
  const auto window = UIPublic::newWindowWithTabbar(
      {.winParams = {.width = 724,
                     .height = 790,
                     .title = getString(110350),  // settings
                     .onClose = [this] { askToClose(); }},
       .tabbarParams = {.dataProvider = pages->toDataProvider(), .selectedIndex = SHIELD_TAB},
       .onChange = [pages](const UIPublic::TabChange& tab) { pages->setSelectedIndex(tab.place()); }});
  window->addChild(pages);
  return window;
}

void SettingModule::askToClose() {
  // Without edits there is nothing to ask, so the window closes at once.
  if (Cache::settingCache().checkChanged() == 0) return closeModule(ModuleType::SETTING);
  AlertManager::show({.title = getString(100040),        // notice
                      .contentText = getString(110367),  // save the changes?
                      .yes_no = true,
                      .mask = true,
                      .onClose = owned([](const Alert::Event& answer) { onAnswer(answer); })});
}
