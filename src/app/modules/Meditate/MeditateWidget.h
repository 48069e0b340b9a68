#pragma once

#include "app/gamebase/pvui/basic/Window.h"
#include "app/modules/Meditate/MeditateCache.h"

/// The window of both kinds: the two settings, a row for each player, and a button for all of them.
class MeditateWidget : public PVUI::Window {
 public:
  struct Params {
    std::string operateText;  // of the button at the bottom
    std::string emptyText;    // in place of an empty list
    MeditateCache::List listData;
    bool isAcceptOtherInvite = false, isAutoAgreeInvite = false;
    std::function<void()> operateClick;
  };

  explicit MeditateWidget(Params params);
  void build() override;

 private:
  void addSettings();
  void addList();
  void addFoot();

  Params params_;
};
