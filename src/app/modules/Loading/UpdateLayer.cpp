#include "app/modules/Loading/UpdateLayer.h"

#include <cmath>

#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamebase/pvui/basic/TouchLayer.h"
#include "app/globalvar/Settings.h"
#include "app/modules/Loading/Components/UpdateAlert.h"
#include "app/modules/Loading/UpdateDescription.h"
#include "config/Startup.h"
#include "engine/core/App.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

namespace {

constexpr double tipHeight = 34, tipStep = 40;

std::shared_ptr<PVUI::Label> newText(const std::string& text, pv::Point at, pv::Point anchor, double size,
                                     PVUI::TextStyle style = {.color = pv::Color{0xc1, 0xd3, 0xff},
                                                              .halign = pv::HAlign::Center}) {
  style.size = size;
  style.outline = 2;
  return PVUI::newLabel({.x = at.x, .y = at.y, .anchorPoint = anchor, .text = text, .style = style});
}

}  // namespace

void UpdateLayer::build() {
  const auto [W, H] = pv::winSize();
  setContentSize({W, H});
  addChild(PVUI::newTouchLayer({.width = W, .height = H}));
  addBackground();
  const std::string version = std::to_string(settings().ENGINE_VERSION) + "－" + settings().APP_VERSION +
                              "（" + Settings::SCRIPT_VERSION() + "）";
  addChild(newText(version, {W - 10, H - 10}, PVUI::POINT_RIGHT_TOP, PVUI::FONT_SIZE_NORMAL, {}));
  // Two lines of four phrases: one would be wider than the screen.
  std::string notice = UpdateDescription(319);
  for (std::size_t at = 0, gap = 0; (at = notice.find("　", at)) != notice.npos; at += 3)
    if (++gap == 4) notice.replace(at, 3, "\n");
  addChild(bottomTips_ = newText(notice, {W / 2, 10}, PVUI::POINT_CENTER_BOTTOM, PVUI::FONT_SIZE_NORMAL));
  addChild(info_ = newText("", {W / 2, 50}, PVUI::POINT_CENTER, PVUI::FONT_SIZE_NORMAL));
  createRollTips();
  if (settings().USE_TEST_URL)
    addChild(newText("注意！连的是测试中央后台！", {1, H}, PVUI::POINT_LEFT_TOP, PVUI::FONT_SIZE_NORMAL, {}));
}

void UpdateLayer::addBackground() {
  const auto [W, H] = pv::winSize();
  const auto& picture = AgentResConfig::getLoadingBackground();
  const auto background = PVUI::newSprite({.x = W / 2 + picture.offsetX,
                                           .y = H / 2 + picture.offsetY,
                                           .anchorPoint = PVUI::POINT_CENTER,
                                           .src = picture.src});
  const auto [width, height] = background->getContentSize();
  if (width > 0 && height > 0) background->setScale(std::max(W / width, H / height));
  addChild(background);
}

void UpdateLayer::showInfo(const std::string& msg) {
  if (!msg.empty()) bottomTips_->setVisible(false);  // both have the same place
  info_->setVisible(true);
  info_->setText(msg);
}
void UpdateLayer::HideInfo() { info_->setVisible(false); }

// Tips

void UpdateLayer::createRollTips() {
  const double W = pv::winSize().width;
  rollTips_ = PVUI::newClippingRectangleNode(
      {.x = W / 2, .y = 90, .width = W, .height = tipHeight, .anchorPoint = PVUI::POINT_CENTER_BOTTOM});
  const double shown = tipHeight / 2;
  for (int i = 1; i <= 2; ++i)
    rollTips_->addChild(newText(GameTipsConfig::getRandomTip(), {W / 2, shown - i * tipStep},
                                PVUI::POINT_CENTER, PVUI::FONT_SIZE_NORMAL));
  rollTips_->schedule(
      [this, shown] {
        for (const auto& child : rollTips_->getChildren()) {
          const auto line = std::static_pointer_cast<PVUI::Label>(child);
          if (line->getPositionY() > shown - 1) {
            line->setPositionY(shown - 2 * tipStep);
            line->setText(GameTipsConfig::getNextTip());
          }
          line->runAction(pv::Act::moveBy(0.35, {0, tipStep}));
        }
      },
      2.5);
  rollTips_->setVisible(false);
  addChild(rollTips_);
}

