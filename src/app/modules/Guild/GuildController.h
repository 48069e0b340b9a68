/*
 * Declares the controller that stands between the guild's windows and GuildProxy. The public
 * request methods return as soon as the proxy has been called, so nothing has changed yet when
 * they come back. Most answers arrive later at the private handlers, which update guildCache and
 * the windows. Questions that depend on the player's post are wrapped with ownedByPost and die
 * with that post.
 */
#pragma once

#include "app/gamebase/mvc/Controller.h"
#include "app/modules/Guild/GuildCache.h"
#include "app/modules/Guild/GuildEvents.h"
#include "app/modules/Guild/GuildProxy.h"
#include "schema/binary/default.h"

/// Sends the requests of the guild's windows, stores the answers, and opens, refreshes and closes the
/// windows. It checks nothing: the server decides.
class GuildController : public Controller {
 public:
  static GuildController& get();

  // Answered through onGetGuildinfo; the lists, applications and log below have handlers of their
  // own in the same way.
  void getGuildInfo() { proxy().getGuildInfo(); }
  void getGuildList() { proxy().getGuildList(); }
  void getGuildMemberList() { proxy().getGuildMember(); }
  /// Also tells what the members look like.
  void getGuildPlayerInfo(const RemoteAnswer<GuildProxy::PlayerInfo>& answer) {
    // Here the answer goes to the caller's function and not to a handler of this class.
    proxy().getGuildPlayerInfo(answer);
  }
  void getJoinApplyMsgList() { proxy().getJoinApplyMsgList(); }
  void getGuildLog() { proxy().GuildLog(); }
  // The proxy narrows the id to 32 bits for the message.
  void applyJoinGuild(std::int64_t id) { proxy().joinGuildApply(id); }
  void findGuild(GuildSearch flag, const std::string& content) { proxy().FindGuild(flag, content); }
  void updateGuildMemo(const std::string& memo, int lv, std::int64_t fight, int approve) {
    // The change goes out before the info is requested, so that the info can already contain it.
    proxy().updateMemo(memo, lv, fight, approve);
    getGuildInfo();  // now, since a later answer would replace what is written next
  }
  void leftGuild() { proxy().leftGuild(); }
  /// Id 0 stands for all applicants.
  void joinApplyResult(bool approved, std::int64_t id) { proxy().joinApplyResult(approved, id); }
  void invitePlayer(int playerId) { proxy().invitePlayer(playerId); }
  void deleteMember(std::int64_t id) { proxy().deleteMember(id); }
  // The post travels as a plain number, which the proxy narrows to eight bits.
  void changeGuildPos(std::int64_t id, GuildPost pos) { proxy().changeGuildPos(id, static_cast<int>(pos)); }
  void guildChangeName(const std::string& name) { proxy().ChangeName(name); }

  /// For the answer to a question that only makes sense while the player keeps the post.
  template <class Function>
  auto ownedByPost(Function function) {
    // The function stays valid until onPostChanged calls cancelAll. Wrap it anew for each
    // question, since one made under the former post is not revived.
    return post_.owned(std::move(function));
  }

  void reqFeteInfo() { proxy().ReqFeteInfo(); }
  void reqFete(int type) { proxy().ReqFete(type); }
  void reqOpenFeteBox(int id) { proxy().ReqOpenFeteBox(id); }

  // Packets of players and of the guild are separate lists with separate answers. A guild packet
  // is taken by its type, a player's packet by its sid.
  void reqGuildPlayerPacketInfo() { proxy().ReqGuildPlayerPacketInfo(); }
  void reqGuildPacketInfo() { proxy().ReqGuildPacketInfo(); }
  void reqGetGuildPacket(int type) { proxy().ReqGetGuildPacket(type); }
  void reqSendGuildPlayerPacket(int type) { proxy().ReqSendGuildPlayerPacket(type); }
  void reqGetGuildPlayerPacket(std::uint32_t sid) { proxy().ReqGetGuildPlayerPacket(sid); }

 private:
  std::shared_ptr<View> _initViewClass() override;
  Proxy* _initProxyInstance() override;
  void _onInit() override;
  GuildProxy& proxy() { return getProxy<GuildProxy>(); }

  void openCreateOrJoinGuild();
  void checkGuildName(const EventType::GuildCheckName& check);

  void onCreateGuild(const Protos::ServerAddGuild& reply);
  void onGetGuildList(const Protos::ServerGuildList& reply);
  void onGetGuildinfo(const Protos::ServerGuildInfo& info);
  void onGetGuildMember(const Protos::ServerGuildMember& members);
  void onGetApplyList(const Protos::ServerJoinApplyMsgList& reply);
  void onGuildUpgrade(const Protos::ServerUpgrade&);
  void onGuildMemberOnline(const Protos::ServerNotifyGuildMemberOnLine&);
  void onGetGuildLog(const Protos::ServerSendGuildLog& log);
  void onLeaveGuild(const Protos::ServerRepLeaveGuild&);
  void onUpdateGuildInfo(const Protos::ServerUpdateGuildInfo& update);
  void onBeKickout(const Protos::ServerBeKickout&);
  void onMainActor(const Protos::ServerCreateMainActor& actor);
  void forgetGuild();
  // Takes the number of the new post, or that of a plain member once the guild is lost.
  void onPostChanged(int post);
  void onSendGuildEmailSucc(const Protos::ServerRepSendEmail&);
  void onFindGuildResult(const Protos::ServerRepFindGuildResult& reply);
  void onChangeGuildName(const Protos::ServerRepChangeGuildName& reply);
  void onGetFeteInfo(const Protos::ServerRepFeteInfo& info);
  void onGetGuildPlayerPocketInfo(const Protos::ServerRepGuildPlayerPacketInfo& info);
  void onGetGuildPocketInfo(const Protos::ServerRepGuildPacketInfo& info);
  void onOpenPocket(const Protos::ServerRepGuildRedPacketMoneyInfo& money);

  // Holds what ownedByPost wraps. It is kept apart from the controller's own callbacks, such as
  // the one in checkGuildName, which outlast a change of post.
  pv::Owner post_;
};
