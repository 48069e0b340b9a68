// The standard panel for the entrance of a dungeon: a framed picture, and the items that may drop.
#pragma once

#include <optional>

#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/Copy/CopyEntrance/CopyEntranceBgImage.h"

class ItemCell;

namespace CopyEntranceGeneral {

struct Params {
  double x = 0, y = 0, width = 100, height = 100;
  pv::Point anchorPoint = {0.5, 0.5};              // of the picture's crop
  std::optional<Define::ECopyType> copyType = {};  // without one, sparks run around the drops
  std::string bgSrc = {};
  std::vector<int> dropItems = {};  // the box has room for three
  int frameZorder = 0;
  double pyx = 8;  // the picture is this much smaller than the panel
};

class Panel : public pv::Node {
 public:
  explicit Panel(Params params) : params_(std::move(params)) {}
  void build() override;

  void updateBgSource(const std::string& src) { background_->updateRes(src); }
  /// Refills the cells that it has. Those beyond the list become empty.
  void updateDropItmes(const std::vector<int>& itemCodes);

 private:
  Params params_;
  std::shared_ptr<CopyEntranceBgImage::Cropped> background_;
  std::vector<std::shared_ptr<ItemCell>> cells_;
};

inline std::shared_ptr<Panel> createGeneralEntrance(const Params& params) { return pv::make<Panel>(params); }

}  // namespace CopyEntranceGeneral
