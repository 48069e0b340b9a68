/*
 * Fills the two settings pages and writes each change straight into `native`, the local copy of
 * the settings. Saving is a separate step: the save button only raises an event. Volume and
 * silence also reach the sound manager at once, so they are heard before anything is saved.
 * Advanced shielding stands apart from the edited data: it is switched by its own request, and its
 * box is then set from the cache.
 */
#include "app/modules/Setting/Components/SettingLayers.h"

#include <algorithm>

#include "app/common/langReader.h"
#include "app/globalvar/AgentConfig.h"
#include "app/globalvar/Settings.h"
#include "app/managers/AlertManager.h"
#include "app/managers/FlowManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Setting/SettingCache.h"
#include "app/modules/Setting/SettingEvents.h"
#include "config/Channels.h"
#include "engine/device/UserSystemManager.h"
#include "engine/widgets/Slider.h"

using EventDispatcher::dispatchEvent;
using langReader::getString;
using SettingConfig::MAX_PLAYER_DISPLAY;

namespace {

// Ties a layout node and its text to the flag it edits. The member pointer works on either copy of
// the settings, so one table serves for reading and writing.
struct Switch {
  const char* node;
  int textId;
  bool SettingData::*value;
};

constexpr Switch BASE_SWITCHES[] = {
    {"savePower", 110369, &SettingData::savePower},
    {"downloadPlaying", 110370, &SettingData::downloadPlaying},
    {"downloadWithoutWifi", 110371, &SettingData::downloadWithoutWifi},
    {"silence", 110372, &SettingData::silence},
};

constexpr Switch SHIELD_SWITCHES[] = {
    {"hidePlayerInfo", 110355, &SettingData::hidePlayerInfo},
    {"hidePlayerTitle", 110356, &SettingData::hidePlayerTitle},
    {"hideWing", 110375, &SettingData::hideWing},
    {"hideTrack", 110378, &SettingData::hideTrack},
    {"hideHalo", 110377, &SettingData::hideHalo},
    {"hideLight", 110376, &SettingData::hideLight},
    {"hideFriendPlayerPet", 110357, &SettingData::hideFriendPlayerPet},
    {"hideEnemyPlayerPet", 110358, &SettingData::hideEnemyPlayerPet},
    {"hideSkillEffect", 110359, &SettingData::hideSkillEffect},
    {"hideFlowerEffect", 110360, &SettingData::hideFlowerEffect},
};

// Returns a reference, so that handlers change the cache itself and not a copy.
SettingData& edited() { return Cache::settingCache().native; }

std::shared_ptr<PVUI::CheckBox> newSwitch(int textId, bool selected, std::function<void(bool)> onChange) {
  return PVUI::newCheckBox(
      {.anchorPoint = PVUI::POINT_LEFT_CENTER,
       .selected = selected,
       .text = getString(textId),
       .style = {.skin = {.bgNormal = "Frame/setting/box.png", .cross = "Frame/setting/tick.png"},
                 .label = {.normal = {.size = 26}},
                 .labelOffset = pv::Point{2, 0}},
       .onChange = [onChange](pv::CheckBox&, bool ticked) { onChange(ticked); }});
}

void setUpSave(const Layout& page) {
  page.setText("save", getString(110364));  // save
  page.onTap("save", [] { dispatchEvent(EventType::SETTING_SAVE_SETTING_REQ); });
}

/// On a phone the SDK reports its logout, and that returns to the login.
void switchAccount() {
  if (settings().platform == pv::Device::Platform::Desktop) return FlowManager::switchAccount();
  auto& sdk = pv::UserSystemManager::getInstance();
  // Where the channel has a user center, that is opened in place of a direct logout.
  if (Channels::hasUserCenter(agentConfig().getRealAgent()))
    sdk.userCenter();
  else
    sdk.logout();
}

// Reads the data and not the boxes, so an edit must be written before this is asked.
bool isAllShielded() {
  return std::ranges::all_of(SHIELD_SWITCHES, [](const Switch& each) { return edited().*each.value; });
}

}  // namespace

// Basic settings

struct SettingBaseLayer::Volume {
  const char* section;
  int textId;
  int SettingData::*value;
  void (*apply)(double);
};

void SettingBaseLayer::setUp() {
  for (const Switch& each : BASE_SWITCHES) {
    const auto edit = [value = each.value](bool ticked) {
      edited().*value = ticked;
      // Silence takes effect immediately; the other switches only change the data here.
      if (value == &SettingData::silence) SoundManager::setIsSilence(ticked);
    };
    ui.setChild(each.node, newSwitch(each.textId, Cache::settingCache().server.*each.value, edit));
  }
  setUpVolume({"music", 110373, &SettingData::musicVolume, SoundManager::setMusicVolume});
  setUpVolume({"sound", 110374, &SettingData::soundVolume, SoundManager::setSoundVolume});
  ui.setText("switchAccount", getString(110368));  // switch account
  ui.onTap("switchAccount", switchAccount);
  setUpSave(ui);
}

