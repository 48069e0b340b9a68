/*
 * Shows two pairs of logos in turn over a full-screen background, then calls `onSceneEnd`. The
 * background and the engine's logo stay throughout, while one sequence of actions on `holder`
 * swaps the pairs and keeps the time.
 */
#include "app/modules/Loading/SceneLogo.h"

#include "app/gamebase/pvui/basic/Sprite.h"
#include "engine/scene/Action.h"
#include "engine/scene/Scene.h"

namespace {

const std::string folder = "Image/Login/";

std::shared_ptr<PVUI::Sprite> addPicture(pv::Node& holder, const std::string& name, pv::Point at) {
  const auto picture =
      PVUI::newSprite({.x = at.x, .y = at.y, .anchorPoint = PVUI::POINT_CENTER, .src = folder + name});
  holder.addChild(picture);
  return picture;
}

}  // namespace

void SceneLogo::run(std::function<void()> onSceneEnd, bool) {
  const auto [W, H] = pv::winSize();
  // On a screen 1000 wide, the two logos are centred at 280 and 720.
  const pv::Point left{W / 2 - 220, H / 2}, right{W / 2 + 220, H / 2};
  const auto scene = pv::make<pv::Scene>();
  const auto holder = pv::make<pv::Node>();
  scene->addChild(holder);
  holder->addChild(PVUI::newSprite({.x = W / 2,
                                    .y = H / 2,
                                    .width = W,
                                    .height = H,
                                    .anchorPoint = PVUI::POINT_CENTER,
                                    .src = folder + "logo_bg_x.png"}));
  addPicture(*holder, "logo_engine.png", {W / 2, H * 0.1});

  // The pictures on show. Both steps share this vector, so the second can remove what the first
  // added; at the first step it is empty and nothing is removed.
  const auto pair = std::make_shared<std::vector<pv::Node::Ptr>>();
  // `holder` goes in as a plain pointer because it runs the action itself. A shared pointer would
  // let it keep itself alive through its own action.
  const auto show = [=, holder = holder.get()](const char* first, const char* second) {
    return pv::Act::call([=] {
      for (const auto& old : *pair) old->removeFromParent();
      *pair = {addPicture(*holder, first, left), addPicture(*holder, second, right)};
    });
  };
  holder->runAction(pv::Act::sequence({show("logo_engine_name.png", "logo_ostrel.png"), pv::Act::delay(3),
                                       show("logo_corvane.png", "logo_brisel.png"), pv::Act::delay(3),
                                       pv::Act::call(std::move(onSceneEnd))}));
  pv::Scene::run(scene);
}
