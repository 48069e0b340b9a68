// A row of the test window for the figures and bars of the map that this world never shows.
#include "app/gamebase/mvc/Component.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/MaskLayer.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/queries/SiegeQueries.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Map/Components/DragonProgressBar.h"
#include "app/modules/Map/Components/Follower/FollowerPetRing.h"
#include "app/modules/Map/EntityClass/CollectEntity.h"
#include "app/modules/Map/EntityClass/PetEntity.h"
#include "app/modules/Map/EntityClass/PlayerStatueEntity.h"
#include "app/modules/Map/EntityClass/SiegeCastellanPlayerEntity.h"
#include "app/modules/Map/EntityClass/TrunMonsterEntity.h"
#include "app/modules/Map/EntityData/CollectEntityData.h"
#include "app/modules/Map/EntityData/PetEntityData.h"
#include "app/modules/Map/EntityData/PlayerEntityData.h"
#include "app/modules/Map/EntityData/TrunMonsterEntityData.h"
#include "app/modules/Player/PlayerCache.h"
#include "config/Monsters.h"
#include "schema/remote/command.h"
#include "schema/remote/standin.h"

using namespace MapDefines;
using Proto::BroadCast::SEntityInfo;
using pv::Point;

namespace {

// The first two are keys of the monster table, which gives their models. `FOX` is used as a model
// id directly.
constexpr int BADGER = 401010001, REEDS = 480001, FOX = 300018;
// A round lasts the sum, 8 seconds: the countdowns end after 6 and rest for 2.
constexpr double COUNT_DOWN = 6, PAUSE = 2;  // seconds

SEntityInfo newRecord(const char* name, int modelId, ModelFaces face = ModelFaces::FACE_F) {
  SEntityInfo record;
  record.entityName = name;
  record.modelId = modelId;
  record.dir = static_cast<int>(face);
  record.hp = record.maxHp = 100;
  return record;
}

/// Somebody who looks like the player.
SEntityInfo newPlayer(const char* name) {
  // Only model, career and weapons are taken over. The rest stays as `newRecord` leaves it, and
  // the cached record is not touched.
  const SEntityInfo& king = Cache::playerCache().getEntityInfo();
  SEntityInfo record = newRecord(name, king.modelId);
  record.career = king.career;
  record.weapons = king.weapons;
  return record;
}

// Fills the inherited ring field from inside the class, so that the sample chooses the ring's
// level itself.
class RingedPet : public PetEntity {
 public:
  using PetEntity::PetEntity;
  void putOnRing(int level) {
    const auto ring = pv::make<FollowerPetRing>();
    ring->updateLevel(level);
    ring->setVisible(true);
    // `_showFootRingView` takes no argument, so the field has to be filled before it is called.
    footRingView_ = ring;
    _showFootRingView();
  }
};

/// Samples side by side, which begin again and again. A tap closes them.
class MapSamples : public Component {
  // The order matters: `figures_` must exist before the first sample is added to it, and `play`
  // comes last because it uses the passenger, the fighter, the plant and the bar without checking
  // them.
  void setUp() override {
    addChild(PVUI::newLayerColor({.color = {188, 205, 160}}));
    addChild(figures_ = PVUI::newNode());
    add<PlayerStatueEntity, PlayerEntityData>("雕像", newPlayer("前代掌门"));
    addCastellan();
    add<RingedPet, PetEntityData>("宠物光环", newRecord("小狐", FOX))->putOnRing(25);
    add<PlayerEntity, PlayerEntityData>("帮战帮名", newPlayer("阿蘅"))->setGuildWarGuildName("汀上会");
    passenger_ = add<PlayerEntity, PlayerEntityData>("穿过传送门", newPlayer("石头"));
    // Null if the table has no such row. The figure is then made with model 0.
    const MonsterRow* badger = monstersReader::getMonstersConfig(BADGER);
    fighter_ = add<TrunMonsterEntity, TrunMonsterEntityData>(
        "战斗倒计时", newRecord("", badger ? badger->modelId : 0, ModelFaces::FACE_FIGHT_F));
    addPlant();
    bar_ = pv::make<DragonProgressBar>(200);
    // The bar has no feet, so it is raised by 60 to sit where a figure's body would be.
    bar_->setPosition(nextPlace("动作进度") + Point{0, 60});
    addChild(bar_);
    // Above the figures, which would answer to a finger.
    addChild(PVUI::newMaskLayer({.alpha = 0, .onClick = [this] { removeFromParent(); }}));

    play();
    // The call above starts the first round, and this repeats it. The period must not be shorter
    // than the countdown, or a round would cut off the one before.
    schedule([this] { play(); }, COUNT_DOWN + PAUSE);
  }

