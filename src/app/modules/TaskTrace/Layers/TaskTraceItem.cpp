/*
 * Builds the card of one quest and keeps its progress up to date. `setUp` fixes the height from
 * the number of targets, then calls `showProgress`, which can be called again with a newer entry
 * and rebuilds the target rows. A tap leads to `execute`, which puts up the "doing" animation,
 * announces the quest by an event and takes the animation away if the player has nowhere to go.
 * The animation is found by its name among the children, so no field has to follow it.
 */
#include "app/modules/TaskTrace/Layers/TaskTraceItem.h"

#include "app/common/Lang.h"
#include "app/common/LanguageReader.h"
#include "app/gamebase/map/SceneInfo.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/other/FrameAnimation.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "app/modules/Map/MapCache.h"
#include "app/modules/Quest/QuestEvents.h"

using namespace Define;

namespace {

constexpr double LINE = 30, HEAD = 2 * LINE;  // title and description
constexpr double CARD_MARGIN = 8;             // by which the card is higher than its texts
constexpr pv::Color STORY_COLOR{255, 180, 91}, OTHER_COLOR{91, 238, 255}, TARGET_COLOR{255, 246, 230};
constexpr const char* DOING = "taskDoing";

/// A row for each target with a count. All turn-in targets share one, which counts the targets that are met.
std::vector<std::string> targetRows(const QuestEntry& entry) {
  const QuestRow& quest = *entry.config;
  const auto& texts = LanguageReader::getTaskNameLanguage(quest.name).targets;
  // The entry may hold fewer counters than the quest has targets; a missing one counts as 0.
  const auto counter = [&](std::size_t k) { return k < entry.value.size() ? entry.value[k] : 0; };
  int met = 0;
  // Targets of every type are counted here, not just the turn-in ones. With needed counts 1, 1, 1
  // and values {1, 0}, the third counter reads 0 and `met` is 1.
  for (std::size_t k = 0; k < quest.targets.size(); ++k)
    if (quest.targets[k].count > 0 && counter(k) >= quest.targets[k].count) ++met;

  std::vector<std::string> rows;
  bool hasSummary = false;
  for (std::size_t k = 0; k < quest.targets.size(); ++k) {
    const QuestRow::Target& target = quest.targets[k];
    if (target.count <= 0) continue;
    const std::string text = k < texts.size() ? texts[k] : "";
    // `exchange` returns the old flag, so the first turn-in target adds the shared row, under its
    // own text, and later ones add nothing.
    if (target.type != EQuestTargetType::qtTurnInItem)
      rows.push_back(formatText("%s(%d/%d)", text, counter(k), target.count));
    else if (!std::exchange(hasSummary, true))
      rows.push_back(formatText("%s(%d/%d)", text, met, quest.neededTargets()));
  }
  return rows;
}

/// Each text has one line, so a long one shrinks.
void fitWidth(pv::Node& label) {
  // The inner `max` avoids a division by zero for an empty label, the outer `min` keeps short
  // texts at full size. A text 250 wide gets 200 / 250 = 0.8.
  label.setScale(std::min(1.0, TaskTraceItem::WIDTH / std::max(1.0, label.getContentSize().width)));
}

}  // namespace

TaskTraceItem::TaskTraceItem(QuestEntry entry)
    : Component(ResDefine::QUEST_ITEM_LAYOUT_PATH_MAINVIEW), entry_(std::move(entry)) {}

void TaskTraceItem::setUp() {
  const QuestRow& quest = *entry_.config;
  // Three targets give 60 + 3 * 30 = 150. Targets without a count are included though they get no
  // row, so there is room for each row.
  const double height = HEAD + LINE * static_cast<double>(quest.targets.size());
  setName("quest_" + std::to_string(quest.id));
  setContentSize({getContentSize().width, height});
  ui.get("card")->setContentSize({getContentSize().width, height + CARD_MARGIN});
  ui.get("questItemBg")->setContentSize({WIDTH, height});
  ui.onTap("questItemBg", [this] { execute(); });

  const bool isStory = quest.type == EQuestType::qtMain || quest.type == EQuestType::qtGodBook;
  ui.setText("nameText", getQuestTitle(quest));
  ui.setColor("nameText", isStory ? STORY_COLOR : OTHER_COLOR);
  ui.setText("contentText", LanguageReader::getTaskNameLanguage(quest.name).desc);
  // Y grows upwards: at a height of 150 the title is placed at 150, the description at 120 and the
  // icon at 135.
  ui.get("nameText")->setPositionY(height);
  ui.get("contentText")->setPositionY(height - LINE);
  ui.get("finishIcon")->setPositionY(height - LINE / 2);
  // Must follow the `setText` calls, since the scale comes from the measured width.
  for (const char* label : {"nameText", "contentText"}) fitWidth(*ui.get(label));
  showProgress(entry_);
}

void TaskTraceItem::showProgress(const QuestEntry& entry) {
  entry_ = entry;
  ui.setVisible("finishIcon", entry_.isFinish);
  const auto rows = ui.get("targets");
  rows->removeAllChildren();
  // At a height of 150 the rows hang from 90, 60 and 30, so the third ends at 0.
  double y = getContentSize().height - HEAD;
  for (const std::string& text : targetRows(entry_)) {
    const auto row =
        PVUI::newLabel({.y = y,
                        .anchorPoint = PVUI::POINT_LEFT_TOP,
                        .text = text,
                        .style = {.font = ResDefine::MINI_CHUHEI_TTF, .size = 20, .color = TARGET_COLOR}});
    fitWidth(*row);
    rows->addChild(row);
    y -= LINE;
  }
}

void TaskTraceItem::execute() {
  const SceneInfo* scene = Cache::mapCache().getCurSceneInfo();
  if (scene && scene->getMapType() == EMapType::mapDungeon)
    return MsgManager::showRollTipsMsg(Lang::ClientTexts("digong_not_find_path"));

  // The animation first: a player who is there already arrives during the event, which ends it.
  if (!getChildByName(DOING)) {
    const auto doing = UIPublic::createOneAnimation({.pListName = ResDefine::ANIMATION_TASKING_EFFECT_PLIST,
                                                     .frameName = ResDefine::ANIMATION_TASKING_EFFECT_FRAME,
                                                     .endIndex = ResDefine::ANIMATION_TASKING_EFFECT_COUNT});
    doing->setName(DOING);
    doing->setPosition(WIDTH / 2 + 12, getContentSize().height / 2);
    doing->setScaleX(1.7);
    doing->setScaleY(1.65);
    addChild(doing);
  }
  EventDispatcher::dispatchEvent(EventType::QUEST_EXEC_TASK, {entry_.qid});
  // Looked up after the event, whose handlers may have set the player moving.
  const auto king = Cache::mapCache().kingEntityData;
  if (!king || !king->remainMovingPoint()) clearTaskEffect();  // nothing leads to the quest's next target
}

void TaskTraceItem::clearTaskEffect() {
  if (const auto doing = getChildByName(DOING)) doing->removeFromParent();
}
