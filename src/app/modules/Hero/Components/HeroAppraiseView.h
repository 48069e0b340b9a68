#pragma once

#include "app/gamebase/mvc/Component.h"
#include "schema/binary/comm.h"

/// What players have written about a knight, with a field to write in. It is empty until the list arrives.
class HeroAppraiseView : public Component {
 public:
  explicit HeroAppraiseView(int knightId);

  /// Shows the cache's comments if they are new and about this knight, and takes what was sent out of the
  /// field.
  void updataScollowItem();

 private:
  void setUp() override;
  void submit();

  int knightId_;
  std::string sent_;  // the last comment
  std::optional<std::vector<Protos::CommCommentData>> shown_;
};
