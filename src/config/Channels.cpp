/*
 * Answers questions about distribution channels from one table file, which holds five lists of
 * agent names and a list of login rules. The yes-or-no queries all go through `holds`, each naming
 * the list it asks about, while `findLogin` searches the rules by the type name an SDK reports.
 * Both work on the shared record and change nothing in it.
 */
#include "config/Channels.h"

#include "config/Table.h"

static void readFields(config::Fields& field, ChannelLogin& row) {
  field("types", row.types);
  field("action", row.action);
  field("fields", row.fields);
  field("decoded", row.decoded);
  field("platform", row.platform);
  field("version", row.version);
  field("needsToken", row.needsToken);
  field("token", row.token);
  field("notice", row.notice);
}

namespace Channels {
namespace {

using Agents = std::vector<std::string>;

struct File {
  static constexpr const char* FILE = "tables/channels.json";
  Agents accountPanel, registerBySdk, customerService, logoutOnly, userCenter;
  std::vector<ChannelLogin> logins;
};

void readFields(config::Fields& field, File& file) {
  field("accountPanel", file.accountPanel);
  field("registerBySdk", file.registerBySdk);
  field("customerService", file.customerService);
  field("logoutOnly", file.logoutOnly);
  field("userCenter", file.userCenter);
  field("logins", file.logins);
}

// The pointer to member picks the list, so one search serves all five queries. Names must match
// exactly, including case, and an agent missing from the list gives false.
bool holds(const Agents File::*list, const std::string& agent) {
  const Agents& agents = config::record<File>().*list;
  return std::find(agents.begin(), agents.end(), agent) != agents.end();
}

}  // namespace

// The first rule in file order that lists the type wins. The result points into the table's record
// and is not a copy.
const ChannelLogin* findLogin(const std::string& type) {
  for (const ChannelLogin& login : config::record<File>().logins)
    if (std::find(login.types.begin(), login.types.end(), type) != login.types.end()) return &login;
  return nullptr;
}

bool hasAccountPanel(const std::string& agent) { return holds(&File::accountPanel, agent); }
bool registersBySdk(const std::string& agent) { return holds(&File::registerBySdk, agent); }
bool hasCustomerService(const std::string& agent) { return holds(&File::customerService, agent); }
bool canOnlyLogOut(const std::string& agent) { return holds(&File::logoutOnly, agent); }
bool hasUserCenter(const std::string& agent) { return holds(&File::userCenter, agent); }

}  // namespace Channels
