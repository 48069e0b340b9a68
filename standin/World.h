// What the game server remembers while it runs.
#pragma once

#include <list>
#include <map>
#include <string>

#include "schema/binary/default.h"

/// A role is kept as the messages that tell a client of it.
struct Role {
  Protos::ServerCreateMainActor actor;
  Protos::ServerActorEnterScene place;
  std::uint32_t createtime = 0;  // short time
};

struct Account {
  std::string name;
  std::string digest;  // of the password
  std::list<Role> roles;
};

class World {
 public:
  /// With the account "demo", which any password opens the first time, and its two roles.
  World();

  /// The account if the password is right, else null. A new name is taken in with the password it comes with.
  Account* open(const std::string& name, const std::string& password);
  /// Null for a name that another role bears.
  Role* create(Account& account, const std::string& name);
  bool remove(Account& account, std::int64_t actorId);
  Role* find(Account& account, std::int64_t actorId);

 private:
  std::map<std::string, Account> accounts_;
  std::map<std::string, std::int64_t> names_;  // of all roles
  std::int64_t last_ = 10000;
};

/// Seconds since the start of 2010 at UTC+8, as the game server counts.
std::uint32_t shortTime();
