#include "app/modules/Copy/CopyModule/CopyModule.h"

#include "app/gamebase/pvui/basic/Button.h"
#include "app/gamedefine/client/UIType.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Copy/CopyEvents.h"
#include "app/modules/MainUI/MultiModeContainer.h"

namespace {

class LeaveBox : public MultiModeContainer {
  static pv::Point home() { return {pv::winSize().width - 84, pv::winSize().height - 161}; }

  void setUp() override { setPosition(home()); }
  void onEnterMode(MainUIModes mode) override {
    if (mode == MainUIModes::NORMAL || mode == MainUIModes::FUNCTION)
      moveTo({home().x, pv::winSize().height + 68}, {.hideOnFinish = true});
    else if (mode == MainUIModes::FIGHT_COPY)
      moveTo(home());
  }
};

}  // namespace

CopyModule::CopyModule() { setLayer(LayerManager::layers().mainUILayer); }

pv::Node::Ptr CopyModule::_initRealView(const std::any&) {
  const PVUI::StateStyle look{.skin = PVUI::uiSkin(UIType::BUTTON, "btn_exit1")};
  leaveButton_ = PVUI::newButton({.style = {look, look, look}, .onClick = [] {
                                    EventDispatcher::dispatchEvent(EventType::COPY_SHOW_EXIT_ALERT);
                                  }});
  leaveButton_->setName("leaveButton");
  const auto box = pv::make<LeaveBox>();
  box->addChild(leaveButton_);
  const auto root = pv::make<pv::Node>();
  root->addChild(box);
  return root;
}

EmptyCopyModule::EmptyCopyModule() { setLayer(LayerManager::layers().mainUILayer); }
