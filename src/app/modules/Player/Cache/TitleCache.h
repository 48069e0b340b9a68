#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Owner.h"

/// The player's titles: a part of `PlayerCache`. Once a timed title is owned, it updates the title window
/// every second.
class TitleCache : private pv::Owner {
 public:
  struct OwnedTitle {
    int id = 0;
    std::int64_t time = 0;  // expiry in the server's short time; 0: never

    bool operator==(const OwnedTitle&) const = default;
  };
  struct HeroTitleData {
    int title_active = 0;  // its attributes apply; 0: none
    int title_equip = 0;   // it is displayed; 0: none
    std::vector<OwnedTitle> title_list = {};
  };

  void setHeroTitleData(HeroTitleData data);
  /// Adds a title. One that is owned already gets the new expiry.
  void setSendTitle(const OwnedTitle& title);
  void setLostTitle(int titleId);
  void stopTitleTicker() { ticker_.stop(); }

  /// The id of the active title.
  int getHeroTitleName() const { return titles_.title_active; }
  void setHeroTitleName(int titleId) { titles_.title_active = titleId; }
  /// The id of the displayed title.
  int getHeroTitleEquip() const { return titles_.title_equip; }
  void setHeroTitleEquip(int titleId) { titles_.title_equip = titleId; }
  const std::vector<OwnedTitle>& getHeroTitleList() const { return titles_.title_list; }
  int getTitleListLen() const { return static_cast<int>(titles_.title_list.size()); }
  /// Whether the player owns the title that this item grants.
  bool getTitleIsPossess(std::int64_t wItemId) const;

 private:
  void startTickerIfNeeded();

  HeroTitleData titles_;
  pv::Timer ticker_;
};
