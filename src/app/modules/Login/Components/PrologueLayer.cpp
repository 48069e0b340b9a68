#include "app/modules/Login/Components/PrologueLayer.h"

#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Login/LoginEvents.h"
#include "engine/layout/LayoutFile.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

constexpr std::string_view story[] = {"柳汀渡口",
                                      "湖上起了雾，船却还在走。",
                                      "你坐在船头，一路没有说话。",
                                      "摆渡的老人忽然停了橹……",
                                      "三天前，村里的铜钟沉了湖。",
                                      "从那以后，再没有人听见晨钟。",
                                      "你却听见水下传来一声闷响。",
                                      "一声，两声，三声……",
                                      "老人变了脸色，你的手却很稳。",
                                      "你走江湖，本不爱管闲事。",
                                      "可那钟声，像在叫你的名字……",
                                      "船靠了岸，天也快亮了。"};

}  // namespace

PrologueLayer::PrologueLayer() { setLayer(LayerManager::layers().loadingLayer); }

Node::Ptr PrologueLayer::_initRealView(const std::any& values) {
  endCallback_ = valuesOf<Prologue>(values).endCallback;
  const auto root = LayoutFile::load(ResDefine::LOGIN_PROLOGUE_LAYOUT_PATH);
  const auto layer = LayoutFile::child<Widget>("colorLayer", root);
  layer->setContentSize({winSize().width, winSize().height + 300});
  layer->setTouchEnabled(true);
  layer->onClick([this](Widget&) { allShow(); });
  lines_ = layer;
  continue_ = LayoutFile::child("continue", root);
  continue_->setVisible(false);
  showPrologue();
  return root;
}

/// The timers are the layer's own, so that they end with it.
void PrologueLayer::every(double seconds, void (PrologueLayer::*step)()) {
  timer_ = lines_->schedule([this, step] { (this->*step)(); }, seconds);
}

void PrologueLayer::showPrologue() {
  every(1.5, &PrologueLayer::nextLine);
  nextLine();
}

void PrologueLayer::nextLine() {
  if (shown_ == std::size(story)) return countDown();
  ++shown_;
  createLine(story[shown_ - 1], winSize().height - 50.0 * static_cast<double>(shown_) - 100);
}

void PrologueLayer::createLine(std::string_view text, double y) {
  const auto line = PVUI::newRichText({.x = 100,
                                       .y = y,
                                       .width = 700,
                                       .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                       .text = std::string(text),
                                       .style = {.size = 29, .color = {240, 250, 255}}});
  line->setOpacity(0);
  line->runAction(Act::fadeIn(0.8));
  lines_->addChild(line);
}

void PrologueLayer::allShow() {
  if (shown_ == std::size(story)) return close();
  while (shown_ < std::size(story)) nextLine();
  continue_->setVisible(true);
  every(1, &PrologueLayer::countDown);
}

void PrologueLayer::countDown() {
  continue_->setVisible(true);
  if (--countdown_ == 0) close();
}

void PrologueLayer::close() {
  if (std::exchange(closing_, true)) return;
  timer_.stop();
  continue_->setVisible(false);
  lines_->removeAllChildren();
  getRealView()->runAction(Act::sequence({Act::fadeOut(0.5), Act::call([weak = weak_from_this()] {
                                            const auto self =
                                                std::static_pointer_cast<PrologueLayer>(weak.lock());
                                            if (!self) return;
                                            self->closeView();
                                            if (self->endCallback_) self->endCallback_();
                                          })}));
}
