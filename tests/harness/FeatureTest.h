// All screens that a feature has registered, for the demo role. A new screen is covered from its first day.
#pragma once

#include "GameTest.h"
#include "app/gamebase/mvc/Feature.h"

struct FeatureCase {
  std::string feature;
  int height;  // of the screen

  static std::string nameOf(const testing::TestParamInfo<FeatureCase>& test) {
    return test.param.feature + "_" + std::to_string(test.param.height);
  }
};

/// Every feature at both heights of a screen; in a quick run each at one of them.
std::vector<FeatureCase> featureCases();

class FeatureTest : public GameTest, public testing::WithParamInterface<FeatureCase> {
 protected:
  /// The row without a window.
  static constexpr const char* MAIN_UI = "the main interface";

  FeatureTest() { pv::setWinSize({750, static_cast<double>(GetParam().height)}); }

  static Features::Catalogue feature() { return Features::describe(GetParam().feature); }
  /// Those that the test window opens, and the modules.
  static std::vector<Features::TestRow> screens();
  /// Also the views that no row of the test window opens.
  static std::vector<Features::TestRow> screensAndViews();
  /// A sample of them, or all in a strain test.
  static void forSomeOf(const std::vector<Features::TestRow>& screens,
                        const std::function<void(const Features::TestRow&)>& tryOut);

  using GameTest::tap;
  void tap(pv::Point onScreen);
  /// A suite whose taps reach nothing finds no faults, and passes. So one feature, in which each suite has a
  /// tap that sends something, is looked at for all.
  void expectTapsToArrive() const;

  /// Whatever the last tap has done: a fight, another map, the way back to the login.
  void returnToTheMap();
  /// A tap may ask for pictures that only exist on a real server.
  void expectMissingPictures();

 private:
  pv::Point lastTap_;
  std::ptrdiff_t sentByTaps_ = 0;
};
