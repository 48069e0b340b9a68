// The fixture of the activity pages. docs/activities.md has an example.
#pragma once

#include "GameTest.h"
#include "app/modules/Activity/ActivityCache.h"
#include "rules/activity/Activities.h"

/// The activities as a new player finds them.
struct SampleActivities : GameTest {
  /// The sample activity on the server. Changes to it count from the next entry into the game.
  standin::Activity& activity(int code);
  /// Opens its window, at its tab.
  void openActivity(int code);
  void openActivity(const ActivityInfo& activity);
  /// Also expects that all texts can be read on a phone.
  void shoot(const std::string& name);
};

/// Every role has all sample activities, with something to claim or to draw on nearly every page.
struct ActivityTest : SampleActivities {
  ActivityTest();
};