  // Starts all moving samples together. The passenger sets off after 2 seconds, the countdowns end
  // after 6, and the next round begins after 8.
  void play() {
    // The cast holds because `setUp` gave the passenger a `PlayerEntityData`.
    scheduleOnce(PAUSE, [this] { static_cast<PlayerEntityData&>(*passenger_->getEntityData()).startPass(); });
    fighter_->setShowTime(static_cast<int>(COUNT_DOWN));
    plant_->updateSchedule(COUNT_DOWN);
    bar_->run(COUNT_DOWN, {}, "采集中");
  }

  /// Gives the place of the next sample's feet, above its caption.
  Point nextPlace(const char* caption) {
    // Nine cells, filled from the left and from the top row down. On a screen of 900 x 600, the
    // fifth sample has `count_` 4, so column 1 and row 1: x is 300 * 1.5 = 450 and y is 200 * 1 +
    // 110 = 310. A tenth sample would fall below the screen unless `ROWS` grows.
    constexpr int COLUMNS = 3, ROWS = 3;
    const auto [width, height] = pv::winSize();
    const Point place{width / COLUMNS * (count_ % COLUMNS + 0.5),
                      height / ROWS * (ROWS - 1 - count_ / COLUMNS) + 110};
    // Each call uses up a cell, so it is made once for a sample, and the order of the calls is the
    // order on the screen.
    ++count_;
    addChild(PVUI::newLabel({.x = place.x,
                             .y = place.y - 75,
                             .anchorPoint = PVUI::POINT_CENTER,
                             .text = caption,
                             .style = {.size = 24, .color = PVUI::COLOR_BLACK}}));
    return place;
  }

  template <class View, class Data>
  std::shared_ptr<View> add(const char* caption, SEntityInfo record) {
    const Point place = nextPlace(caption);
    // The record is this function's own copy, so it can be placed here and moved into the data
    // below.
    record.x = static_cast<int>(place.x);
    record.y = static_cast<int>(place.y);
    const auto data = std::make_shared<Data>();
    data->setFootRingAddToEntity(true);
    data->setData(std::make_shared<SEntityInfo>(std::move(record)));
    return addView<View>(data);
  }
  template <class View>
  std::shared_ptr<View> addView(const std::shared_ptr<EntityData>& data) {
    // The model id is read from the data, which must therefore be filled before it comes here.
    auto view = pv::make<View>(data->getModelId());
    view->setEntityData(data);
    view->updateOpacity(255);  // the trees of the map don't cover it
    figures_->addChild(view);
    return view;
  }

  // Does not go through `add`, because a plant's data is set from fields of its own instead of an
  // `SEntityInfo`.
  void addPlant() {
    const MonsterRow* row = monstersReader::getMonstersConfig(REEDS);
    const Point place = nextPlace("采集倒计时");
    const auto data = std::make_shared<CollectEntityData>();
    data->setData({.entityId = REEDS,
                   .pos = {0, place.x, place.y},
                   .modelId = row ? row->modelId : 0,
                   .name = row ? row->name : ""});
    plant_ = addView<CollectEntity>(data);
  }

  void addCastellan() {
    const auto view = add<SiegeCastellanPlayerEntity, PlayerEntityData>("城主", newPlayer(""));
    // Plays the server's reply locally, with the castellan of the queries and the player's
    // weapons. The figure is made first, so that it is there when the reply is dispatched.
    EventDispatcher::dispatchEvent(
        Proto::Command::EGateCommand::ECmdGateLookUpPlayerReply,
        Proto::Game::SLookUpPlayerReply{.toPlayer = featureQueries<SiegeQueries>().getCastellan(),
                                        .weapons = Cache::playerCache().getEntityInfo().weapons});
    // Set once more, since the reply comes after the call in `addView`.
    view->updateOpacity(255);
  }

  int count_ = 0;
  Ptr figures_;
  // Kept because `play` drives these four anew in each round. The other figures are left to
  // themselves once added.
  std::shared_ptr<PlayerEntity> passenger_;
  std::shared_ptr<TrunMonsterEntity> fighter_;
  std::shared_ptr<CollectEntity> plant_;
  std::shared_ptr<DragonProgressBar> bar_;
};

}  // namespace

FEATURE(MapSamples) {
  feature.testRow("地图样品", [] {
    // The switch spans both making and adding the window, so that queries asked meanwhile, such as
    // the one for the castellan, get sample answers. It must be turned off again afterwards, or
    // the rest of the game would go on getting them.
    useSampleQueries(true);
    LayerManager::add2WindowLayer(pv::make<MapSamples>());
    useSampleQueries(false);
  });
}
