/*
 * Turns each packet from the socket into a typed record and hands it to the rule registered for
 * that type; what the rule returns goes back over the same connection. Remote calls take a second
 * step, in which their decoded arguments choose the rule. Rules and timed code run under handlers
 * that turn a refusal into a reply or a log line and log other exceptions. At the start the rules
 * are added first and the world is opened afterwards, since opening it runs their hooks. With a
 * save file, accounts and world are stored by a timer and at shutdown.
 */
#include "GameServer.h"

#include <random>

#include "Demo.h"
#include "RMIEngine/RMIInfo.h"
#include "config/Table.h"
#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "proto/ProtoManager.h"
#include "schema/remote/gamedef.h"

namespace standin {
namespace {

constexpr std::size_t MOST_CONNECTIONS = 200;    // each takes a handle, and a save needs one
constexpr std::size_t MOST_MISSING_RULES = 200;  // in the log; a client can make up four billion

// Turns a decoding error into a refusal, so the caller learns that its arguments were bad instead
// of getting the general server error.
pv::AnyRecord readArguments(const pv::Operation& operation, const pv::Raw& arguments) {
  pv::CPimCdeSerializestream stream(arguments.bytes);
  try {
    return pv::Record::read(stream, *operation.arguments);
  } catch (const pv::Error&) {
    refuse("请求有误", Refusal::BAD_ARGUMENTS);
  }
}

}  // namespace

GameServer::GameServer(Options options)
    : world(*this),
      dice(options.inMemory ? 1 : std::random_device{}()),
      inMemory_(options.inMemory),
      socket_({.port = options.port,
               .inMemory = options.inMemory,
               .joined = [this](auto client) { join(client); },
               .received = [this](auto client, pv::NetPacket& packet) { receive(client, packet); },
               .left = [this](auto client) { connections_.at(client)->close(); }}) {
  // Both files are set together or not at all, so testing `saveFile_` is enough before using
  // either.
  if (!options.saveFile.empty()) {
    saveFile_.emplace(options.saveFile);
    accountsFile_.emplace("accounts.json");
  }
  // The callback holds only a weak pointer to `self_`: once the server is gone, `lock` gives null
  // and the tick does nothing.
  pv::Phases::add(pv::Phases::Input, [weak = std::weak_ptr(self_)](double) {
    if (const auto self = weak.lock()) (*self)->timers_.tick();
  });
  // `addRules` and `openWorld` call feature code directly and not through `run`, so the server's
  // tables have to be set here.
  const config::ShippedTables tables;
  addRules(*this);
  every(1, [this, day = today()]() mutable {
    if (std::exchange(day, today()) == today()) return;
    for (Role* role : world.onlineRoles()) role->notify(DayBegun{});
  });
  openWorld();
}

// While `addRules` runs, `adding_` labels every hook with the feature's name.
// `furnishForNewFeatures` later compares these labels with the features of the loaded world.
void GameServer::addFeature(const std::string& name, void (*addRules)(GameServer&)) {
  features_.insert(name);
  adding_ = name;
  addRules(*this);
  adding_.clear();
}

void GameServer::openWorld() {
  load(accountsFile_, accounts);
  if (load(saveFile_, world)) {
    furnishForNewFeatures();
  } else {
    createDemoRoles(world);
    for (const auto& furnish : furnishers_) furnish.call(world);
    demoRole(world).notify(DemoRoleCreated{});
  }
  // Only now, because `furnishForNewFeatures` needs the old set. If the save knows bag and mail
  // and the server also has guild, only the hooks of guild run, and then all three are noted.
  world.features = features_;
  // Nobody may register the name of a player whose account is missing: the accounts were lost, or the save
  // is older than they are.
  for (const Role* role : world.roles()) accounts.add(role->account);
  if (saveFile_) every(SAVE_INTERVAL, [this] { save(); });
}

void GameServer::save() {
  if (!saveFile_) return;
  // In this order, so that after a kill no role is there without its owner's password.
  accountsFile_->store(accounts.save());
  saveFile_->store(world.save());
}

/// Restores the accounts or the world. Returns false if they start over.
template <class Part>
bool GameServer::load(std::optional<SaveFile>& file, Part& part) {
  return file && file->load([&](const pv::Json& json) {
    const saved::Dropped dropped = part.restore(json);
    // The timer soon stores the data again without the dropped parts, so the copy has to be made
    // now.
    if (!dropped.empty()) file->keepCopy();
    for (const std::string& name : dropped)
      pv::Log::line("Dropping " + name + " from the save: it was written by another version.");
  });
}

/// A feature that is newer than the save has missed the creation of the world and of its roles.
void GameServer::furnishForNewFeatures() {
  const auto isNew = [this](const auto& hook) { return !world.features.contains(hook.feature); };
  // `Role::notify` would not do here, since hooks of features that the save already knows must not
  // run twice. Each hook has its own `run`, so one that throws doesn't keep the others from
  // running.
  const auto notify = [&]<class Event>(Role& role, const Event& event) {
    for (const auto& hook : hooks_[typeid(Event)])
      if (isNew(hook)) run(nullptr, [&] { hook.call(role, &event); });
  };
  for (Role* role : world.roles()) notify(*role, RoleCreated{});
  for (const auto& furnish : furnishers_)
    if (isNew(furnish)) run(nullptr, [&] { furnish.call(world); });
  if (Role* demo = findDemoRole(world)) notify(*demo, DemoRoleCreated{});
}

void GameServer::shutDown() {
  // Closing has to take the connection out of `connections_`, or this loop would not end. Saving
  // comes last, to include what closing changes.
  while (!connections_.empty())
    connections_.begin()->second->close(Proto::Public::EKickOutReason::EKickOutReasonByCloseGate);
  save();
}

// Rules are keyed by the address of the record type. An empty rule, as left by `ignore`, still
// counts as present: such requests are dropped silently and not logged as missing.
void GameServer::setRule(const pv::RecordType& request, Existing existing, AnyRule rule) {
  if (existing == Existing::forbid && rules_.contains(&request))
    throw pv::Error(std::string(request.name) + " has two rules");
  rules_[&request] = std::move(rule);
}

// Through `run` without a connection, so a refusal or an error in the timed code is logged and
// doesn't escape into the timers.
Timers::Id GameServer::after(double seconds, std::function<void()> call) {
  return timers_.add({.call = [this, call] { run(nullptr, call); }, .seconds = seconds});
}

Timers::Id GameServer::every(double seconds, std::function<void()> call) {
  return timers_.add({.call = [this, call] { run(nullptr, call); }, .seconds = seconds, .repeats = true});
}

void GameServer::join(pv::PacketServer::Client client) {
  if (connections_.size() >= MOST_CONNECTIONS) {
    // Whoever has not logged in makes room, the longest first.
    const auto idle =
        std::ranges::find_if(connections_, [](const auto& each) { return each.second->account().empty(); });
    // If all 200 have logged in, the newcomer is turned away and nobody is thrown out.
    if (idle == connections_.end()) return socket_.close(client);
    idle->second->close();
  }
  const auto connection = connections_[client] = std::make_shared<Connection>(*this, client);
  // The newest connection becomes the tests' client, unless `expectOtherPlayer` was called; that
  // flag is used up by one connection.
  if (!std::exchange(otherIsNext_, false)) client_ = connection;
}

void GameServer::receive(pv::PacketServer::Client client, pv::NetPacket& packet) {
  const auto connection = connections_.at(client);  // a rule may close it
  const auto request = ProtoManager::createProto({packet.system(), packet.message()}, packet);
  if (!request)
    return logMissingRule("message " + std::to_string(packet.system()) + "/" +
                          std::to_string(packet.message()));
  // Before the lookup, so tests also see requests that have no rule or are ignored.
  keep(*connection, request);
  const auto found = rules_.find(&(*request).type());
  if (found == rules_.end()) {
    if (const auto* call = request.get<Protos::ClientRemoteCall>()) return answerCall(*connection, *call);
    return logMissingRule((*request).type().name);
  }
  if (!found->second) return;
  // The rule is copied, because it may replace its own entry in `rules_` while it runs. A rule
  // without a result gives an empty record, and nothing is sent.
  const auto answer = [&, rule = found->second] {
    if (const pv::AnyRecord reply = rule(*connection, *request)) connection->send(*reply);
  };
  run(connection.get(), answer, &(*request).type());
}

// Answers with the `callId` of the call, by results or by a refusal; only an ignored operation
// gets no answer. The exceptions are caught here and not in `run`, because a failed call needs a
// code and a text in place of a tip.
void GameServer::answerCall(Connection& connection, const Protos::ClientRemoteCall& call) {
  const auto fail = [&](int code, const std::string& text) {
    connection.send(Protos::ServerRemoteRefusal{.callId = call.callId, .code = code, .text = text});
  };
  // `refuse` throws, so this never returns normally; the handler below sends the refusal.
  const auto refuseUnknown = [&](const std::string& name) {
    logMissingRule(name);
    refuse("功能暂未开放", Refusal::UNKNOWN_OPERATION);
  };
  const config::ShippedTables tables;
  try {
    const pv::Operation* operation = RMIInfo::find(static_cast<int>(call.operation));
    if (!operation) return refuseUnknown("operation " + std::to_string(call.operation));
    const pv::AnyRecord arguments = readArguments(*operation, call.arguments);
    keep(connection, arguments);
    const auto found = rules_.find(operation->arguments);
    if (found == rules_.end()) return refuseUnknown(operation->arguments->name);
    const AnyRule rule = found->second;
    if (!rule) return;
    // `roleOf` refuses first if the connection has no role yet, so these operations need both an
    // entered role and its tester flag.
    if (operation->interface == std::string_view("ITest"))
      require(roleOf(connection).tester, "没有权限", Refusal::NO_TESTER);

    pv::CPimCdeSerializestream stream;
    // An operation without results leaves the stream empty, but the answer is still sent, so the
    // client knows that the call is done.
    if (const pv::AnyRecord results = rule(connection, *arguments)) pv::Record::write(stream, *results);
    connection.send(Protos::ServerRemoteAnswer{.callId = call.callId, .results = {stream.bytes().data()}});
  } catch (const Refusal& refusal) {
    fail(refusal.code, refusal.what());
  } catch (const std::exception& error) {
    pv::Log::error(std::string("game server: ") + error.what());
    // The client gets a general text; the details stay in the log.
    fail(Refusal::SERVER_ERROR, "服务器出错了");
  }
}

void GameServer::run(Connection* connection, const std::function<void()>& code,
                     const pv::RecordType* request) {
  const config::ShippedTables tables;
  try {
    code();
  } catch (const Refusal& refusal) {
    // `Refusal` is itself a `std::exception`, so it has to be caught first. A refusal made from an
    // answer alone has an empty text and therefore shows no tip.
    const std::string tip = refusal.what();
    if (!connection) return pv::Log::line("The game server refused with nobody to tell: " + tip);
    if (refusal.answer) connection->send(*refusal.answer);
    if (!tip.empty()) connection->tipRefusal(request, tip);
  } catch (const std::exception& error) {
    pv::Log::error(std::string("game server: ") + error.what());
  }
}

Role& GameServer::roleOf(Connection& connection) {
  require(connection.role(), "请先进入游戏", Refusal::NOT_IN_GAME);
  return *connection.role();
}

void GameServer::keep(const Connection& connection, const pv::AnyRecord& request) {
  // Once the client is gone, `lock` gives null, which equals no connection, so nothing is kept.
  if (inMemory_ && &connection == client_.lock().get()) received.push_back(request);
}

void GameServer::logMissingRule(const std::string& request) {
  // Each name is logged once. The size is tested first, so after 200 different names the set stops
  // growing.
  if (missingRules_.size() < MOST_MISSING_RULES && missingRules_.insert(request).second)
    pv::Log::line("The game server has no rule for " + request + ".");
}

void GameServer::push(pv::RecordRef message) {
  if (!hasClient()) throw pv::Error("no client is connected");
  client_.lock()->send(message);
}

void GameServer::drop() {
  if (const auto connection = client_.lock()) connection->close();
}

}  // namespace standin
