// Plays the story as a player does: by taps alone.
#pragma once

#include "GameTest.h"

/// Bounds a loop that waits for the game: `for (Attempts attempts; has("guide"); attempts.next())`.
class Attempts {
 public:
  void next() {
    if (--left_ == 0) throw pv::Error("the story does not go on");
  }

 private:
  int left_ = 50;
};

/// Each step waits for what it needs, and throws if that does not come.
class StoryTest : public GameTest {
 protected:
  /// Enters the game with a role that has seen no guide.
  void beginStory();

  /// Drags one node onto another.
  void dragTo(std::string_view path, std::string_view target);

  /// Taps the hole of the guide's step.
  void tapGuide();
  /// Waits for a guide, and taps the hole of each of its steps.
  void followGuide();

  /// The NPC must be on the screen.
  void tapNpc(int npcId);
  /// Sets out to an NPC of this scene by its marker.
  void findOnSmallMap(int npcId);
  /// Waits until a fight has begun and is over.
  void watchFight();
  /// Taps the quest in the tracker, on its current tab.
  void tapQuest(int qid);
  /// Goes to the giver of the next quest by the tracker, and accepts it.
  void takeNextQuest(int qid);
  /// Opens the quest panel, and sets out to the giver of a quest that can be accepted.
  void goToQuestGiver(int qid);
  /// Taps the quest in the tracker again after each gain, until it is finished.
  void workOnQuest(int qid);

  /// Finishes the line that is being typed, or else goes on.
  void tapDialog();
  /// Waits for the dialog, and taps until it has closed or shows its bottom row.
  void readDialog();
  /// These two choose the quest in the dialog, read its page, confirm, and wait for the server.
  void acceptInDialog(int qid);
  void handInInDialog(int qid);
  /// Waits for the chooser, and hands over its first item.
  void turnInItem();

  /// In the riddler's dialog, taps the right answers until it closes.
  void answerRiddles();

  // Whole quests, with the guides that they start.

  void playArrivalQuest();  // 1, after `beginStory`
  void playBadgerQuest();   // 2
  void playReedsQuest();    // 3
  void playPastryQuest();   // 4, beside the healer

 private:
  void confirmQuest(int qid, std::string_view caption);
};
