// The login's state: the account, the servers and the roles. The account name and the servers are stored on
// disk, the password never.
#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Owner.h"
#include "engine/files/Json.h"
#include "schema/binary/comm.h"
#include "schema/binary/login.h"

/// The `status` of a server record.
enum class ServerStatus {
  server_state_hot = 1,
  server_state_smooth,
  server_state_recommended,
  server_state_fixed,  // under maintenance
};

class LoginCache : private pv::Owner {
 public:
  using Role = Protos::CommSelectActorInfo;

  /// The player's role on a server, as far as the server list knows it.
  struct RoleInfo {
    int career = 0;
    std::int64_t photo = 0, actorId = 0;
    std::string name = {};
    int serverId = 0;
    std::optional<int> level = {};
  };

  /// A server record. It stays JSON, because it is stored as the back end sent it.
  struct Server {
    pv::Json record;  // null: none

    bool operator==(const Server&) const = default;
    explicit operator bool() const { return record.size() > 0; }
    std::int64_t id() const;
    std::string name() const { return record["servername"].toText(); }
    ServerStatus status() const;
    std::optional<RoleInfo> roleInfo() const;
    /// "20　芦汀一区"
    std::string caption() const;
  };
  struct ServerList {
    std::vector<std::string> region;
    std::vector<std::vector<Server>> serverList;  // one list for each region
    int defaultRegionIndex = 1, defaultServerListIndex = 1;
  };
  struct Notice {
    std::string title, content, starttime, endtime;
    double is_new = 0;
    int status = 0;  // 9: the maintenance tip
  };
  struct Session {
    std::int64_t actorId = 0;
    std::string actorName;
    int defaultId = 0;  // place of the preselected role, from 1
    std::vector<Role> actorList;
  };
  struct UserInfo {
    std::string username, password;
  };

  /// The game's own account that the account views change.
  struct AccountInfo {
    std::string userName;
    bool hasBind = false;  // to a phone
  };

  LoginCache();

  /// Clears the account, its chosen server and its roles.
  void switchAccount();
  void clear();

  // Storage. Saving ends with a flush, unless `unflush` leaves that to the caller.
  void readLocalSavedInfo();
  void saveLastLoginUserInfo(bool unflush = false);
  void saveServerList(const pv::Json& data, bool unflush = false);

  // Servers
  void updateServerList(const pv::Json& data);
  const ServerList& getServerList() const { return serverListInfo_; }
  const Server& getLoginServerInfo() const { return chosenServerInfo_; }
  void setLoginServerInfo(Server server) { chosenServerInfo_ = std::move(server); }
  std::int64_t getCurSelectServerId() const { return chosenServerInfo_.id(); }
  struct Address {
    std::string ip;
    int port = 0;
  };
  std::optional<Address> getLoginIpAndPort() const;
  /// The channel "test" connects to the address in the settings, whichever server is chosen.
  static bool usesTestServer();
  /// The server whose game the player is in.
  void setLoginedServerInfo(Server server) { loginedServerInfo_ = std::move(server); }
  std::int64_t getServerId() const { return loginedServerInfo_.id(); }
  std::string getServerName() const { return loginedServerInfo_ ? loginedServerInfo_.name() : "无"; }

  // Account
  const UserInfo& getLoginUserInfo() const { return loginUserInfo_; }
  bool isUserNameValid() const { return !loginUserInfo_.username.empty(); }
  bool isPasswordValid() const { return !loginUserInfo_.password.empty(); }
  const std::string& getUserName() const { return loginUserInfo_.username; }
  const std::string& getPassword() const { return loginUserInfo_.password; }
  /// Requests a recommended server once the name has been unchanged for 0.4 s.
  void setUserName(const std::string& value);
  void setPassword(const std::string& value) { loginUserInfo_.password = value; }
  void setGettingUsername(bool on) { gettingUsername_ = on; }
  bool isGettingUsername() const { return gettingUsername_; }
  /// Whether a server is being recommended for this account name.
  bool isRecommendPending(const std::string& name) const { return gettingUsernameDict_.contains(name); }

  void setLoginAccountInfo(AccountInfo info) { loginAccountInfo_ = std::move(info); }
  const AccountInfo& getLoginAccountInfo() const { return loginAccountInfo_; }

  // Notices
  void updataServerNotice(const pv::Json& data);
  const std::vector<Notice>& getNoticeData() const { return noticeData_; }
  void setFixedTip(std::optional<Notice> tip) { fixedTip_ = std::move(tip); }
  const std::optional<Notice>& getFixedTip() const { return fixedTip_; }

  // Roles
  void setLoginServerReturn(Session session);
  void removeActorList() { actorList_.clear(); }
  const std::vector<Role>& getActorList() const { return actorList_; }
  std::int64_t getRoleId() const { return session_.actorId; }
  const std::string& getRoleName() const { return session_.actorName; }
  int getRoleDefauit() const { return session_.defaultId; }
  void setLoginPlayer(std::optional<Role> role) { loginActor_ = std::move(role); }
  const std::optional<Role>& getLoginPlayer() const { return loginActor_; }
  void setCreatrPlayerInfo(std::optional<Protos::ClientCreateActor> info) { createActor_ = std::move(info); }
  const std::optional<Protos::ClientCreateActor>& getCreatrPlayerInfo() const { return createActor_; }
  void setDeleteRoleInfo(Role role) { deleteRole_ = std::move(role); }
  const Role& getDeleteRoleInfo() const { return deleteRole_; }

  // Session
  void setNetClosedReason(int reason) { closedReason_ = reason; }
  int getNetClosedReason() const { return closedReason_; }

 private:
  pv::Json storedServerList_;
  std::int64_t serverListVer_ = 1;
  Server chosenServerInfo_, loginedServerInfo_;
  ServerList serverListInfo_;
  UserInfo loginUserInfo_;
  AccountInfo loginAccountInfo_;
  Session session_;
  std::vector<Notice> noticeData_;
  std::vector<Role> actorList_;
  std::optional<Role> loginActor_;
  std::optional<Protos::ClientCreateActor> createActor_;
  Role deleteRole_;
  std::optional<Notice> fixedTip_;
  int closedReason_ = -1;  // `EKickOutReason`
  bool gettingUsername_ = false;
  std::set<std::string> gettingUsernameDict_;
  pv::Timer recommendTimer_;
};

namespace Cache {
LoginCache& loginCache();
}
