/*
 * The window draws its boxes and rites once from the rules, then shows progress from the cache.
 * `setUp` asks for the current state and starts with zeros; `updateView` replaces them with the
 * cached numbers. Taps go to the controller with the place of the box or rite, counted from 1.
 */
#include "app/modules/Guild/Components/GuildFete.h"

#include "app/common/Lang.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Guild/GuildController.h"

namespace {

constexpr int PLACES = 3;  // for boxes, and for kinds of rites

/// Fills "<prefix>1" and the following with the items, as far as both go.
template <class Items, class Fill>
void fillPlaces(const Layout& ui, const std::string& prefix, const Items& items, Fill fill) {
  // Places count from 1 in the layout and from 0 in the items. Five items fill three places; two
  // items leave the third as the layout has it.
  for (int place = 1; place <= std::min(PLACES, static_cast<int>(items.size())); ++place)
    fill(ui.in(prefix + std::to_string(place)), items[static_cast<std::size_t>(place - 1)], place);
}

void fillBox(const Layout& ui, const FeteRules::Box& box, int place) {
  ui.setText("Text_34", box.achieveExp);
  ui.onTap("img_icon", [place] { GuildController::get().reqOpenFeteBox(place); });
}

void fillKind(const Layout& ui, const FeteRules::Kind& kind, int place) {
  // Only the first cost of a rite is shown. A rite without one gets a default `Cost`, so that the
  // row can still be filled.
  const Cost cost = kind.consumes.empty() ? Cost{} : kind.consumes.front();
  ui.setText("txt_name", kind.name);
  ui.setText("txt_type", kind.butName);
  ui.setText("txt_contribute", Lang::ClientTexts("guild_contribute_add_value", kind.contribute));
  ui.setText("txt_exp", Lang::ClientTexts("guild_exp_add_value", kind.exp));
  ui.setText("txt_cost", cost.count);
  ui.setPicture("img_icon", ResDefine::getCoinPath(cost.type));
  ui.onTap("btn_fete", [place] { GuildController::get().reqFete(place); });
}

}  // namespace

GuildFete::GuildFete() : Screen(ResDefine::GUILD_FETE_LAYOUT_PATH) {}

void GuildFete::setUp(const std::any&) {
  GuildController::get().reqFeteInfo();
  const FeteRules& rules = GuildCache::getFeteConf();
  ui.onTap("close", [this] { closeView(); });
  fillPlaces(ui, "reward", rules.boxs, fillBox);
  fillPlaces(ui, "fete", rules.feteType, fillKind);
  // The zeros stand in for values not yet known, so no rites seem to be left until `updateView`
  // runs.
  show(0, 0);
}

void GuildFete::updateView(const std::any&) {
  const auto& info = Cache::guildCache().getFeteInfo();
  // The cache counts the rites held, while the window shows those left: with a `fixCount` of 5 and
  // a `count` of 2 it says 3.
  show(info.exp, GuildCache::getFeteConf().fixCount - info.count);
}

void GuildFete::show(std::int64_t exp, int ritesLeft) {
  const FeteRules& rules = GuildCache::getFeteConf();
  // The conversion to `double` keeps the fraction: 1 of 8 gives 12.5 percent.
  ui.setPercent("bar_exp", 100.0 * static_cast<double>(exp) / rules.maxExp);
  ui.setText("txt_exp", formatText("%s/%s", exp, rules.maxExp));
  ui.setText("txt_count", Lang::ClientTexts("guild_fete_time", ritesLeft, rules.fixCount));
}
