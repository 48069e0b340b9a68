/*
 * Shows grades as stars in two ways. A `StarRow` has one sprite per star and swaps its picture and
 * tint through `show`, which both `update` and `updateColor` use. A `StarOverlay` puts down its
 * unlit stars once, in `build`, and then adds and removes lit sprites above them. `lit_` holds
 * these from the oldest to the newest, and `placeOf` decides where a star goes: on a line for
 * `create`, on an arc for `createArc`. One `timer_` serves both the pop-in and the flicker, so
 * `updateStar` stops it before it touches `lit_`.
 */
#include "app/gamebase/pvui/custom/StarComponents.h"

#include <numbers>

#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/ResManager.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace StarComponents {
namespace {

constexpr Color GOLD = {250, 215, 11};
constexpr Color UNTINTED = {255, 255, 255};
constexpr double POP_IN_SCALE = 7;
constexpr int FLICKER_STARS = 5;
constexpr int FLICKER_TICKS = 11;
constexpr double FLICKER_INTERVAL = 0.1;

std::string greyStar() { return ResManager::getUIRes(UIType::SMALL_COMPONENT, "star_gray"); }

}  // namespace

StarRow::StarRow(const StarRowParams& params, std::string litSrc, std::optional<Color> litColor)
    : params_(params), litSrc_(std::move(litSrc)), litColor_(litColor) {}

void StarRow::build() {
  for (int i = 0; i < params_.totalNum; ++i) {
    stars_.push_back(PVUI::newSprite({.src = greyStar(), .scale = params_.ratio}));
    addChild(stars_.back());
  }
  if (stars_.empty()) return;
  update(params_.brightNum);

  const auto [width, height] = stars_.front()->getContentSize();
  double left = 0;
  for (const auto& star : stars_) {
    star->setPosition({left + width / 2, height / 2});
    left += width + params_.xGap;
  }
  // Takes off the gap after the last star: five stars 20 wide with a gap of 3 give 115 - 3 = 112.
  setContentSize({left - params_.xGap, height});
}

void StarRow::update(int bright) {
  bright = std::clamp(bright, 0, static_cast<int>(stars_.size()));
  // Visits just the stars whose state differs. Counted from 0, going from 2 to 4 lights stars 2
  // and 3; going from 4 to 1 greys stars 1 to 3.
  for (int i = std::min(bright, bright_); i < std::max(bright, bright_); ++i) show(*stars_[i], i < bright);
  bright_ = bright;
}

// Resets colour and HSB along with the picture, or a tint left by `updateColor` would stay on the
// star.
void StarRow::show(PVUI::Sprite& star, bool lit) const {
  star.setSource(lit ? litSrc_ : greyStar());
  star.setColor(lit ? litColor_.value_or(UNTINTED) : UNTINTED);
  star.setHSB(0, 0, 0);
}

std::shared_ptr<StarRow> creteTipsStar(const StarRowParams& params) {
  return make<StarRow>(params, ResManager::getUIRes(UIType::SMALL_COMPONENT, "star_bright"));
}

ColorStarRow::ColorStarRow(const StarRowParams& params)
    : StarRow(params, ResManager::getUIRes(UIType::SMALL_COMPONENT, "star_bright_color"), GOLD) {}

void ColorStarRow::updateColor(int bright, const std::optional<StarColor>& preColor,
                               const StarColor& currColor) {
  for (int i = 0; i < std::ssize(stars_); ++i) {
    const std::optional<StarColor> tint = i < bright ? currColor : preColor;
    // Has to run before the tint is set, since `show` overwrites colour and HSB.
    show(*stars_[i], tint.has_value());
    if (!tint) continue;
    stars_[i]->setColor(tint->color);
    stars_[i]->setHSB(0, 0, tint->light);
  }
}

std::shared_ptr<ColorStarRow> createColorStar(const StarRowParams& params) {
  return make<ColorStarRow>(params);
}

void StarOverlay::build() {
  for (int i = 0; i < params_.num; ++i) addStar(i, params_.unlitSrc);
}

