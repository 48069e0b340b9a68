/*
 * Bridges the change from one scene to the next: a black view covers the screen while a timer
 * fills its bar, and then the new scene starts, directly or through the prologue. Each tick asks
 * whether the scene is far enough along for the next percentage and otherwise holds the bar, for a
 * limited number of ticks. The open view and the first-entry flag sit in one module state that the
 * free functions share. The view leaves its parent before the closing code runs, so whoever hears
 * the completion event no longer finds it open.
 */
#include "app/gamebase/pvui/public/LoadingView.h"

#include "app/common/LayoutUtil.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/map/TmxTileMap.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/SoundManager.h"
#include "app/modules/Login/LoginEvents.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/ViewEvents.h"
#include "config/Scenes.h"
#include "config/Startup.h"
#include "engine/core/Runtime.h"
#include "engine/draw/TextureManager.h"
#include "engine/layout/Timeline.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"
#include "engine/widgets/LoadingBar.h"

namespace UIPublic {
namespace {

constexpr double STEP_SECONDS = 0.5;
constexpr double FIRST_PERCENT = 10;  // each further step doubles it
constexpr int STEPS_OF_PATIENCE = 20;
constexpr const char* PROLOGUE_GROUND = "UI/login/story_back.png";

// The pointer is weak: the view belongs to the layer that shows it, and this state does not keep
// it alive after its removal.
struct State {
  std::weak_ptr<pv::Node> view;
  bool isFirst = false;
};

State& state() { return pv::moduleState<State>(); }

// A view that has been removed but is still held somewhere has no parent and counts as closed.
bool isOpen() {
  const auto view = state().view.lock();
  return view && view->getParent();
}

// A scene without a configuration row leaves the music as it is, but the event is sent all the
// same.
void startScene() {
  if (const SceneRow* scene = scenesReader::getSceneConfig(Cache::mapCache().getCurMapID()))
    SoundManager::playMusic(scene->music);
  EventDispatcher::dispatchEvent(EventType::LOAD_SCENE_COMPLETE);
}

void onClosed() {
  setIsFirstEnter(false);  // a first scene that is so late opens a view of its own
  // One that has outlasted a lost line starts the scene at its end.
  if (ModuleManager::getView(UIMap::PROLOGUE_LAYER)) return;
  PlayerCache& player = Cache::playerCache();
  if (!player.getIsFirstLogin()) return startScene();
  // Cleared before the prologue opens, so that the next loading goes straight to `startScene`. The
  // prologue receives that function, and the completion event waits for it.
  player.setIsFirstLogin(false);
  player.setIsSetFirst();
  openView(UIMap::PROLOGUE_LAYER, {.openType = Define::OPEN_WINDOWS_NORMAL, .isAddAlertBg = true},
           Prologue{startScene});
}

class LoadingView : public pv::ColorLayer {
 public:
  LoadingView() : ColorLayer({0, 0, 0, 255}, {pv::winSize().width + 100, pv::winSize().height + 100}) {}

  void build() override {
    setName("scene_loading");
    // Taps would otherwise reach the map and the buttons that the view hides.
    setTouchListener(
        std::make_shared<pv::TouchListener>(pv::TouchListener{.began = [](pv::Touch&) { return true; }}));
    const pv::Point centre{pv::winSize().width / 2, pv::winSize().height / 2};
    const auto layout = LayoutUtil::getLayoutNode(ResDefine::LOADINGLAYER_LAYOUT_PATH);
    layout->setPosition(centre.x, centre.y - 360);
    addChild(layout);
    bar_ = LayoutUtil::getLayoutChildLoadingBar("Loading_Bar", layout);
    bar_->setPercent(0);
    LayoutUtil::getLayoutChildText("hint", layout)->setString(GameTipsConfig::getNextTip());

    const auto animation = LayoutUtil::getLayoutNode(ResDefine::LOADINGANIM_LAYOUT_PATH);
    animation->setPosition(centre.x - 10, centre.y - 230);
    addChild(animation);
    if (const auto timeline = pv::LayoutFile::timeline(ResDefine::LOADINGANIM_LAYOUT_PATH)) {
      timeline->play(0, /*loop=*/true);
      runAction(timeline);
    }
    schedule([this] { step(); }, STEP_SECONDS);
  }

 private:
  void step() {
    // From an empty bar the steps give 10, 20, 40, 80 and 160, and the fifth, being past 100,
    // closes the view. Without the minimum, doubling 0 would never move the bar.
    const double percent = std::max(FIRST_PERCENT, 2 * bar_->getPercent());
    // Held ticks are counted over the whole life of the view, not per step. Once 20 are used up,
    // each later tick moves on, ready or not.
    if (!isReadyFor(percent) && ++waitedSteps_ <= STEPS_OF_PATIENCE) return;
    bar_->setPercent(percent);
    if (percent <= 100) return;
    pv::TouchDispatch::ignoreHaste();  // who taps on while he waits would hit a button that was hidden
    removeFromParent();
    onClosed();
  }

  bool isReadyFor(double percent) {
    // The login opens the view before the server has named the first scene.
    const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
    if (!scene) return false;
    const bool leadsToPrologue = Cache::playerCache().getIsFirstLogin();
    // The flag lets only the first call that finds a scene request the picture, though this check
    // runs on each tick.
    if (leadsToPrologue && !std::exchange(isPrologueAwaited_, true))
      pv::TextureManager::loadAsync(PROLOGUE_GROUND, shared_from_this(),
                                    [this](const pv::TexturePtr& ground) { prologueGround_ = ground; });
    // Up to 100 a known scene is enough. Only the closing step waits for the painted ground and,
    // at a first login, for the prologue's picture. A scene without a map has no ground to wait
    // for.
    if (percent <= 100) return true;
    const auto& map = scene->getTmxMap();
    return (!map || map->isGroundPainted()) && (!leadsToPrologue || prologueGround_);
  }

  std::shared_ptr<pv::LoadingBar> bar_;
  int waitedSteps_ = 0;
  bool isPrologueAwaited_ = false;
  pv::TexturePtr prologueGround_;
};

}  // namespace

void CreateLoadingView() {
  closeModule(ModuleType::SMALL_MAP);
  EventDispatcher::dispatchEvent(EventType::LOAD_SCENE_START);
  // A second call during a loading still announces the start, but the open view goes on from its
  // present percentage and covers both changes.
  if (isOpen()) return;
  const auto view = pv::make<LoadingView>();
  state().view = view;
  LayerManager::add2LoadingLayer(view);
}

bool isSceneHidden() { return isOpen() || ModuleManager::getView(UIMap::PROLOGUE_LAYER); }

void setIsFirstEnter(bool flag) { state().isFirst = flag; }
bool getIsFirstEnter() { return state().isFirst; }

}  // namespace UIPublic
