/*
 * Adds the lines of the story to the screen one after another from a timer, then lets the timer
 * count down to closing. `linesShown_` tells which of the two a tick does, and a tap either brings
 * on the remaining lines at once or, when none remain, closes. Both ways out meet in `close`,
 * which fades the screen out, closes it and then calls the end callback.
 */
#include "app/modules/Login/Components/PrologueLayer.h"

#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Login/LoginEvents.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

using namespace pv;

namespace {

constexpr std::string_view story[] = {"柳汀渡口",
                                      "湖上起了雾，船却还在走。",
                                      "你坐在船头，一路没有说话。",
                                      "摆渡的老人忽然停了橹……",
                                      "三天前，村里的铜钟不见了。",
                                      "从那以后，再没有人听见晨钟。",
                                      "你却听见对岸传来一声闷响。",
                                      "一声，两声，三声……",
                                      "老人变了脸色，你的手却很稳。",
                                      "你走江湖，本不爱管闲事。",
                                      "可那钟声，像在叫你的名字……",
                                      "船靠了岸，天也快亮了。"};

}  // namespace

PrologueLayer::PrologueLayer() : Screen(ResDefine::LOGIN_PROLOGUE_LAYOUT_PATH) {
  setLayer(LayerManager::layers().loadingLayer);
}

void PrologueLayer::setUp(const std::any& values) {
  endCallback_ = valuesOf<Prologue>(values).endCallback;
  ui.root()->setContentSize(winSize());  // an opening animation centres it by its size
  ui.placeAt({0, 0});
  ui.get("colorLayer")->setContentSize({winSize().width, winSize().height + 300});
  ui.onTap("colorLayer", [this] { allShow(); });
  ui.setVisible("continue", false);
  showPrologue();
}

void PrologueLayer::showPrologue() {
  timer_ = schedule([this] { nextLine(); }, 1.5);
  nextLine();
}

void PrologueLayer::nextLine() {
  // With 12 lines and 1.5 s between ticks, the last line comes 16.5 s after the first; the five
  // ticks that follow close the screen at 24 s.
  if (linesShown_ == std::size(story)) return countDownToClose();
  ++linesShown_;
  createLine(story[linesShown_ - 1], winSize().height - 50.0 * static_cast<double>(linesShown_) - 100);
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
  ui.get("colorLayer")->addChild(line);
}

void PrologueLayer::allShow() {
  if (linesShown_ == std::size(story)) return close();
  while (linesShown_ < std::size(story)) nextLine();
  ui.setVisible("continue", true);
  // Replaces the 1.5 s timer, so the five ticks of the count-down now take 5 s.
  timer_ = schedule([this] { countDownToClose(); }, 1);
}

void PrologueLayer::countDownToClose() {
  ui.setVisible("continue", true);
  if (--ticksLeft_ == 0) close();
}

void PrologueLayer::close() {
  // A tap during the half second of fading may call this again; only the first call goes on, so
  // the end callback runs once.
  if (std::exchange(closing_, true)) return;
  timer_.stop();
  ui.setVisible("continue", false);
  ui.setChild("colorLayer", nullptr);
  const auto finish = owned([this] {
    closeView();
    if (endCallback_) endCallback_();
  });
  ui.root()->runAction(Act::sequence({Act::fadeOut(0.5), Act::call(finish)}));
}
