#pragma once

#include "app/gamebase/mvc/Screen.h"

/// The menu of what the player may do with a member or an applicant, at the place that was tapped.
class GuildOperate : public Screen {
 public:
  enum class Type { member = 1, applicant };
  struct Opening {
    Type type = Type::member;
    std::int64_t id = 0;
    std::string name = {};   // of a member
    int mPos = 0, hPos = 0;  // the posts of the player and of the member
    pv::Point clickPos = {};
  };
  static void open(const Opening& opening);

  GuildOperate();

 private:
  void setUp(const std::any& values) override;
  void addEntries(const Layout& menu);

  Opening who_;
};
