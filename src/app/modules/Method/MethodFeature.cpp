/*
 * Registers the formation module: its controller, its proxy and six views, each under an id of its
 * own.
 */
#include "app/gamebase/mvc/Feature.h"
#include "app/modules/Method/MethodController.h"
#include "app/modules/Method/MethodItem/MethodExe.h"
#include "app/modules/Method/MethodItem/MethodOnceEnough.h"
#include "app/modules/Method/MethodItem/MethodOnceLayer.h"
#include "app/modules/Method/MethodItem/MethodOnceNotEnough.h"
#include "app/modules/Method/MethodItem/MethodRecruit.h"
#include "app/modules/Method/MethodItem/MethodRedouce.h"
#include "app/modules/Method/MethodProxy.h"

FEATURE(Method) {
  feature.controller<MethodController>(ModuleType::METHOD);
  feature.proxy<MethodProxy>(ModuleType::METHOD);
  // MethodController refreshes this view and the next by these ids, so a change of either id has
  // to be made there as well.
  feature.view<MethodOnceLayer>(UIMap::METHODLAYER);
  feature.view<MethodExe>(UIMap::METHOD_EXE);
  feature.view<MethodOnceEnough>(UIMap::METHOD_ENOUGH);
  feature.view<MethodOnceNotEnough>(UIMap::METHOD_NOTENOUGH);
  feature.view<MethodRedouce>(UIMap::METHOD_REDOUCE);
  feature.view<MethodRecruit>(UIMap::METHODRECRUIT);
}
