#pragma once

#include "app/modules/Player/Pack/PackController.h"
#include "app/modules/Player/PhotoUploader.h"
#include "app/modules/Player/PlayerEvents.h"
#include "app/modules/Player/PlayerProxy.h"

namespace Proto::Game {
struct SIntType;
struct SSeqPlayerItemUpdate;
}  // namespace Proto::Game
namespace Proto::Public {
struct SSeqAttributeUpdate;
}
namespace Protos {
inline namespace AchieveSystem {
struct ServerRepAchieveList;
struct ServerRepRefreshAchieve;
}  // namespace AchieveSystem
inline namespace CommonSystem {
struct ServerSendServerTime;
}
inline namespace DefaultSystem {
struct ServerChangeShowName;
struct ServerCreateMainActor;
}  // namespace DefaultSystem
inline namespace TitleSystem {
struct ServerRepActiveTitle;
struct ServerSendGetTitle;
struct ServerSendLostTitle;
struct ServerSendTitleData;
}  // namespace TitleSystem
}  // namespace Protos

/// Handles what concerns the player's own character: titles, achievements, name, head photo, the server's
/// time, and opening the player window. Its base handles the bag and the equipment.
class PlayerController : public PackController {
 public:
  /// The registered instance.
  static PlayerController& get();

  void _sendServerTime();
  /// Drops what is under way for the role that leaves.
  void endSession();

 protected:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  void _onShow(const std::any& values) override;

 private:
  PlayerProxy& proxy() { return getProxy<PlayerProxy>(); }

  // Titles
  void onTitleData(const Protos::ServerSendTitleData& message);
  void onTitleGained(const Protos::ServerSendGetTitle& message);
  void onTitleLost(const Protos::ServerSendLostTitle& message);
  void onTitleActivated(const Protos::ServerRepActiveTitle& message);

  // Achievements
  void onAchieveList(const Protos::ServerRepAchieveList& message);
  void onAchieveRefresh(const Protos::ServerRepRefreshAchieve& message);

  // Name and photo
  void onNameChanged(const Protos::ServerChangeShowName& message);
  void onNameUpdated();
  void onMainActor(const Protos::ServerCreateMainActor& actor);
  void onPhotoUpload(const EventType::CustomPhotoUploadReq& request);
  void onPhotoResult(const EventType::CustomPhotoUploadRes& result);

  // Other reports of the server
  void onServerTime(const Protos::ServerSendServerTime& message);
  void onWorldLevel(const Proto::Game::SIntType& level);
  void onAttributeUpdates(const Proto::Public::SSeqAttributeUpdate& push);
  void onActorNature(const EventType::ActorNature& property);

  // Tips and red dots about items
  void onItemUpdates(const Proto::Game::SSeqPlayerItemUpdate& push);
  void onRollGainVisible(const EventType::MsgRollGainVisible& request);
  void onPackChanged();
  void onBagFull();

  // Requests of other features
  void onOpenView(const EventType::PlayerOpenView& request);
  void openWindow(const EventType::PlayerOpenView& request);
  void onMenuChoice(const EventType::ManuItemTip& choice);

  PhotoUploader photoUploader_;
  pv::Timer oneKeyCount_, roleRefresh_;
  bool rollGainVisible_ = true;
};
