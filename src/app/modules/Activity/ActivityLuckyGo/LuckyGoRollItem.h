// A digit on a rolling column. A question mark covers it until it is revealed.
#pragma once

#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/public/ScrollActionNode.h"

struct LuckyGoRollItemParams {
  double x = 0, y = 0, width = 160, height = 205;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::string bgSrc = {};  // default: "buttomOnline" of the group of activities
  double questionScale = 1, goLabelScale = 1;
  PVUI::Callback<> onEnd = {};  // called when the column rests on the digit of `actionTo`
};

class LuckyGoRollItem : public PVUI::Image {
 public:
  /// What an update does. An empty one shows the question mark.
  struct Info {
    std::optional<int> num = {};       // the digit to show at once
    bool action = false;               // starts to roll
    std::optional<int> actionTo = {};  // rolls on, and stops at this digit
  };

  explicit LuckyGoRollItem(const LuckyGoRollItemParams& params);
  void build() override;

  void updateByInfo(const Info& info);
  bool isQuestion() const { return question_->isVisible(); }
  bool isAction() const { return column_->isAction(); }

 private:
  LuckyGoRollItemParams params_;
  std::shared_ptr<UIPublic::ScrollActionNode> column_;
  Ptr question_;
};
std::shared_ptr<LuckyGoRollItem> createLuckyGoRollItem(const LuckyGoRollItemParams& params = {});
