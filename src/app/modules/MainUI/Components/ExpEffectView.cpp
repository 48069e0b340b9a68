/*
 * Plays a burst and then moves a light along the experience bar, leg by leg. `show` creates the
 * effect or reuses the running one, then `retarget` sets the goal. From there `ready` plays the
 * burst, whose end calls `move`; a finished leg calls `move` again until the light is at its goal
 * and `fadeOut` removes the node. Meanwhile `report` passes the light's place to the caller
 * whenever it has changed.
 */
#include "app/modules/MainUI/Components/ExpEffectView.h"

#include "app/gamebase/pvui/public/GlobalUtilUI.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ResManager.h"
#include "config/Consts.h"
#include "engine/core/Runtime.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace ExpEffectView {
namespace {

constexpr double FLIGHT_SECONDS = 0.6;  // as long as the burst's file plays

/// The light on the bar. Its origin is the start of the bar.
class Effect : public Node {
 public:
  explicit Effect(const Params& params) : params_(params) {}

  void build() override {
    setName("expEffect");
    setPosition(params_.referPos);
    light_ = make<Node>();
    light_->setPositionX(xOf(params_.oldPercent));
    addChild(light_);
    setUpdate([this](double) { report(); });
  }

  // While the burst or a leg plays, only the goal changes, and the next `move` picks it up. A new
  // effect, or one that is fading, has to begin again with a burst.
  void retarget(double newPercent) {
    toX_ = xOf(newPercent);
    isLevelChange_ = newPercent == 0;
    if (phase_ == Phase::end || phase_ == Phase::fadeOut) ready();
  }

 private:
  enum class Phase { ready, move, fadeOut, end };

  double xOf(double percent) const { return std::clamp(percent, 0.0, 1.0) * params_.width; }

  void report() {
    const double x = light_->getPositionX();
    if (std::exchange(lastX_, x) != x && params_.onPosChange && params_.width > 0)
      params_.onPosChange(x / params_.width);
  }

  void ready() {
    const auto file = [](const char* name) {
      return std::vector{ResManager::getRes(ResType::MAIN_UI, name)};
    };
    phase_ = Phase::ready;
    light_->stopAllActions();
    // A fading effect still has a trail whose last action removes the whole node; dropping the
    // children here cancels that.
    light_->removeAllChildren();
    const Point from = convertToNodeSpace({winSize().width / 2, winSize().height / 2 + 100});
    const auto burst = GlobalUtil::playEffect({.father = shared_from_this(),
                                               .x = from.x,
                                               .y = from.y,
                                               .src = file("exp_effect1"),
                                               .endCallback = owned([this] { move(); })});
    burst->setName("burst");
    burst->runAction(Act::ease(Act::moveTo(FLIGHT_SECONDS, light_->getPosition()), Ease::easeIn(3)));
    GlobalUtil::playEffect({.father = light_, .src = file("exp_effect2")});
    trail_ = GlobalUtil::playEffect({.father = light_, .src = file("exp_effect3"), .isLoop = true});
    trail_->setVisible(false);
  }

  /// Runs the next leg. The way to a lower fill leads over the end of the bar.
  void move() {
    phase_ = Phase::move;
    trail_->setVisible(true);
    const double x = light_->getPositionX(), maxX = params_.width;
    // Without the flag, a light at 0 with a goal of 0 would fade at once instead of running
    // through the full bar.
    if (std::exchange(isLevelChange_, false)) return runTo(maxX);
    if (x == toX_) return fadeOut();
    if (x < toX_) return runTo(toX_);
    // With a width of 500, going from 0.8 to 0.1 runs from 400 to 500, jumps to 0 and runs on to
    // 50.
    if (x != maxX) return runTo(maxX);
    light_->setPositionX(0);
    runTo(toX_);
  }

  void runTo(double x) {
    const auto arrive = [this, x] {
      light_->setPositionX(x);  // exactly, for the comparisons
      move();
    };
    light_->runAction(
        Act::sequence({Act::ease(Act::moveTo(1, {x, 0}), Ease::easeIn(0.3)), Act::call(arrive)}));
  }

  void fadeOut() {
    phase_ = Phase::fadeOut;
    trail_->runAction(Act::sequence({Act::fadeOut(0.5), Act::call([this] { removeFromParent(); })}));
  }

  Params params_;
  Ptr light_, trail_;
  Phase phase_ = Phase::end;
  double toX_ = 0;
  std::optional<double> lastX_;
  bool isLevelChange_ = false;
};

struct State {
  std::weak_ptr<Effect> node;
};

std::shared_ptr<Effect> running() {
  const auto effect = moduleState<State>().node.lock();
  return effect && effect->isRunning() ? effect : nullptr;
}

}  // namespace

bool show(const Params& params) {
  auto effect = running();
  if (!effect) {
    if (!isWantPlayEffect(params.codeName)) return false;
    moduleState<State>().node = effect = make<Effect>(params);
    // The effect has to be in the layer before `retarget`, since `ready` converts a screen point
    // into the node's own space.
    LayerManager::add2EffectLayer(effect);
  }
  // For a running effect the new source isn't checked, and only the new fill is taken over; place,
  // width and callback remain those of the first gain.
  effect->retarget(params.newPercent);
  return true;
}

void close() {
  if (const auto effect = running()) effect->removeFromParent();
}

bool isWantPlayEffect(const std::string& codeName) {
  return std::ranges::count(consts().expEffect, codeName) > 0;
}

}  // namespace ExpEffectView