void StarOverlay::updateStar(int stars) {
  timer_.stop();
  removeLit();
  // With `isJump` the first star comes now and the timer brings the rest: of three stars, two are
  // left to it. Each tick takes `lit_.size()` as the next index, so `lit_` must hold nothing but
  // the stars lit since the restart.
  const int atOnce = params_.isJump ? std::min(stars, 1) : stars;
  for (int i = 0; i < atOnce; ++i) light(i);
  if (stars > atOnce)
    timer_ = schedule([this] { light(static_cast<int>(lit_.size())); }, params_.duration, stars - atOnce);
}

std::shared_ptr<PVUI::Sprite> StarOverlay::addStar(int index, const std::string& src) {
  const auto [x, y] = params_.placeOf(index);
  auto star = PVUI::newSprite({.x = x, .y = y, .src = src, .scale = params_.ratio});
  addChild(star);
  return star;
}

void StarOverlay::light(int index) {
  const Ptr& star = lit_.emplace_back(addStar(index, params_.litSrc));
  if (!params_.isJump) return;
  star->setScale(POP_IN_SCALE);
  star->runAction(Act::ease(Act::scaleTo(params_.duration, params_.ratio), Ease::backOut));
}

void StarOverlay::removeOldest() {
  removeNode(lit_.front());
  lit_.pop_front();
}

void StarOverlay::removeLit() {
  while (!lit_.empty()) removeOldest();
}

std::shared_ptr<StarOverlay> create(const StarLineParams& params) {
  const bool isCopy = params.isWeaponCopy;
  return make<StarOverlay>(StarOverlay::Params{
      .num = params.num,
      .ratio = params.ratio,
      .duration = params.duration,
      .isJump = params.isJump,
      .litSrc = isCopy ? ResManager::getResSub(ResType::COPY, "weapon_copy", "starLight")
                       : ResManager::getRes(ResType::PUBLIC, "starLight"),
      .unlitSrc = isCopy ? ResManager::getResSub(ResType::COPY, "weapon_copy", "starUnlig")
                         : ResManager::getRes(ResType::PUBLIC, "starGray"),
      .placeOf = [spacing = params.xoffSet](int index) {
        return Point{index * spacing, 0};
      }});
}

void StarArc::playStarFlicker() {
  // `flicker` removes stars from the front of `lit_`, so the run has to begin with none.
  removeLit();
  flicker(0);
  timer_ = schedule([this, tick = 0]() mutable { flicker(++tick); }, FLICKER_INTERVAL, FLICKER_TICKS - 1);
}

// Ticks 0 to 4 light stars 0 to 4, and from tick 2 on the oldest goes first, so two stay lit.
// Ticks 5 and 6 remove the last two. Ticks 7 and 9 light all five, 8 and 10 clear them;
// `FLICKER_TICKS` has to end on a clearing tick.
void StarArc::flicker(int tick) {
  constexpr int PAIR = 2;
  constexpr int FIRST_FLASH = FLICKER_STARS + PAIR;
  if (tick < FIRST_FLASH) {
    if (tick >= PAIR) removeOldest();
    if (tick < FLICKER_STARS) light(tick);
  } else if ((tick - FIRST_FLASH) % 2 == 0) {
    for (int i = 0; i < FLICKER_STARS; ++i) light(i);
  } else {
    removeLit();
  }
}

std::shared_ptr<StarArc> createArc(const StarArcParams& params) {
  const auto placeOf = [params](int index) {
    // Spreads the stars evenly about 90 degrees, straight up: five stars 30 degrees apart run from
    // 150 down to 30. The `2.0` keeps the half step of an even number, such as 1.5 for four stars.
    const double degrees = 90 + ((params.num - 1) / 2.0 - index) * params.angleOffSet;
    const double angle = degrees * std::numbers::pi / 180;
    return Point{std::cos(angle), std::sin(angle)} * params.radius;
  };
  return make<StarArc>(StarOverlay::Params{.num = params.num,
                                           .ratio = params.ratio,
                                           .duration = params.duration,
                                           .isJump = params.isJump,
                                           .litSrc = ResManager::getRes(ResType::PUBLIC, "starLight"),
                                           .unlitSrc = ResManager::getRes(ResType::PUBLIC, "starGray"),
                                           .placeOf = placeOf});
}

}  // namespace StarComponents
