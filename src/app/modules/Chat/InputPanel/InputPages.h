// The three pages of the input panel. What the player picks goes out as `CHAT_INPUT_MESSAGE`.
#pragma once

#include "app/gamebase/pvui/basic/TileList.h"
#include "app/modules/Chat/InputPanel/InputEvents.h"

struct InputPageParams {
  double x = 5, y = 0, width = 591, height = 255;
};

namespace EmotionLayer {
/// A tap inserts an emote.
pv::Node::Ptr create(const InputPageParams& params = {});
}  // namespace EmotionLayer

namespace ItemLayer {
/// The worn pieces and the bag. A double tap inserts a link.
pv::Node::Ptr create(const InputPageParams& params = {});
}  // namespace ItemLayer

/// The player's phrases. A double tap on the selected one inserts it; the field of a row edits it.
class CommonLanguageLayer : public pv::Node {
 public:
  static std::shared_ptr<CommonLanguageLayer> create(const InputPageParams& params = {.y = 5, .height = 245});
  void updateDataProvider(const EventType::UpdateCommonlanguage& params);

 private:
  std::shared_ptr<PVUI::TileList<std::string>> list_;
};
