// `./play` ends its servers with the last game, so each evening begins with a new server and a saved world.
// It must go on as if the server had never ended.
#include "AnyMessage.h"
#include "Demo.h"
#include "GameTest.h"
#include "Strain.h"
#include "app/common/Date.h"
#include "engine/core/Clock.h"
#include "engine/files/EngineUtil.h"
#include "rules/activity/Activities.h"
#include "rules/scene/People.h"
#include "schema/binary/friend.h"
#include "schema/binary/login.h"
#include "schema/remote/player.h"

using namespace standin;
using Proto::Game::IPlayerProxy;
using pv::Json;

namespace {

/// Ids from here on are given out during the test. They may differ.
constexpr std::int64_t FIRST_ID = 1'700'000'000;
constexpr std::int64_t A_MINUTE = 60, A_DAY = 86400;

bool isNothing(const Json& json) {
  const auto isEmpty = [](const auto& entry) { return isNothing(entry.second); };
  return json == Json() || json == Json(0) || json == Json(false) || json == Json("") ||
         (json.isList() && std::ranges::all_of(json.list(), isNothing)) ||
         (json.isRecord() && std::ranges::all_of(json.record(), isEmpty));
}

/// What was never used is the same as what is not there, and a kill may cost a minute.
bool isSame(const Json& one, const Json& other) {
  const std::int64_t left = one.toInteger(), right = other.toInteger();
  const bool areTimes = std::abs(left - std::int64_t{shortTime()}) < 365 * A_DAY;
  return one == other || (isNothing(one) && isNothing(other)) || (left >= FIRST_ID && right >= FIRST_ID) ||
         (areTimes && std::abs(left - right) <= A_MINUTE);
}

/// Where two worlds differ, a line for each place.
std::string differences(const Json& one, const Json& other, const std::string& path = "") {
  if (isSame(one, other)) return {};
  std::string found;
  const auto add = [&](const std::string& key, const Json& left, const Json& right) {
    found += differences(left, right, path + "/" + key);
  };
  if (one.isRecord() && other.isRecord()) {
    Json::Record keys = one.record();
    keys.insert(other.record().begin(), other.record().end());
    for (const auto& [key, value] : keys)
      if (key != "accounts") add(key, one[key], other[key]);  // their salt is random
  } else if (one.isList() && one.size() == other.size()) {
    for (std::size_t i = 0; i < one.size(); ++i) add(std::to_string(i), one.at(i), other.at(i));
  } else {
    found = path + ": " + one.print().substr(0, 200) + " and " + other.print().substr(0, 200) + "\n";
  }
  return found;
}

void collectNumbers(const Json& json, std::vector<std::int64_t>& numbers) {
  if (json.isNumber() && json.toInteger() < FIRST_ID) numbers.push_back(json.toInteger());
  for (const Json& each : json.list()) collectNumbers(each, numbers);
  for (const auto& [key, value] : json.record()) collectNumbers(value, numbers);
}

/// The same evenings on `server()`, which runs on, and on `evening`, which ends each time.
struct Evenings : GameTest {
  Evenings() {
    any.texts = {R"({"condt":500})", R"({"num":10})", R"({"index":1,"num":1})", R"({"type":1})", "名字"};
    const Json world = server().world.save().set("lastId", FIRST_ID);
    server().world.restore(world);
    EngineUtil::write("world.json", world.print());
  }

  /// Second by second, since nobody looks at frames.
  void pass(double seconds) {
    for (; seconds > 0; --seconds) step(1);
  }

  void begin() {
    evening.emplace(GameServer::Options{.inMemory = true, .saveFile = "world.json"});
    pass(2);
    ++chance;
    for (GameServer* each : {&server(), &*evening}) {
      each->dice.seed(chance);  // the same drops for the night
      players.push_back(&join(*each->world.findRole(playedId)));
    }
    pass(5);  // some things are made up for
    EXPECT_EQ(differences(server().world.save(), evening->world.save()), "");
  }
  void end(bool isKilled) {
    pass(GameServer::SAVE_INTERVAL);
    if (isKilled) evening.reset();
    for (OtherPlayer* player : std::exchange(players, {})) player->leave();
    if (evening) evening->shutDown();
    evening.reset();
  }

  /// The same happens to both, by the same chance.
  void both(const std::function<void(OtherPlayer&)>& act) {
    ++chance;
    for (OtherPlayer* player : players) {
      player->role().server().dice.seed(chance);
      act(*player);
    }
  }
  /// Claims and buys in every activity, since they owe the most overnight.
  void playActivities() {
    both([](OtherPlayer& player) { give(player.role(), {ingots(5000)}); });
    for (const Activity& activity : activitiesOf(server()))
      for (const std::string& claim : any.texts) {
        const IPlayerProxy::getActiveReward request{.activeCode = number(activity.code), .jsonStr = claim};
        both([&](OtherPlayer& player) { player.tryToCall(request.OPERATION, request); });
      }
  }
  /// Sends every request that the schema knows, so also those of rules to come, with numbers from the record
  /// of the role.
  void tryEverything() {
    any.ids.clear();
    const Json world = server().world.save();
    for (const Json& role : world["roles"].list())
      if (role["data"]["actor"]["actorId"] == Json(playedId)) collectNumbers(role, any.ids);
    for (const Activity& activity : activitiesOf(server())) any.ids.push_back(number(activity.code));
    for (const pv::SchemaFile* file : pv::schemaFiles()) {
      for (const pv::RecordType* type : file->records) {
        const bool isLogin = type->key.system == Protos::ClientLoginAuth::TYPE.key.system;
        if (!std::string_view(type->name).starts_with("Client") || type->key.system == 0 || isLogin) continue;
        const pv::AnyRecord message = any.make(*type, Filling::random);
        both([&](OtherPlayer& player) { player.send(*message); });
      }
      for (const pv::Operation* operation : file->operations) {
        if (operation->interface == std::string_view("ITest")) continue;
        const pv::AnyRecord arguments = any.make(*operation->arguments, Filling::random);
        both([&](OtherPlayer& player) { player.tryToCall(*operation, *arguments); });
      }
    }
  }

  const std::int64_t playedId = demoRole().id();
  AnyMessage any{static_cast<unsigned>(strain())};
  unsigned chance = 0;
  std::optional<GameServer> evening;
  std::vector<OtherPlayer*> players;  // the same role in both worlds
};

}  // namespace

TEST_F(Evenings, GoOnAsOnOneServer) {
  struct Night {
    std::int64_t days;
    bool isKilled = false;
  };
  for (const auto& [days, isKilled] : {Night{1}, Night{1, true}, Night{-2}, Night{7}, Night{30}}) {
    SCOPED_TRACE("before a night of " + std::to_string(days) + " days");
    begin();
    const Json before = server().world.save();
    for (int round = 0; round <= strain(); ++round) {
      playActivities();
      tryEverything();
      pass(5);
      skipTime(5 * A_MINUTE);
    }
    EXPECT_GT(std::ranges::count(differences(before, server().world.save()), '\n'), 20) << "it leaves traces";
    // What takes longer than the server runs
    both([&](OtherPlayer& player) {
      for (const Role* person : samplePeople(player.role().world()))
        player.send(Protos::ClientAddReq{.actorId = person->id()});
    });
    end(isKilled);
    pass(A_MINUTE);
    // The clock may also be set back.
    pv::Clock::setByHand(createDate(pv::Clock::now() + days * A_DAY).asString(), "UTC");
  }
  begin();
}
