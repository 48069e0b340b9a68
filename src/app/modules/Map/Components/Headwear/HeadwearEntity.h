#pragma once

#include "app/modules/Map/Components/Headwear/HeadwearBase.h"

namespace MapDefines {

/// The headwear of an entity that moves. From the bottom up: name, title, state animation, guild name. The
/// bars for life and inner force hang below the name.
class HeadwearEntity : public HeadwearBase {
 public:
  /// Takes a title's id.
  void setTitle(const Title& title) override;
  double getTitleHeight() const override { return titleView_ ? titleView_->getContentSize().height : 0; }
  // A value below 0 counts as 0, and a maximum below 1 as 1.
  void updateLife(std::int64_t value, std::int64_t maxValue) { change(life_, {value, maxValue}, BARS); }
  void updateBlue(std::int64_t value, std::int64_t maxValue) { change(blue_, {value, maxValue}, BARS); }
  void setLifeBarVisible(bool visible) { change(lifeBarVisible_, visible, BARS); }
  void setBlueBarVisible(bool visible) { change(blueBarVisible_, visible, BARS); }
  /// "" removes the animation. One that is shown is not replaced by another.
  void setSpxStateSrc(const std::string& src) { change(spxStateSrc_, src, STATE | LAYOUT); }
  void setGuildWarGuildName(const std::string& name) { change(guildName_, name, GUILD_NAME | LAYOUT); }
  void setOfflineHangup(bool on) { change(isOfflineHangup_, on, OFFLINE_HANGUP | LAYOUT); }

 protected:
  void _undirtyViewPart(int dirty) override;
  void _undirtyName() override;
  void _undirtyLayout() override;
  /// Makes the line of the title, anchored at its bottom centre; null if there is nothing to show.
  virtual Ptr newTitleView(int title) const;
  /// The layout of the bars, with "greenBar" and "blueBar" on their grounds, and "lifeNumber".
  virtual const char* barsLayout() const;
  virtual bool showsLifeNumber() const { return true; }

 private:
  struct Gauge {
    Gauge(std::int64_t current = 0, std::int64_t full = 1)
        : value(std::max<std::int64_t>(current, 0)), maxValue(std::max<std::int64_t>(full, 1)) {}
    double percent() const { return 100.0 * static_cast<double>(value) / static_cast<double>(maxValue); }
    bool operator==(const Gauge&) const = default;
    std::int64_t value, maxValue;
  };

  void undirtyTitle();
  void undirtyBars();
  void undirtySpxState();
  void undirtyGuildName();
  void undirtyOfflineHangup();

  int title_ = 0;
  Gauge life_, blue_;
  bool lifeBarVisible_ = false, blueBarVisible_ = false, isOfflineHangup_ = false;
  std::string spxStateSrc_, guildName_;
  Ptr nameShade_, titleView_, barPanel_, spxStateView_, guildNameView_, offlineHangupView_;
};

}  // namespace MapDefines
