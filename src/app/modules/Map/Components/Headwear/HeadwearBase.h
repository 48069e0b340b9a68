#pragma once

#include <variant>

#include "engine/scene/Node.h"

namespace MapDefines {

/// The lines above an entity; the base shows only the name. All values come from the entity's view. Setters
/// store them, and the changed lines are rebuilt once, before the next frame is drawn. A headwear without
/// changes does no work.
class HeadwearBase : public pv::Node {
 public:
  /// A title's id or its markup. 0 and "" are no title.
  using Title = std::variant<int, std::string>;

  HeadwearBase() { setCascadeOpacityEnabled(true); }

  /// Markup; plain text for players and teleports.
  void setName(const std::string& name) { change(name_, name, NAME | LAYOUT); }
  const std::string& getName() const { return name_; }
  /// Hides the name for a display setting.
  void setNameShielded(bool shielded) { change(isNameShielded_, shielded, NAME | LAYOUT); }
  virtual void setTitle(const Title& /*title*/) {}
  /// 0 × 0 without a name line.
  pv::Size getNameViewSize() const;
  virtual double getTitleHeight() const { return 0; }
  /// Fades all lines.
  void _undirtyOptity(double opacity);
  /// Fades out what would cover others: see `thinOutHeadwears`.
  void setCrowdedOut(bool crowdedOut);
  bool isCrowdedOut() const { return isCrowdedOut_; }
  /// A box around all lines, without the shades behind them.
  pv::Rect getScreenRect() const;

 protected:
  /// Bits for what has to be rebuilt.
  enum Dirty {
    LAYOUT = 1 << 0,
    NAME = 1 << 1,
    TITLE = 1 << 2,
    BARS = 1 << 3,
    STATE = 1 << 4,
    GUILD_NAME = 1 << 5,
    OFFLINE_HANGUP = 1 << 6
  };
  static constexpr int NAME_Z = 100, SHADE_Z = -1;

  /// Rebuilds the lines whose bits are set.
  virtual void _undirtyViewPart(int dirty);
  /// Stacks the lines.
  virtual void _undirtyLayout() {}
  /// Creates, updates or removes `nameView_`.
  virtual void _undirtyName();

  void markDirty(int dirty);
  template <class T>
  void change(T& field, const T& value, int dirty) {
    if (field == value) return;
    field = value;
    markDirty(dirty);
  }
  bool showsName() const { return !name_.empty() && !isNameShielded_; }
  /// Adds a line of markup, anchored at its bottom centre.
  Ptr addMarkupLine(const std::string& markup);
  /// Adds a line whose children fade with the headwear.
  void addLine(const Ptr& line, int z = 0);
  /// Puts a line at the height `y` and returns the height above it. A null line takes no room.
  static double stack(const Ptr& line, double y);

  Ptr nameView_;

 private:
  void applyChanges();

  std::string name_;
  bool isNameShielded_ = false, isCrowdedOut_ = false;
  double lineOpacity_ = 255;
  int dirty_ = 0;
};

}  // namespace MapDefines
