#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/modules/Player/PlayerEvents.h"
#include "config/Worship.h"

/// The kinds of worship with their prices, and the player's renown.
class FeteSkyView : public Screen {
 public:
  FeteSkyView();

  /// Shows what the cache holds.
  void updateView(const std::any&) override;

 private:
  void setUp(const std::any&) override;
  void onNature(const EventType::ActorNature& change);
  void showRenown(std::int64_t renown);
  void fillKinds();
  void fillKind(const Layout& ui, const WorshipRules::Kind& kind, int type);
  void ask(const WorshipRules::Kind& kind, int type);

  std::shared_ptr<PVUI::RichText> leftText_;
  /// The renown of the last worship. The server answers before it adds this to the player's.
  std::int64_t _lastAdd = 0;
  int shownCount_ = 0;  // of today's worships
};
