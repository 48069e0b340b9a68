#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Copy/CopyCache.h"
#include "app/modules/Quest/QuestEvents.h"
#include "app/modules/TaskDialog/HeadTopBar.h"
#include "app/modules/TaskDialog/TaskDialogConfig.h"
#include "app/modules/TaskDialog/TaskDialogEvents.h"
#include "config/Scenes.h"

class SpeakerModels;
namespace PVUI {
class GradualLabel;
}

/// The window of one conversation with an NPC. It covers the screen: a tap anywhere finishes the line that is
/// being typed, and the next tap goes on. Quest, rescue and answer pages wait for a button on their last
/// line; the others close the dialog. What the buttons do is in TaskDialogActions.cpp.
class TaskDialogLayer : public Component {
 public:
  /// Throws for an NPC with special functions that belongs to another scene. One without a row is a plain NPC
  /// without a name.
  explicit TaskDialogLayer(const EventType::TaskTalkToNpc& talk);

  /// Moves the head-top bar to the NPC's head.
  void updateHeadwearPos();
  /// On the answer page, shows the dungeon's current question.
  void updateQuestionsInfo();
  /// Opens the list of what this master teaches, and closes the dialog.
  void disOpenQingJiao();

  /// While this is on, lines turn by themselves. It is off in the game.
  static bool& AUTO_TASK();

 private:
  void setUp() override;
  void entered() override;
  void exited() override;
  void setUpQuestButtons();
  void fillQuestButtons();
  void setUpBottomRow();
  Define::TalkDialog firstPageWithoutQuests() const;
  void openFirstPage();

  void selectQuest(std::size_t number);
  /// Shows which quest button is chosen; 0 for none.
  void markQuest(std::size_t number);
  void onQuestsChanged();
  /// Null on other pages.
  const TaskDialogConfig::NpcQuest* questOfPage() const;
  TaskDialogConfig::DialogList linesOfPage() const;
  void loadPage(Define::TalkDialog page);
  void onQuestFinished(const EventType::TaskTraceUpdateFinished& update);
  void showLine();
  void showSpeaker(const LanguageReader::DialogLine& line);
  bool waitsForButton() const;
  void showBottomRow(bool isLastLine);

  void onTap();
  void advance();
  void startPagingTimer();
  void addAndRemoveNpcs(const LanguageReader::DialogLine& line);
  void endPage();

  // TaskDialogActions.cpp
  void confirm();
  void answer(int button);
  void onHeadTopButton(HeadTopButton button);
  void askForApprenticeship();
  void openNpcView();
  void teleport();
  static void close();
  static void closeAndTellGuide();

  const NpcRow npc_;
  const std::int64_t handle_;
  const TaskDialogConfig::Speaker ownSpeaker_;
  std::vector<TaskDialogConfig::NpcQuest> quests_;
  TaskDialogConfig::QuestTarget target_;
  std::optional<CopyCache::Question> question_;

  Define::TalkDialog page_ = Define::TALK_DIALOG_DEFULT;
  TaskDialogConfig::DialogList lines_;
  std::size_t index_ = 0;  // of the line on the screen
  bool isLineComplete_ = true;
  std::vector<int> addedNpcs_;
  std::optional<pv::Point> headOnScreen_;
  pv::Timer pagingTimer_;
  std::shared_ptr<PVUI::GradualLabel> text_;
  std::shared_ptr<SpeakerModels> models_;
};
