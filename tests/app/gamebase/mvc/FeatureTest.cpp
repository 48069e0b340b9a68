// A small feature, from its controller to its windows.
#include "GameTest.h"
#include "app/gamebase/mvc/GameController.h"
#include "app/gamebase/mvc/GameProxy.h"
#include "app/managers/LayerManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/PopUpManager.h"
#include "app/managers/Views.h"
#include "app/modules/Order.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Scene.h"
#include "engine/widgets/Button.h"

using namespace pv;

namespace {

struct Words {
  std::string text = "silence";
};

// A window with a single label. The counters are static, so tests can read them after the view
// itself is gone.
class BellView : public View {
 public:
  BellView() { setLayer(LayerManager::layers().windowLayer); }
  void updateView(const std::any& values) override { label_->setString(valuesOf<Words>(values).text); }
  static inline int complete = 0, destroyed = 0;

 protected:
  Node::Ptr _initRealView(const std::any& values) override {
    const auto root = make<Node>();
    root->setName("bell");
    root->addChild(label_ = make<Label>());
    label_->setName("bell_text");
    // The label must exist by now, because updateView writes into it without checking.
    updateView(values);
    return root;
  }
  void _showComplete() override { ++complete; }
  void _onRealViewDestroy() override { ++destroyed; }

 private:
  std::shared_ptr<Label> label_;
};

class BellProxy : public Proxy {};

// Logs each show and hide, so a test can compare the whole sequence. Its proxy is always that of
// NEWBIE, whatever module it is added as.
class BellController : public Controller {
 public:
  std::string told;

 protected:
  std::shared_ptr<View> _initViewClass() override { return std::make_shared<BellView>(); }
  Proxy* _initProxyInstance() override { return GameProxy::getProxy(ModuleType::NEWBIE); }
  void _onShow(const std::any&) override { told += "show "; }
  void _onHide() override { told += "hide "; }
};

struct Feature : GameTest {
  Feature() {
    start();
    // Static counters survive from one test to the next, so they are reset here.
    BellView::complete = BellView::destroyed = 0;
  }
  /// A button over the whole map; gives the number of its clicks.
  const int& buttonBeneath() {
    const auto button = make<Button>();
    button->setContentSize(winSize());
    button->setPosition(375, 667);
    button->onClick([this](const auto&) { ++clicks_; });
    LayerManager::add2MapLayer(button);
    return clicks_;
  }
  static BellController& add(ModuleType moduleType) {
    GameController::add(moduleType, make<BellController>());
    return *GameController::getCtrl<BellController>(moduleType);
  }

 private:
  int clicks_ = 0;
};

}  // namespace

TEST_F(Feature, OpeningAnOrdinaryModuleClosesTheOthers) {
  auto& map = add(ModuleType::MAP);
  auto& shop = add(ModuleType::SHOP);
  auto& mail = add(ModuleType::MAILBOX);
  ModuleManager::closeAll();
  // A resident module stays open when an ordinary one opens, so map never logs a hide.
  ModuleManager::open(ModuleType::MAP, {.isResident = true});
  ModuleManager::open(ModuleType::SHOP, {.values = Words{"ding"}});
  EXPECT_TRUE(has("ding"));
  // The shop is already open, so this neither shows it again nor adds to its log. Opening the
  // mailbox then hides it.
  ModuleManager::open(ModuleType::SHOP, {.values = Words{"ignored"}});
  ModuleManager::open(ModuleType::MAILBOX);
  EXPECT_EQ(map.told + "| " + shop.told + "| " + mail.told, "show | show hide | show ");
  EXPECT_FALSE(ModuleManager::isOpened(ModuleType::SHOP));

  // With closeOthers off the mailbox stays open beneath the shop, and closeLast takes away only
  // the shop.
  ModuleManager::open(ModuleType::SHOP, {.closeOthers = false});
  ModuleManager::closeLast();
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::MAILBOX));
  // Closes the mailbox but spares the resident map, which isOpenedAny doesn't count either.
  ModuleManager::closeAll(ModuleManager::Kind::Ordinary);
  EXPECT_FALSE(ModuleManager::isOpenedAny());
  EXPECT_TRUE(ModuleManager::isOpened(ModuleType::MAP));
  // Must pass without an exception.
  ModuleManager::open(ModuleType::NEWBIE);  // which no feature registers
}