void UpdateLayer::showRollTips() { rollTips_->setVisible(true); }
void UpdateLayer::hideRollTips() { rollTips_->setVisible(false); }
void UpdateLayer::setRollTipsPosition(double x, double y) { rollTips_->setPosition(x, y); }

// Alerts

void UpdateLayer::addAlert(const pv::Node::Ptr& alert) {
  const auto [W, H] = pv::winSize();
  alert->setPosition(W / 2, H / 2);
  addChild(alert);
  removeCompareInfo();
}

void UpdateLayer::createExitTip(int code) {
  addAlert(UpdateAlert::createAlert({.width = 450,
                                     .height = 300,
                                     .text = UpdateDescription(code),
                                     .onConfirm = [] { pv::App::current().quit(); },
                                     .confirmText = UpdateDescription(302)}));
}

void UpdateLayer::createDownloadAppTip(std::function<void()> confirmCallback) {
  addAlert(UpdateAlert::createAlert({.width = 450,
                                     .height = 300,
                                     .text = UpdateDescription(314),
                                     .onConfirm = std::move(confirmCallback),
                                     .addCancel = true}));
}

void UpdateLayer::createUpdateTip(std::function<void()> confirmCallback, std::function<void()>,
                                  std::int64_t size) {
  const std::int64_t hundredths = (size * 100 + 1'048'575) / 1'048'576;  // rounded up
  addAlert(UpdateAlert::createAlert({.width = 450,
                                     .height = 250,
                                     .text = formatText(UpdateDescription(318), hundredths / 100),
                                     .onConfirm = std::move(confirmCallback)}));
}

// Download

void UpdateLayer::createNetworkTip() {
  addChild(newText(UpdateDescription(310), {pv::winSize().width / 2, 6}, PVUI::POINT_CENTER_BOTTOM,
                   PVUI::FONT_SIZE_NORMAL));
}

void UpdateLayer::createProgressBar() {
  if (bar_) return;
  bar_ = PVUI::newNode({.x = pv::winSize().width / 2, .y = 110});
  const auto filling =
      PVUI::newSprite({.anchorPoint = PVUI::POINT_CENTER, .src = "Loading/progress_bar_bg.png"});
  const auto [width, height] = filling->getContentSize();
  bar_->addChild(filling);
  cover_ = pv::make<pv::Node>();
  cover_->setPosition(width / 2, 0);
  cover_->addChild(PVUI::newSprite({.width = width,
                                    .height = height,
                                    .anchorPoint = PVUI::POINT_RIGHT_CENTER,
                                    .src = "Loading/mask.png"}));
  bar_->addChild(cover_);
  bar_->addChild(PVUI::newScale9Sprite({.y = 1,
                                        .width = 700,
                                        .anchorPoint = PVUI::POINT_CENTER,
                                        .style = {"Loading/progress_bar_fg.png", {70, 70, 1, 1}}}));
  addChild(bar_);
}

void UpdateLayer::setProgressBarPercent(double p) {
  if (cover_) cover_->setScaleX(1 - p + 0.001);
}

void UpdateLayer::createDownloadInfo() {
  removeCompareInfo();
  download_ = PVUI::newNode({.x = pv::winSize().width / 2 - 40, .y = 50});
  const auto add = [this](double x, pv::Point anchor, const std::string& text) {
    const auto label = newText(text, {x, -10}, anchor, 21);
    download_->addChild(label);
    return label;
  };
  add(-230, PVUI::POINT_LEFT_BOTTOM, UpdateDescription(309));
  sizes_ = add(-110, PVUI::POINT_LEFT_BOTTOM, "0");
  add(100, PVUI::POINT_LEFT_BOTTOM, UpdateDescription(307));
  speed_ = add(170, PVUI::POINT_LEFT_BOTTOM, "0");
  percent_ = add(310, PVUI::POINT_RIGHT_BOTTOM, "0");
  add(310, PVUI::POINT_LEFT_BOTTOM, "%");
  addChild(download_);
}

void UpdateLayer::setCurrentDownloadNum(const std::string& text) {
  if (download_) sizes_->setText(text);
}
void UpdateLayer::setDownloadSpeed(const std::string& text) {
  if (download_) speed_->setText(text);
}
void UpdateLayer::setDownloadPercent(int p) {
  if (download_) percent_->setText(p);
}

void UpdateLayer::removeCompareInfo() {
  if (download_) download_->removeFromParent();
  download_.reset();
}
