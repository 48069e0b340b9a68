#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "Role.h"

namespace standin {

/// Names are the same in capitals and in small letters: "mulan" finds Mulan, and nobody else may take that
/// name.
std::string comparable(std::string name);
/// Whether somebody only writes his name in another way.
inline bool differInCase(const std::string& one, const std::string& other) {
  return one != other && comparable(one) == comparable(other);
}

/// The roles, and the states that features keep on the world.
class World {
 public:
  explicit World(GameServer& server) : server_(server) {}

  /// A feature's saved state that belongs to no single role, such as the guilds.
  template <Savable State>
  State& state() {
    return states_.get<State>();
  }
  /// An id that was never given out before: for roles, item stacks, mails, entities.
  std::int64_t newId() { return ++lastId_; }

  struct NewRole {
    std::string account;  // empty for the sample people
    std::string name;
    int sex = 1;  // `ESexType`
  };
  /// Null if the name is taken.
  Role* createRole(const NewRole& wish);
  void deleteRole(Role& role);

  /// Online or not; null if there is none.
  Role* findRole(std::int64_t id);
  Role* findRole(const std::string& name);
  /// Each of these lists the oldest first.
  std::vector<Role*> roles();
  std::vector<Role*> rolesOf(const std::string& account);
  std::vector<Role*> onlineRoles();

  /// The features that have furnished this world and its roles, by their names in Rules.cpp.
  std::set<std::string> features;

  pv::Json save() const;
  /// Returns what it had to drop. Throws `pv::Error`, and changes nothing, if nobody could tell whose roles
  /// these are.
  saved::Dropped restore(const pv::Json& json);

 private:
  GameServer& server_;
  std::map<std::int64_t, Role> roles_;
  States states_;
  std::int64_t lastId_ = 10000;
};

}  // namespace standin
