// Words on a picture, and frames with ornaments.
#pragma once

#include "app/gamebase/pvui/basic/Box.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/LayerStack.h"
#include "app/gamebase/pvui/basic/Node.h"

namespace UIPublic {

/// A picture with a text in its middle.
class Plate : public PVUI::Image {
 public:
  Plate(const PVUI::ImageParams& picture, std::shared_ptr<PVUI::Label> label)
      : Image(picture), label_(std::move(label)) {}
  void build() override;

  virtual void setString(const PVUI::Text& str) { label_->setText(str); }
  void setText(const PVUI::Text& str) { setString(str); }
  PVUI::Label& label() const { return *label_; }

 protected:
  void centerLabel();

 private:
  std::shared_ptr<PVUI::Label> label_;
};

struct PlateParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  PVUI::Text text = "";
};
/// A heading on a plate of 212 × 35.
std::shared_ptr<Plate> newChapterNode(const PlateParams& params = {});
std::shared_ptr<Plate> newChapterNode2(const PlateParams& params = {});
/// A plate for above the heads of guild members; 50 high.
std::shared_ptr<Plate> newBroadCastStyleTip(const PlateParams& params = {});
std::shared_ptr<Plate> newTitleYellowLabelBg(const PlateParams& params = {});
std::shared_ptr<Plate> newTextWithTextBg1(const PlateParams& params = {},
                                          const std::optional<PVUI::TextStyle>& paramsTextStyle = {});

inline constexpr struct WithBack {
} withBack;
/// A change of power on a plate that grows with it.
std::shared_ptr<Plate> newMainUIPowerLabel(PVUI::LabelParams params, WithBack, bool isMinus = false);

struct LevelLabelParams {
  double x = 0, y = 0;
  int level = 0;
  std::optional<std::string> src = {};
};
class LevelLabel : public Plate {
 public:
  using Plate::Plate;
  int getLevel() const { return level_; }
  void setLevel(int value = 0) { setString(level_ = value); }

 private:
  int level_ = 0;
};
std::shared_ptr<LevelLabel> newLevelLabelWithBg(const LevelLabelParams& params = {});

struct HuaBiaoParams {
  std::string text = {};
  double size = 20;
  std::string color = "#a4da84";
  bool gray = false;
};
/// The badge of a set of equipment.
class HuaBiao : public pv::Node {
 public:
  void update(const HuaBiaoParams& params);
};
std::shared_ptr<HuaBiao> createHuaBiao(const HuaBiaoParams& params = {});

struct ActiveFlagParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  bool canActive = false;  // else it is active already
};
std::shared_ptr<PVUI::Image> newActiveFlag(const ActiveFlagParams& params = {});

struct AdornTextParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_LEFT_BOTTOM;
  double margin = 0;
  std::string src = {};
};
/// The picture of a title between two ornaments.
std::shared_ptr<PVUI::Box> newAdornText(const AdornTextParams& params);
/// The same over a light that moves; both lie around the node's origin.
pv::Node::Ptr newTitleEffectWithText(const PVUI::NodeParams& params, const std::string& src);

struct FrameParams {
  double x = 0, y = 0;
  std::optional<double> width = {}, height = {};
  pv::Point anchorPoint = PVUI::POINT_CENTER;
};
/// A frame. With `border` it has ornaments in two opposite corners.
std::shared_ptr<PVUI::Image> newAngleFrame(const FrameParams& params, bool border = false);
/// A frame with ornaments in the upper corners.
std::shared_ptr<PVUI::Image> newFrame25(const FrameParams& params);
/// A vertical line, `width` long.
std::shared_ptr<PVUI::Image> newSepLine11(PVUI::ImageParams params);

/// The pages of a window that has its tabs at the left.
std::shared_ptr<PVUI::LayerStack> newFixPosLayerStack(PVUI::LayerStackParams params);

}  // namespace UIPublic
