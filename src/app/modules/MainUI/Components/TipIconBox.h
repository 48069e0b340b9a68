#pragma once

#include <deque>
#include <map>
#include <vector>

#include "app/modules/MainUI/MainUISlots.h"
#include "app/modules/MainUI/MultiModeContainer.h"

/// A row of at most six notice icons that invite the player to act. Further ones wait for a place. An icon is
/// known by its real type: its `TipIconType`, followed by "#" and the index of its `TipIconData` if that has
/// one.
class TipIconBox : public MultiModeContainer, public MainUISlots::ITipIconBox {
 public:
  enum class Direction { leftToRight = 1, rightToLeft = -1 };
  explicit TipIconBox(Direction direction = Direction::rightToLeft)
      : direction_(static_cast<int>(direction)) {}

  Ptr addIcon(const std::string& iconType, const std::any& data) override { return offer({iconType, data}); }
  void startBlinkIcon(const std::string& iconType, const std::any& data) override;
  void stopBlinkIcon(const std::string& realType) override;
  void removeIcon(const std::string& realType) override;
  /// Offers the icons again that the player's level has held back.
  void roleLevelUpdate() override;

 private:
  struct Request {
    std::string iconType;
    std::any data;
    bool isBlink = false;

    std::string realType() const;
  };
  struct Icon {
    std::string realType;
    Ptr node;
    bool isBlinking = false;
  };

  void setUp() override;
  void onEnterMode(MainUIModes) override {}
  /// The new icon, if one was added.
  Ptr offer(const Request& request);
  Ptr show(const Request& request);
  void slideToPlace(std::size_t place, double seconds);
  std::vector<Icon>::iterator find(const std::string& realType);
  static void blink(Icon& icon);

  int direction_;
  std::vector<Icon> shown_;
  std::deque<Request> waiting_;
  std::map<std::string, Request> levelLimited_;
};
