/*
 * Shows two drawing effects side by side: a whitened running sprite, and a button with both an
 * outline and an outer glow. The statistics are switched on as the page is built.
 */
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/public/QuickCode.h"
#include "app/gamedefine/client/ResType.h"
#include "app/managers/ResManager.h"
#include "app/modules/Test/OtherTests/OtherTests.h"
#include "engine/draw/Stats.h"

using namespace pv;

namespace OtherTests {

Node::Ptr ShaderTest() {
  showStats(true);
  const auto flash =
      PVUI::newSpxSprite({.src = "Model/fox.sprite", .action = "run_fr", .scale = 1.5, .repeatCount = 10});
  flash->setShaderWhiteEnabled(true);
  flash->setShaderWhiteRate(1);
  const auto tower = UIPublic::newButton({}, ResManager::getResSub(ResType::COPY, "copySweep", "building3"));
  tower->setEffectOutLine(8, PVUI::COLOR_WHITE, 3.5);
  tower->setEffectOutGlow(8, PVUI::COLOR_WHITE, 3.5);

  auto gallery = make<UITests::Gallery>();
  gallery->grid("", {{"setShaderWhiteRate", flash}, {"setEffectOutLine, setEffectOutGlow", tower}}, 2, 260);
  // The shift counts from the place grid() gave the sprite, so it has to come after that call.
  flash->setPositionY(flash->getPositionY() - 70);  // it stands on its origin
  return gallery;
}

}  // namespace OtherTests
