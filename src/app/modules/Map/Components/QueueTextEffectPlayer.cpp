/*
 * Turns queued attribute changes into floating texts. The queue calls play at its own pace, which
 * creates a label, adds it as a child and starts its action. The action ends by removing the
 * label, so no list of labels is kept. A subclass can replace the label or its motion.
 */
#include "app/modules/Map/Components/QueueTextEffectPlayer.h"

#include "app/common/StringUtil.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "engine/scene/Action.h"

using namespace pv;

namespace MapDefines {

void QueueTextEffectPlayer::play(const Change& change) {
  const auto node = _createNodeByData(change);
  if (!node) return;
  addChild(node);
  _createActionAndRun(*node);
}

Node::Ptr QueueTextEffectPlayer::_createNodeByData(const Change& change) {
  if (change.value == 0) return nullptr;
  // A percentage of 1250 reads "12.50%". A loss brings its own minus sign, so only a gain has a
  // sign added.
  const std::string amount = change.isPercent ? formatText("%0.2f%%", static_cast<double>(change.value) / 100)
                                              : std::to_string(change.value);
  const bool isGain = change.value > 0;
  const char* font = isGain ? "fight_attr_txt_green" : "fight_attr_txt_red";
  return PVUI::newBMFontLabel({.anchorPoint = {0.5, 0.5},
                               .text = change.attrText + (isGain ? "+" : "") + amount,
                               .style = {.font = ResManager::getResSub(ResType::FONT, FontType::FNT, font)}});
}

void QueueTextEffectPlayer::_createActionAndRun(Node& node) {
  const auto rise = [](double seconds, double y, double opacity) {
    return Act::ease(Act::spawn({Act::moveTo(seconds, {0, y}), Act::fadeTo(seconds, opacity)}),
                     Ease::sineOut);
  };
  // The text starts invisible, appears while rising to 60 in 0.5 s and fades out on the way to 100
  // in 0.4 s. With one text every 200 ms, several can be in the air at once.
  node.setOpacity(0);
  node.runAction(Act::sequence({rise(0.5, 60, 255), rise(0.4, 100, 0), Act::removeSelf()}));
}

}  // namespace MapDefines
