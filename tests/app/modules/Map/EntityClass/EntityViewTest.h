#pragma once

#include "GameTest.h"
#include "app/gamebase/map/MapPoint.h"
#include "app/modules/Map/EntityClass/PlayerEntity.h"
#include "app/modules/Map/EntityData/KingPlayerEntityData.h"
#include "engine/nodes/SkeletonAnimation.h"

/// The village as the current scene, and a plain layer that stands for its map.
class EntityViewTest : public GameTest {
 protected:
  using SEntityInfo = Proto::BroadCast::SEntityInfo;
  static constexpr int boy = 1001, girl = 1004;
  // Rows that the sample world lacks
  static constexpr int frontOnly = 9001, noFighter = 9002, picture = 9003, shield = 9004;

  EntityViewTest();
  ~EntityViewTest() override;
  void begin();

  /// A living boy at (300, 600) who faces the viewer, after `change` has edited his record.
  template <class Data = PlayerEntityData>
  static std::shared_ptr<Data> newData(const std::function<void(SEntityInfo&)>& change = {}) {
    auto data = std::make_shared<Data>();
    data->setData(newRecord(change));
    return data;
  }
  template <class View = MapDefines::PlayerEntity>
  std::shared_ptr<View> show(const std::shared_ptr<EntityData>& data) {
    auto view = pv::make<View>(data->getModelId());
    view->setEntityData(data);
    layer->addChild(view);
    return view;
  }
  static void turn(MoveableEntityData& data, MapDefines::ModelFaces face);
  /// The pictures that a node draws, to tell looks apart.
  static std::vector<const pv::Region*> picturesOf(pv::Node& node);

  pv::Node::Ptr layer;

 private:
  static std::shared_ptr<SEntityInfo> newRecord(const std::function<void(SEntityInfo&)>& change);
  Dispatcher::Handle adder_;
};
