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
  /// `byDefault` becomes the placeholder for all missing animations; "" is the standard one.
  void setSource(const std::string& src, const std::string& byDefault);
  /// A flash: 0 leaves the colours, 1 makes all white.
  void setShaderWhiteRate(double rate);
  void setShaderWhiteEnabled(bool on);
  /// The area that rich text reserves for an animation.
  pv::Rect getOffsetRect() const { return {0, 0, 100, 200}; }

 private:
  double whiteRate_ = 1;
  bool white_ = false;
};

struct SpxSpriteParams {
  struct OnEnterFrame {
    std::string action = {};  // empty: any
    int frame = -1;           // -1: the end of a play
    pv::SPXSprite::FrameHandler callback = {};
  };
  double x = 0, y = 0;
  std::string src = {};  // ".sprite"
  Text action = "";      // empty: the file's first action
  double scale = 1;
  int repeatCount = 0;  // 0: loops forever
  bool resetDefaultResource = false;
  std::vector<OnEnterFrame> onEnterFrame = {};
  Callback<> endCallback = {};  // called after the last repeat; the last frame stays
};
std::shared_ptr<SpxSprite> newSpxSprite(const SpxSpriteParams& params = {});

}  // namespace PVUI
