#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/gamebase/pvui/basic/TileList.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "app/modules/FirendSystem/FirendSystemCache.h"

/// Private talks: the partners on the left, the lines of the chosen one on the right. It opens with the id of
/// a partner, or with none chosen.
class FirendChatView : public Screen {
 public:
  FirendChatView();
  /// Shows the cache's conversations again.
  void updateView(const std::any& values) override;

 private:
  using Conversation = FirendSystemCache::Conversation;
  struct Shown {
    std::int64_t partnerId = 0;
    std::vector<FirendSystemCache::Line> lines;
    bool operator==(const Shown&) const = default;
  };

  void setUp(const std::any& values) override;
  void fillPartner(const Layout& row, const Conversation& conversation);
  void showLines();
  void sendTyped();
  void send(const std::string& text);

  std::int64_t partnerId_ = 0;  // 0: none
  Shown shown_;                 // in the list of lines
  std::shared_ptr<PVUI::TileList<Conversation>> partners_;
  std::shared_ptr<PVUI::AdaptList> lines_;
};
