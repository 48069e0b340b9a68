/*
 * Ties the friends' controller and proxy to one module type and each view class to its `UIMap`
 * value, under which they are found later.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/FirendSystem/Components/AddFirendNameView.h"
#include "app/modules/FirendSystem/Components/AddFirendView.h"
#include "app/modules/FirendSystem/Components/FirendChatView.h"
#include "app/modules/FirendSystem/Components/FirendList.h"
#include "app/modules/FirendSystem/Components/SearchFirendView.h"
#include "app/modules/FirendSystem/FirendSystemController.h"

FEATURE(FirendSystem) {
  feature.controller<FirendSystemController>(ModuleType::FIREND);
  feature.proxy<FirendSystemProxy>(ModuleType::FIREND);
  feature.view<AddFirendNameView>(UIMap::ADDFIRENDNAME);
  feature.view<AddFirendView>(UIMap::ADDFIREND_VIEW);
  feature.view<FirendChatView>(UIMap::FIREND_CHAT);
  feature.view<FirendList>(UIMap::FIREND_LIST);
  feature.view<SearchFirendView>(UIMap::SEARCH_FIREND);
  feature.staysAtEntry(UIMap::FIREND_CHAT);
  // Runs at each entry, so that people stored during an earlier one don't mix with those of the
  // next.
  feature.onEntry([] { Cache::firendSystemCache().forgetPeople(); });
}
