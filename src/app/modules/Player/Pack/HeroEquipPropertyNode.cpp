/*
 * Creates role equipment panels and remembers the newest one by a weak pointer, so the free
 * functions can reach it without keeping it alive. Each refresh passes a member function to one
 * helper, which looks the panel up first.
 */
#include "app/modules/Player/Pack/HeroEquipPropertyNode.h"

#include "app/modules/Player/Pack/RoleEquipPropertyView.h"
#include "engine/core/Runtime.h"

namespace PVUI {
namespace {

struct LastRolePanel {
  std::weak_ptr<RoleEquipPropertyView> view;
};

void call(void (RoleEquipPropertyView::*operation)()) {
  if (auto* view = getRoleProperty()) (view->*operation)();
}

}  // namespace

pv::Node::Ptr equipPropertyNode(RolePanelKind value) {
  const auto view = pv::make<RoleEquipPropertyView>(value);
  Layout(view).centre();
  // A second panel takes the first one's place here, even while the first is still shown.
  pv::moduleState<LastRolePanel>().view = view;
  return view;
}

RoleEquipPropertyView* getRoleProperty() {
  const auto view = pv::moduleState<LastRolePanel>().view.lock();
  // The lock ends with this call, so use the raw pointer at once and don't store it.
  return view && view->isRunning() ? view.get() : nullptr;
}

void updataHeroEquip() { call(&RoleEquipPropertyView::setEquipItemShow); }

void updataHeroList() { call(&RoleEquipPropertyView::updataHeroTable); }

void updataRoleInfo() { call(&RoleEquipPropertyView::updataRoleInfo); }

void updataProperty() { call(&RoleEquipPropertyView::updataProperty); }

void setPropertPanelShow() { call(&RoleEquipPropertyView::setPropertPanelShow); }

void setEquipLyaerShow() { call(&RoleEquipPropertyView::setEquipLayerShow); }

}  // namespace PVUI