TEST_F(Feature, AControllerAsksItsOwnProxy) {
  for (const ModuleType moduleType : PROXY_ORDER)
    EXPECT_TRUE(GameProxy::getProxy(moduleType)) << moduleName(moduleType);
  auto& bell = add(ModuleType::SHOP);
  // The controller asks for the proxy of NEWBIE, which isn't registered until the next line.
  EXPECT_THROW(bell.getProxy(), Error);
  GameProxy::add(ModuleType::NEWBIE, make<BellProxy>());
  EXPECT_EQ(&bell.getProxy<BellProxy>(), GameProxy::getProxy(ModuleType::NEWBIE));
}

TEST_F(Feature, AViewGrowsOnADarkMaskAndShrinksAway) {
  // Registers how the view is made; showView looks the maker up by this name.
  addView(UIMap::SHOP_VIEW, makeAs<View, BellView>);
  const int& beneath = buttonBeneath();
  const auto view = ModuleManager::showView(
      UIMap::SHOP_VIEW, {.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true}, Words{"ding"});
  EXPECT_NEAR(find("bell")->getScale(), 0.01, 1e-6);
  // The mask must catch touches from the first moment, while the window is still tiny.
  tap({10, 10});
  EXPECT_EQ(beneath, 0);
  run(0.2);
  EXPECT_NEAR(find("bell")->getScale(), 1, 1e-6);
  EXPECT_EQ(BellView::complete, 1);
  ModuleManager::updateView(UIMap::SHOP_VIEW, Words{"dong"});
  EXPECT_TRUE(has("dong"));

  // While it shrinks the view is still registered under its name. The second call must not start
  // another closing, so it is destroyed just once.
  view->closeView();
  view->closeView();  // an impatient player
  EXPECT_EQ(ModuleManager::getView(UIMap::SHOP_VIEW), view);
  run(0.2);
  EXPECT_FALSE(has("bell"));
  EXPECT_EQ(ModuleManager::getView(UIMap::SHOP_VIEW), nullptr);
  EXPECT_EQ(BellView::destroyed, 1);
  // The mask has gone with the window, so the button gets the touch again.
  tap({10, 10});
  EXPECT_EQ(beneath, 1);
}

TEST_F(Feature, ANameThatIsOpenedTwiceHasTwoWindowsAndKnowsTheLatest) {
  addView(UIMap::SHOP_VIEW, makeAs<View, BellView>);
  const auto first = ModuleManager::showView(UIMap::SHOP_VIEW);
  const auto second = ModuleManager::showView(UIMap::SHOP_VIEW);
  // Closing by name takes the latest window, and the name then refers to the earlier one again.
  ModuleManager::closeView(UIMap::SHOP_VIEW);
  EXPECT_TRUE(first->isShow());
  EXPECT_FALSE(second->isShow());
  EXPECT_EQ(ModuleManager::getView(UIMap::SHOP_VIEW), first) << "or its own buttons could not close it";
  // Two windows are open under the name once more, so closing all must find both.
  ModuleManager::showView(UIMap::SHOP_VIEW);
  ModuleManager::closeAllRunningLayer();
  EXPECT_FALSE(has("bell"));
}

TEST_F(Feature, WindowsOfEveryKindCloseTogether) {
  addView(UIMap::SHOP_VIEW, makeAs<View, BellView>);
  ModuleManager::showView(UIMap::SHOP_VIEW);
  const auto window = make<Node>();
  // A plain node without a View behind it is a window of the other kind.
  ModuleManager::showWindow(window);
  ModuleManager::closeAllRunningLayer();
  EXPECT_FALSE(has("bell"));
  EXPECT_FALSE(window->isRunning());
}

TEST_F(Feature, APopUpStandsInTheMiddleAndMayKeepTouchesToItself) {
  const int& beneath = buttonBeneath();
  // The first window lets the tap through to the button, the modal one keeps it, so both rounds
  // together give one click.
  for (const bool modal : {false, true}) {
    const auto window = make<Node>();
    PopUpManager::addPopUp(window, nullptr, modal);
    EXPECT_EQ(window->convertToWorldSpace({0, 0}), (Point{375, 667}));
    tap({10, 10});
  }
  EXPECT_EQ(beneath, 1);
}

TEST_F(Feature, ARebuiltSceneKeepsOnlyItsLastLayer) {
  // The test holds both nodes, so they can still be asked after their layers are rebuilt.
  const auto kept = make<Node>(), lost = make<Node>();
  LayerManager::layers().saveLayer->addChild(kept);
  LayerManager::add2TopLayer(lost);
  const auto layer = LayerManager::layers().topLayer;
  // A second init replaces the layers: the top layer is a new one and its child is dropped, while
  // the child of saveLayer is carried over.
  LayerManager::init();
  EXPECT_TRUE(kept->isRunning());
  EXPECT_FALSE(lost->isRunning());
  EXPECT_NE(LayerManager::layers().topLayer, layer);
}
