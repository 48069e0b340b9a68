// The fixture of the activity pages. docs/activities.md has an example.
#pragma once

#include "GameTest.h"
#include "app/modules/Activity/ActivityCache.h"
#include "rules/activity/Activities.h"

struct ActivityTest : GameTest {
  /// The sample activity on the server. Changes to it count from the next entry into the game.
  standin::Activity& activity(int code);
  /// Opens its window, at its tab.
  void openActivity(int code);
  void openActivity(const ActivityInfo& activity);
};
