/*
 * Plays two pictures in turn on a white layer and then enters the login scene. Each picture's
 * action sequence ends in a callback: the first starts the second, and the second leaves for the
 * login.
 */
#include "app/gamebase/pvui/public/LogoLayer.h"

#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/Sprite.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/FlowManager.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

namespace {

// Starts fully transparent, so that both pictures can share the centre and the second stays unseen
// until its turn.
std::shared_ptr<PVUI::Sprite> addPicture(pv::Node& layer, const std::string& src) {
  const auto [W, H] = pv::winSize();
  const auto picture =
      PVUI::newSprite({.x = W / 2, .y = H / 2, .anchorPoint = PVUI::POINT_CENTER, .src = src, .opacity = 0});
  layer.addChild(picture);
  return picture;
}

void play(pv::Node& picture, std::function<void()> after) {
  using namespace pv::Act;
  picture.runAction(sequence({fadeIn(0.2), delay(1), fadeOut(0.5), call(std::move(after))}));
}

}  // namespace

pv::Node::Ptr LogoLayer::createLogoLayer() {
  const auto layer = PVUI::newLayer();
  const auto white = PVUI::newLayerColor({.color = PVUI::COLOR_WHITE});
  layer->addChild(white);
  const auto logo = addPicture(*white, ResDefine::LOGO_MOSSEL_PNG);
  const auto notice = addPicture(*white, ResDefine::LOGO_NOTICE_PNG);
  // The raw pointer relies on `white`, which owns both pictures. Each takes 0.2 + 1 + 0.5 = 1.7 s.
  play(*logo, [notice = notice.get()] {
    play(*notice, [] {
      FlowManager::setISPlayNotice();
      FlowManager::enterLoginScene();
    });
  });
  return layer;
}
