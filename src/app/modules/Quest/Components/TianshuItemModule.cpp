/*
 * Draws one book of the carousel and reports taps on it through `onTap_`. Its owner moves it with
 * `setItemPosition`, which also shortens the background with the distance from the centre.
 */
#include "app/modules/Quest/Components/TianshuItemModule.h"

#include <cmath>

#include "app/common/StringUtil.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "engine/widgets/Widget.h"

namespace {

constexpr double FULL_HEIGHT = 258;
constexpr double TAP_SLOP = 10;

}  // namespace

TianshuItemModule::TianshuItemModule(int kind, std::function<void()> onTap)
    : Component(ResDefine::TIANSHU_LAYOUT_PATH_TIANSHUITEM), kind_(kind), onTap_(std::move(onTap)) {}

void TianshuItemModule::setUp() {
  setName("kind_" + std::to_string(kind_));
  // Measured before `setItemPosition` first resizes the background; later heights are computed
  // from this original size.
  layoutSize_ = ui.get("tianshuBg")->getContentSize();
  ui.setText("tianshu_txt_name", Define::TIANSHU_TYPE_NAME[kind_]);
  ui.setPicture("tianshu_img_icon", formatText(ResDefine::TIANSHU_IMG_ICON, kind_));
  // The item follows a drag, so that ends on it too.
  ui.get<pv::Widget>("touchPanel")->onClick([this](pv::Widget& area) {
    if (pv::Point::distance(area.getTouchBeganPosition(), area.getTouchEndPosition()) < TAP_SLOP) onTap_();
  });
}

void TianshuItemModule::setItemPosition(double x) {
  const double distance = std::abs(x - STRIP_CENTRE);
  // At the centre the height is the full 258. At x = 150 the distance is 225, which takes off 22.5
  // and three tenths of the layout's height.
  const double height = FULL_HEIGHT - layoutSize_.height * distance / STRIP_WIDTH - 0.1 * distance;
  ui.get("tianshuBg")->setContentSize({layoutSize_.width, std::max(0.0, height)});
  setPositionX(x);
}
