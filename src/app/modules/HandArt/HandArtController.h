#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/HandArt/HandArtProxy.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "schema/binary/lifeskill.h"

class FishingButton;
class ReadingBar;
enum class Reading;

/// Sends the requests of the life-skill windows and stores the answers. It also owns the fishing button and
/// the reading bar, which lie on the main interface. It checks nothing: the server decides.
class HandArtController : public Controller {
 public:
  static HandArtController& get();

  void getLifeSkillInfo() { proxy().getHandArtInfo(); }
  void reqLearningLifeSkill(int id) { proxy().ReqLearningLifeSkill(id); }
  void reqChangeFaceData() { proxy().ReqChangeFaceInfo(); }
  void reqLearnChangeFace(int id) { proxy().ReqLearnChangeFace(id); }
  void changeFace(int id);
  void reqComposeEquip(const std::vector<std::int64_t>& idList) { proxy().ReqResolveEquipment(idList); }
  void reqFishing();
  void reqFishingFinish() { proxy().ReqFishingFinish(); }
  void reqFishingEquipinfo() { proxy().ReqFishingEquipinfo(); }
  void ReqFishingEquip(std::int64_t guid, TackleMove flag) { proxy().ReqFishingEquip(guid, flag); }

  /// Removes the button and the bar, and forgets the fishing area. They belong to one stay in the game.
  void reset();

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  HandArtProxy& proxy() { return getProxy<HandArtProxy>(); }

  void openHandAtrView();
  void standStill();
  void roleStartMove();

  void onGetLifeSkillInfo(const Protos::ServerRepLifeSkillInfo& info);
  void onLearnSkill(const Protos::ServerRepLearningLifeSkill& skill);
  void onGetChangeFaceInfo(const Protos::ServerRepChangeFaceInfo& info);
  void onChangeFace(const Protos::ServerRepChangeFace&);
  void onChangeFaceReading(const Protos::ServerRepChangeFaceReading&);
  void onFishReading(const Protos::ServerRepFishingReading&);
  void onFishingFinish(const Protos::ServerRepFishingFinish&);
  void onFishOver(const Protos::ServerRepFishingOver&);
  void onGetFishEquipInfo(const Protos::ServerRepFishingEquipInfo& info);
  void onResolveEquip(const Protos::ServerRepResolveEquipment&);
  void onAllowFishing(const Protos::ServerRepAllowFishing& area);

  void applyFishArea();
  void offerToFish();
  void createCircleColdDowm(Reading type);
  pv::Node& overlay();
  void onSwitchMode(const EventType::MainScreenSwitchMode& change);

  pv::Node::Ptr overlay_;  // holds the button and the bar
  std::shared_ptr<FishingButton> canFishBtn_;
  std::shared_ptr<ReadingBar> readingBar_;
  std::optional<bool> cacheFishArea_;  // the server's last word on whether one may fish here
  bool isInFishArea_ = false;          // the same, once fishing is learned
  bool isLineOut_ = false;             // from a cast until its fish is pulled in
};
