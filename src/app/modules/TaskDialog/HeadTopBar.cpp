/*
 * Turns an NPC's row into the bar of buttons above its head. buttonsOf collects a tag, a caption
 * and a picture for each function the NPC has; newHeadTopBar takes the first of them, places them
 * by their number and reports a tap to the caller by its tag.
 */
#include "app/modules/TaskDialog/HeadTopBar.h"

#include "app/common/Lang.h"
#include "app/gamebase/mvc/Layout.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Map/MapCache.h"
#include "config/Scenes.h"
#include "engine/scene/Action.h"

using namespace Define;
using namespace ResDefine;
using Lang::ClientTexts;

namespace {

constexpr std::size_t MOST_BUTTONS = 3;
/// The places of the buttons, by how many there are.
constexpr pv::Point PLACES[MOST_BUTTONS][MOST_BUTTONS] = {
    {{44, 60}}, {{30, 55}, {120, 55}}, {{20, 55}, {111, 70}, {202, 55}}};

struct Look {
  HeadTopButton tag;
  std::string caption, image;
};

// The order of the checks is also the order of rank, because the bar cuts the list after three. An
// NPC with fight, tutor, zhuzha and assess loses assess.
std::vector<Look> buttonsOf(const NpcRow& npc) {
  using enum HeadTopButton;
  std::vector<Look> buttons;
  if (npc.hasType(NPC_TYPE_COMPARE))
    buttons.push_back({fight, ClientTexts("npc_top_btn_qiecuo"), NPC_IMAGE_BTN_FIGHT});
  // Both cases carry the same tag, so the handler of the tap has to ask again whether this NPC is
  // the player's tutor.
  if (npc.hasType(NPC_TYPE_TUTOR))
    buttons.push_back(Cache::mapCache().isKingTutor(npc.id)
                          ? Look{tutor, ClientTexts("npc_top_btn_qingjiao"), NPC_IMAGE_BTN_TUTOR}
                          : Look{tutor, ClientTexts("npc_top_btn_baishi"), NPC_IMAGE_BTN_BAISHI});
  if (npc.hasType(NPC_TYPE_ZHUZHA))
    buttons.push_back({zhuzha, ClientTexts("npc_top_btn_zhuzha"), NPC_IMAGE_BTN_ZHUZHA});
  if (npc.hasType(NPC_TYPE_ASSESS))
    buttons.push_back({assess, ClientTexts("npc_top_btn_pinggu"), NPC_IMAGE_BTN_ASSESS});
  // TaskDialogLayer takes the front of openUI and of teleportParams without a check, so these two
  // buttons may exist only while their lists have an entry.
  if (npc.hasType(NPC_TYPE_OPENUI) && !npc.openUI.empty()) {
    std::vector<std::string> openUI = npc.openUI;
    // A row may name fewer than three entries; the missing ones become empty strings, so that the
    // indexes below exist. A row with a view alone gives a button without caption or picture. The
    // work is done on a copy, as the row is const.
    openUI.resize(3);  // view, picture, caption
    buttons.push_back({openui, openUI[2], openUI[1]});
  }
  if (npc.hasType(NPC_TYPE_ENTERSCENE) && !npc.teleportParams.empty()) {
    const NpcRow::Teleport& way = npc.teleportParams.front();
    buttons.push_back({teleport, way.name.empty() ? "" : ClientTexts(way.name),
                       formatText(NPC_IMAGE_BTN_ENTERSCENE, way.sys)});
  }
  return buttons;
}

}  // namespace

pv::Node::Ptr newHeadTopBar(const NpcRow& npc, const std::function<void(HeadTopButton)>& onTap) {
  const std::vector<Look> looks = buttonsOf(npc);
  const std::size_t count = std::min(looks.size(), MOST_BUTTONS);
  if (count == 0) return nullptr;

  const Layout bar = Layout::load(NPC_HEADTOP_LAYOUT_PATH);
  bar.setPicture("topBg", formatText(NPC_IMAGE_TOP_BG, count));
  for (std::size_t i = 0; i < count; ++i) {
    const Layout button = Layout::load(NPC_TOPBTN_LAYOUT_PATH);
    button.setText("btnName", looks[i].caption);
    // With an empty name the picture stays as the layout has it.
    if (!looks[i].image.empty()) button.setPicture("btnImg", looks[i].image);
    // The callback is copied into each handler, since the handlers live on after this function
    // returns.
    button.onTap("topBtn", [onTap, tag = looks[i].tag] { onTap(tag); });
    // The row of the table is the number of buttons less one: two buttons use row 1 and stand at
    // (30, 55) and (120, 55).
    button.placeAt(PLACES[count - 1][i]);
    // The buttons pulse, since the player's eyes are on the lines below.
    button.get("btnImg")->runAction(
        pv::Act::repeatForever(pv::Act::sequence({pv::Act::scaleTo(0.5, 1.12), pv::Act::scaleTo(0.5, 1)})));
    bar.get("topBg")->addChild(button.root());
  }
  return bar.root();
}
