/*
 * Builds the lines and bars of a moving entity from the values that the setters have stored.
 * _undirtyViewPart() turns the marked bits into rebuilds of single parts, after the base has
 * renewed the name, and _undirtyLayout() then stacks the lines that exist. The bars and the shade
 * take no part in the stacking. Subclasses can replace the title view and the layout of the bars.
 */
#include "app/modules/Map/Components/Headwear/HeadwearEntity.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/Layout.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/Aura.h"
#include "app/gamebase/pvui/public/Plates.h"
#include "app/gamebase/pvui/public/TitleView.h"
#include "app/gamedefine/client/ResDefine.h"

using namespace pv;

namespace MapDefines {
namespace {

// A fixed height, used in the stack in place of the animation's own size.
constexpr double SPX_STATE_HEIGHT = 50;
constexpr Size SHADE_MARGINS{24, 12};

}  // namespace

void HeadwearEntity::setTitle(const Title& title) {
  const int* id = std::get_if<int>(&title);
  // A title given as markup has no id and is stored as 0, which shows none.
  change(title_, id ? *id : 0, TITLE | LAYOUT);
}

void HeadwearEntity::_undirtyViewPart(int dirty) {
  HeadwearBase::_undirtyViewPart(dirty);
  if (dirty & TITLE) undirtyTitle();
  if (dirty & BARS) undirtyBars();
  if (dirty & STATE) undirtySpxState();
  if (dirty & GUILD_NAME) undirtyGuildName();
  if (dirty & OFFLINE_HANGUP) undirtyOfflineHangup();
}

/// The small names of monsters and pets are lost on a busy ground without a shade behind them.
void HeadwearEntity::_undirtyName() {
  HeadwearBase::_undirtyName();
  removeNode(nameShade_);
  if (!nameView_) return;
  const Size name = getNameViewSize();
  // Sized to the name and therefore made anew with it: a name of 100 × 20 gets a shade of 124 ×
  // 32, placed at the height 10.
  nameShade_ = PVUI::newImage({.y = name.height / 2,
                               .width = name.width + SHADE_MARGINS.width,
                               .height = name.height + SHADE_MARGINS.height,
                               .style = {.src = ResDefine::UNPACK_NPC_NAMEBG}});
  addLine(nameShade_, SHADE_Z);
}

void HeadwearEntity::_undirtyLayout() {
  // With a name 24 high and a title 40 high, the title sits at 24, the state animation at 64 and
  // the guild name at 114.
  double y = stack(nameView_, 0);
  y = stack(titleView_, y);
  if (spxStateView_) {
    spxStateView_->setPositionY(y);
    y += SPX_STATE_HEIGHT;
  }
  y = stack(guildNameView_, y);
  stack(offlineHangupView_, y);
}

Node::Ptr HeadwearEntity::newTitleView(int title) const {
  const auto view = make<UIPublic::TitleView>();
  view->setTitle(title);
  return view;
}

void HeadwearEntity::undirtyTitle() {
  removeNode(titleView_);
  if (title_ != 0) titleView_ = newTitleView(title_);
  // An override of newTitleView() may have returned null.
  if (titleView_) addLine(titleView_);
}

const char* HeadwearEntity::barsLayout() const { return ResDefine::OTHER_ENTITY_PROBAR_PATH; }

void HeadwearEntity::undirtyBars() {
  if (!barPanel_) {
    // Most entities never show a bar, so the layout is loaded on first use.
    if (!lifeBarVisible_ && !blueBarVisible_) return;
    barPanel_ = LayoutUtil::getLayoutNode(barsLayout());
    addLine(barPanel_);
  }
  // Once loaded, the panel is kept, and the flags show or hide its parts.
  const Layout bars(barPanel_);
  bars.setVisible("greenBg", lifeBarVisible_);
  bars.setPercent("greenBar", life_.percent());
  bars.setVisible("blueBg", blueBarVisible_);
  bars.setPercent("blueBar", blue_.percent());
  bars.setVisible("lifeNumber", lifeBarVisible_ && showsLifeNumber());
  bars.setText("lifeNumber", formatText("%s/%s", life_.value, life_.maxValue));
}

void HeadwearEntity::undirtySpxState() {
  if (spxStateSrc_.empty()) return removeNode(spxStateView_);
  // The running animation stays. Another source is shown only after an empty one has been applied,
  // which takes a rebuild in between.
  if (spxStateView_) return;
  spxStateView_ = UIPublic::newEndlessEffect(spxStateSrc_);
  spxStateView_->setAnchorPoint(PVUI::POINT_CENTER_BOTTOM);
  addLine(spxStateView_);
}

void HeadwearEntity::undirtyGuildName() {
  removeNode(guildNameView_);
  if (guildName_.empty()) return;
  guildNameView_ =
      UIPublic::newBroadCastStyleTip({.anchorPoint = PVUI::POINT_CENTER_BOTTOM, .text = guildName_});
  addLine(guildNameView_);
}

void HeadwearEntity::undirtyOfflineHangup() {
  removeNode(offlineHangupView_);
  if (!isOfflineHangup_) return;
  offlineHangupView_ = PVUI::newLabel({.anchorPoint = PVUI::POINT_CENTER_BOTTOM,
                                       .text = langReader::getString(2074517),  // idling offline
                                       .style = {.size = 20, .color = PVUI::COLOR_YELLOW, .outline = 1}});
  addLine(offlineHangupView_);
}

}  // namespace MapDefines
