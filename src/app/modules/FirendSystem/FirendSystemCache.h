#pragma once

#include <optional>
#include <set>
#include <vector>

#include "engine/core/Owner.h"
#include "schema/binary/chat.h"
#include "schema/binary/friend.h"
#include "schema/binary/knighterrant.h"
#include "schema/remote/gamepublic.h"

namespace Protos {

inline bool isSameEntry(const CommFriendData& a, const CommFriendData& b) { return a.actorId == b.actorId; }

}  // namespace Protos

/// Friends, applications, recommended players and private conversations. Changes are announced to the window
/// that shows them by `PUBLIC_VIEW_UPDATE`.
class FirendSystemCache : private pv::Owner {
 public:
  using Friend = Protos::CommFriendData;
  using Applicant = Protos::CommApplyFriendData;  // or a recommended player
  using Line = Protos::CommChatContent;
  using Card = Proto::Public::SPublicMiniPlayer;

  /// The update values of the friend list window.
  enum class ListUpdate { all = 1, countDown };

  // Friends. Lists of the server add and update, but never remove.
  const std::vector<Friend>& getFirendList() const { return firendList_; }
  void setFirendList(const std::vector<Friend>& list);
  void addFirendInfo(const Friend& record) { setFirendList({record}); }
  void delFirendInfo(std::int64_t actorId);
  /// Null for anybody else.
  const Friend* getFriendInfoById(std::int64_t actorId) const;
  bool isFriend(const Card& player) const;
  /// The friends in the form of the chat windows and menus.
  std::vector<Card> getFriendList() const;

  // Applications
  const std::vector<Applicant>& getApplyList() const { return applyList_; }
  void setApplyList(const std::vector<Applicant>& list);
  void setOtherApplyList(const Protos::ServerSendReq& request);
  void deleteApplyInfo(std::int64_t actorId);
  /// The newest first.
  void sortApplyList();

  // The black list
  struct Blocked {
    std::int64_t actorId = 0;
    std::string name;
  };
  const std::vector<Blocked>& getBlackList() const { return blackList_; }
  void addBlackInfo(const Blocked& player);
  void delBlackInfo(std::int64_t actorId);

  // Recommended players
  struct Refreshes {
    int count = 0;          // used today
    std::int64_t time = 0;  // seconds until the next one
  };
  const std::vector<Applicant>& getRecommendList() const { return recommendData_; }
  void setRecommendList(std::vector<Applicant> list);
  /// Starts the cool-down. `nextTime` is in short time.
  void setRecommendCount(int count, std::int64_t nextTime);
  /// Absent until the server has told.
  const std::optional<Refreshes>& getRecommendCount() const { return refreshes_; }

  // The player found last, and the role whose details were asked for last
  const Protos::ServerSearch& getSearchData() const { return searchData_; }
  void setSearchData(const Protos::ServerSearch& result);
  const Protos::ServerRepGetRoleResult& getFriendAllInfo() const { return friendData_; }
  void setFriendAllInfo(const Protos::ServerRepGetRoleResult& reply) { friendData_ = reply; }

  // Private conversations. `FIREND_CHAT_LINE` tells of each change to their lines.

  /// What the server tells, and what the player has done with it.
  struct Conversation : Protos::CommPassiveChatInfo {
    bool isRead = true;
    bool isListed = true;  // in the chat window

    bool operator==(const Conversation&) const = default;
  };
  const std::vector<Conversation>& getChatWithData() const { return chatInfo_; }
  const Conversation* findConversation(std::int64_t partnerId) const;
  /// The partner in the form of the chat windows and menus.
  Card partnerOf(const Conversation& conversation) const;
  /// Replaces the lines of these conversations.
  void setChatWithData(const std::vector<Protos::CommPassiveChatInfo>& list);
  /// Lists a conversation with that player. A new one has no lines.
  void setOnlyFirendData(const Protos::CommPassiveChatInfo& partner);
  void setOnlyFirendData(const Card& partner);
  void setChatWithOnlyData(const Protos::ServerPrivateChat& line);
  /// Adds a line of the player's own, said now.
  void setUsChatData(std::int64_t partnerId, Line line);
  void deleteChatInfo(std::int64_t partnerId);
  void setPartnerOnline(std::int64_t partnerId, bool isOnline);
  /// Takes a conversation off the chat window's list, until there is a new line.
  void unlistConversation(std::int64_t partnerId);
  /// Sorts the lines, the oldest first. Lines of the same second keep their order.
  void sortLines(std::int64_t partnerId);
  /// Whoever shows a conversation calls this for each line of the partner. `SHOW_NOTIFICATION_FLAG` tells
  /// whether any other has news.
  void setRead(std::int64_t partnerId) { changeRead(partnerId, true); }
  /// The conversation that has waited longest for its reader; null if all were read.
  const Conversation* findUnread() const;
  // A voice message is known by its text.
  bool isHeard(const std::string& voice) const { return heardVoices_.contains(voice); }
  void setHeard(const std::string& voice) { heardVoices_.insert(voice); }

  /// Empties the lists of friends, applications and blocked players. The server sends them at each entry.
  void forgetPeople();

 private:
  Conversation& conversationWith(std::int64_t partnerId);
  void addLine(std::int64_t partnerId, Line line);
  void changeRead(std::int64_t partnerId, bool isRead);

  std::vector<Friend> firendList_;
  std::vector<Applicant> applyList_, recommendData_;
  std::vector<Blocked> blackList_;
  std::optional<Refreshes> refreshes_;
  pv::Timer coolDown_;
  Protos::ServerSearch searchData_;
  Protos::ServerRepGetRoleResult friendData_;
  std::vector<Conversation> chatInfo_;
  std::set<std::string> heardVoices_;
};

namespace Cache {
FirendSystemCache& firendSystemCache();
}
