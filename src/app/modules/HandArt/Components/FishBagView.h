#pragma once

#include "app/gamebase/mvc/Screen.h"
#include "app/modules/HandArt/HandArtCache.h"

/// Bait, catches and spare tackle, and the rod and basket that are worn.
class FishBagView : public Screen {
 public:
  enum class Update { content, equipUpdate };

  FishBagView();

  void updateView(const std::any& values) override;

 private:
  void setUp(const std::any&) override;
  void readContent();
  void showTackle();
  void showSlot(std::string_view name, Define::ETIMETYPE part);

  std::vector<std::optional<Protos::CommItemBaseData>> cells_;
};