void SettingBaseLayer::setUpVolume(const Volume& volume) {
  // Copies `volume`, since the caller passes a temporary that is gone when the slider moves.
  const auto show = [this, volume](int percent) {
    ui.in(volume.section).setText("label", getString(volume.textId, percent));
  };
  const auto slider = ui.in(volume.section).get<pv::Slider>("slider");
  slider->setPercent(Cache::settingCache().server.*volume.value);
  // Reads the percent back from the slider, so that the label agrees with what the slider shows.
  show(slider->getPercent());
  // Attached after the first `setPercent`, so that filling the page does not count as an edit.
  slider->onChange([show, volume](pv::Slider&, int percent) {
    show(percent);
    edited().*volume.value = percent;
    volume.apply(percent);
  });
}

// Shielding

void SettingShieldLayer::setUp() {
  for (const Switch& each : SHIELD_SWITCHES) {
    const auto edit = [this, value = each.value](bool ticked) {
      edited().*value = ticked;
      // One tick can complete or break the full set, so the button's text is worked out again.
      showSelectAll();
    };
    // Kept so that `toggleAll` can set the boxes later.
    boxes_.push_back(newSwitch(each.textId, edited().*each.value, edit));
    ui.setChild(each.node, boxes_.back());
  }
  setUpPlayerNum();
  advanceShield_ = newSwitch(110354, Cache::settingCache().advanceShield,  // advanced shielding
                             [this](bool ticked) { onAdvanceShield(ticked); });
  ui.setChild("advanceShield", advanceShield_);
  showSelectAll();
  ui.onTap("selectAll", [this] { toggleAll(); });
  setUpSave(ui);
}

void SettingShieldLayer::setUpPlayerNum() {
  const auto show = [this] { ui.setText("label", getString(110362, edited().showPlayerNum)); };  // %s players
  show();
  ui.setText("most", MAX_PLAYER_DISPLAY);
  const auto slider = ui.get<pv::Slider>("slider");
  // The factor 100.0 makes this a floating-point division; in integers the fraction would be lost.
  slider->setPercent(100.0 * edited().showPlayerNum / MAX_PLAYER_DISPLAY);
  slider->onChange([show](pv::Slider&, int percent) {
    // With a maximum of 30, 1 percent gives 129 / 100 = 1 player and 50 percent gives 1599 / 100 =
    // 15. Only 0 percent gives 0.
    edited().showPlayerNum = (MAX_PLAYER_DISPLAY * percent + 99) / 100;  // rounded up
    show();
  });
}

void SettingShieldLayer::showSelectAll() {
  ui.setText("selectAll", getString(isAllShielded() ? 110379 : 110363));  // deselect all, select all
}

void SettingShieldLayer::toggleAll() {
  // One box without a tick is enough to tick them all; they are cleared only when all are ticked.
  const bool ticked = !isAllShielded();
  // Writes the data directly, so the result does not depend on `setSelected` calling the change
  // handlers.
  for (const Switch& each : SHIELD_SWITCHES) edited().*each.value = ticked;
  for (const auto& box : boxes_) box->setSelected(ticked);
  showSelectAll();
}

void SettingShieldLayer::onAdvanceShield(bool ticked) {
  // Ends here when the box merely returns to the value in force, so setting it back cannot start
  // another request.
  if (ticked == Cache::settingCache().advanceShield) return;
  if (!ticked) return requestAdvanceShield(false);
  // `std::exchange` returns the old value: the first tick goes on to ask, and another one stops
  // here while the question is open.
  if (std::exchange(isAsking_, true)) return;
  const auto answered = [this](const Alert::Event& answer) {
    // Cleared for either answer, or the question could not be asked again.
    isAsking_ = false;
    if (answer.detail == Alert::ALERT_YES)
      requestAdvanceShield(true);
    else
      showAdvanceShield();
  };
  AlertManager::showDefault({.contentText = getString(110380), .onClose = owned(answered)});  // switch it on?
}

void SettingShieldLayer::requestAdvanceShield(bool isOpen) {
  // The box is read from the cache when the request ends, so it goes back if the request changed
  // nothing.
  dispatchEvent(EventType::SETTING_SET_ADVANCE_SHIELD_REQ,
                {.isOpen = isOpen, .onEnd = owned([this] { showAdvanceShield(); })});
}

void SettingShieldLayer::showAdvanceShield() {
  advanceShield_->setSelected(Cache::settingCache().advanceShield);
}
