// Frame animations: effects, figures, emotes.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/nodes/SPXSprite.h"

namespace PVUI {

class SpxSprite : public pv::SPXSprite {
 public:
  using pv::SPXSprite::SPXSprite;

  void setAction(const Text& action) { pv::SPXSprite::setAction(action.text()); }
  using pv::SPXSprite::setSource;
  /// `byDefault` stands in for all missing animations from now on; "" is the usual one.
  void setSource(const std::string& src, const std::string& byDefault);
  /// A flash: 0 leaves the colours, 1 makes all white.
  void setShaderWhiteRate(double rate);
  void setShaderWhiteEnabled(bool on);
  /// The room that a text leaves for an animation.
  pv::Rect getOffsetRect() const { return {0, 0, 100, 200}; }

 private:
  double whiteRate_ = 1;
  bool white_ = false;
};

struct SpxSpriteParams {
  struct OnEnterFrame {
    std::string action = {};  // empty: any
    int frame = -1;           // -1: the last one has had its time
    pv::SPXSprite::FrameHandler callback = {};
  };
  double x = 0, y = 0;
  std::string src = {};  // ".sprite"
  Text action = "";      // empty: the one that it starts with
  double scale = 1;
  int repeatCount = 0;  // 0: without end
  bool resetDefaultResource = false;
  std::vector<OnEnterFrame> onEnterFrame = {};
  Callback<> endCallback = {};  // the last repeat is over; the last frame stays
};
std::shared_ptr<SpxSprite> newSpxSprite(const SpxSpriteParams& params = {});

}  // namespace PVUI
