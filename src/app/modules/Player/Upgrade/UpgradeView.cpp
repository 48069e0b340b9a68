/*
 * Plays a sound, shows the new level with four attributes and goes away by itself. The old values
 * come with the opening values, the new ones from the player cache, which must therefore be up to
 * date before the view opens. Tap, timer and a failed connection all end in dismiss.
 */
#include "app/modules/Player/Upgrade/UpgradeView.h"

#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamedefine/client/EventType.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Player/UpgradeEvents.h"
#include "engine/layout/Timeline.h"
#include "engine/scene/Scene.h"

namespace {

constexpr int LEVEL_UP_SOUND = 104100;
constexpr double SECONDS_SHOWN = 2;

// A missing old value means no change: 120 and 150 show as such, but without the 120 both labels
// read 150.
void showChange(const Layout& row, std::optional<int> before, int now) {
  row.setText("numText", before.value_or(now));
  row.setText("nummText", now);
}

}  // namespace

UpgradeView::UpgradeView() : soundId_(SoundManager::playSound(LEVEL_UP_SOUND)) {
  setLayer(LayerManager::layers().eventLayer);
}

pv::Node::Ptr UpgradeView::_initRealView(const std::any& values) {
  const auto info = valuesOf<LevelUpInfo>(values);
  const PlayerCache& player = Cache::playerCache();
  const Layout ui = Layout::load(ResDefine::UPGRADEVIEW_LAYOUT_PATH);

  ui.setText("lvText", info.level);
  const auto level = ui.get("lvText");
  // Follows the width of the level number with a gap of 18, so the level's text must be set first.
  ui.get("rightText")->setPositionX(level->getPositionX() + level->getContentSize().width + 18);
  showChange(ui.in("textNode1"), info.inAttack, player.getPlayerInAttack());
  showChange(ui.in("textNode2"), info.inDefence, player.getPlayerInDefence());
  showChange(ui.in("textNode3"), info.outDefence, player.getPlayerOutDefence());
  showChange(ui.in("textNode4"), info.hp, player.getMaxHp());

  const pv::Size screen = pv::winSize();
  const double lift = screen.height / 14;
  ui.placeAt({0, lift});
  ui.get("Panel_1")->setContentSize(screen);
  // The panel takes taps on the whole screen, so it undoes the lift of its parent: at a height of
  // 1120 the content rises by 80 and the panel sinks by 80.
  ui.get("Panel_1")->setPositionY(-lift);
  ui.onTap("Panel_1", [this] { dismiss(); });
  if (const auto flashing = pv::LayoutFile::timeline(ResDefine::UPGRADEVIEW_LAYOUT_PATH)) {
    flashing->play(0, /*loop=*/true);
    ui.root()->runAction(flashing);
  }
  scheduleOnce(SECONDS_SHOWN, [this] { dismiss(); });
  listen(EventType::SESSION_CONNECT_FAILED, &UpgradeView::dismiss);  // it would cover the question

  const auto root = PVUI::newNode({.width = screen.width, .height = screen.height});
  root->setName("level_up");
  root->addChild(ui.root());
  Layout(root).centre();
  return root;
}

void UpgradeView::dismiss() {
  SoundManager::stopSound(soundId_);
  closeView();
}

// Also stops the sound when the view is destroyed without dismiss.
void UpgradeView::_onRealViewDestroy() { SoundManager::stopSound(soundId_); }
