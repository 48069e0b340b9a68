#pragma once

#include "engine/core/Runtime.h"

/// Holds two toggles of the main interface, which resets them at every entry into the game.
// TODO(skills): add the skills and their columns, and register the cache.
class SkillCache {
 public:
  /// True while the panel of function buttons is open.
  bool gethideBool() const { return hideBool_; }
  void sethideBool(bool isOpen) { hideBool_ = isOpen; }
  /// The visibility that the next toggle gives the channel list.
  bool getChatBool() const { return chatBool_; }
  void setChatBool(bool visible) { chatBool_ = visible; }

 private:
  bool hideBool_ = false;
  bool chatBool_ = false;
};

namespace Cache {
inline SkillCache& skillCache() { return pv::moduleState<SkillCache>(); }
}  // namespace Cache
