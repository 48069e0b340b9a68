#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "schema/remote/gamemsgex.h"

/// A time slot of the flash sale, and what it sells.
struct SeckillOffer {
  enum State { earlier = 1, previous, onSale, next, later, postponed };  // postponed: the one before sold out

  int index = 0;  // from 1
  State state = later;
  std::int64_t startTime = 0, endTime = 0;
  int code = 0;  // of the item
  int num = 0;
  std::string price;
  int discount = 0;  // in tenths of the full price
  std::int64_t left = 0;
  bool isSoldOut = false;
  std::vector<Proto::Game::SLuckyDrawRecord> buyPlayers;

  /// No slot has opened yet, and this one is the first.
  bool isOpening() const { return state == next && index == 1; }
  bool isCurrent() const { return state == onSale || state == postponed; }
};

/// Ignores what others have bought in the slot, so that a refresh does not swallow a tap.
inline bool isSameEntry(const SeckillOffer& a, const SeckillOffer& b) {
  return a.startTime == b.startTime && a.code == b.code && a.price == b.price;
}

/// The card of a slot: who bought there, the button to buy, or when it opens. It is reused while scrolling.
class SeckillCard : public Component {
 public:
  static constexpr pv::Size SIZE{236, 416};

  /// `onTimeUp` gets the time that a countdown has reached, at each showing of it.
  explicit SeckillCard(std::function<void(std::int64_t time)> onTimeUp)
      : Component("0_UIEdit/activity_seckill_card.layout"), onTimeUp_(std::move(onTimeUp)) {}

  void setState(const SeckillOffer& offer);

 private:
  void setUp() override;
  void showItem();
  void showTime();
  void showStock();
  void countTo(std::int64_t time, int textId);
  void buy() const;

  std::function<void(std::int64_t)> onTimeUp_;
  SeckillOffer offer_;
  std::shared_ptr<PVUI::TileList<Proto::Game::SLuckyDrawRecord>> buyers_;
  pv::Timer clock_;
};
