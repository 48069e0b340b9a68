#include "World.h"

#include "engine/core/Clock.h"
#include "engine/files/Digest.h"

namespace {

constexpr int demoLevel = 40;

}  // namespace

World::World() {
  Account& demo = accounts_["demo"];
  demo.name = "demo";
  create(demo, "阿舟");
  Role* const master = create(demo, "汀上客");
  master->actor.level = demoLevel;
  master->actor.sex = 2;
  master->actor.modelId = 1004;
  master->actor.fightValue = 68000;
}

Account* World::open(const std::string& name, const std::string& password) {
  if (name.empty() || password.empty()) return nullptr;
  Account& account = accounts_[name];
  const std::string text = name + "\n" + password;
  const std::string digest = PVMD5(text, text.size());
  if (account.digest.empty()) {
    account.name = name;
    account.digest = digest;
  }
  return account.digest == digest ? &account : nullptr;
}

Role* World::create(Account& account, const std::string& name) {
  if (!names_.emplace(name, last_ + 1).second) return nullptr;
  Role& role = account.roles.emplace_back();
  role.createtime = shortTime();
  auto& actor = role.actor;
  actor.actorId = ++last_;
  actor.handle = actor.actorId;  // the same at every login: the client keeps a role's settings under it
  actor.actorName = name;
  actor.serverId = 20;
  actor.level = 1;
  actor.sex = 1;
  actor.modelId = 1001;
  actor.speed = 240;
  actor.hp = actor.maxHp = 300;
  actor.mp = actor.maxMp = 100;
  actor.fightValue = 120;
  actor.posx = 7;
  actor.posy = 25;
  role.place = {.sceneId = 1, .x = 7 * 64 + 32, .y = 25 * 64 + 32, .firstLogin = 1};
  return &role;
}

bool World::remove(Account& account, std::int64_t actorId) {
  Role* const role = find(account, actorId);
  if (!role) return false;
  names_.erase(role->actor.actorName);
  std::erase_if(account.roles, [&](const Role& each) { return each.actor.actorId == actorId; });
  return true;
}

Role* World::find(Account& account, std::int64_t actorId) {
  for (Role& role : account.roles)
    if (role.actor.actorId == actorId) return &role;
  return nullptr;
}

std::uint32_t shortTime() { return static_cast<std::uint32_t>(pv::Clock::now() - 1262275200); }
