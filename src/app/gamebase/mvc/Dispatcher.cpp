/*
 * Keeps, for each key, a sorted list of registrations and calls them in turn. Adding or removing
 * never edits the list in use: renew puts a changed copy in its place, and a list that a dispatch
 * still walks waits in `replaced` until the outermost dispatch ends. All versions share the same
 * Registration objects, so clearing `live` stops a listener at once, even in a walk over an old
 * version.
 */
#include "app/gamebase/mvc/Dispatcher.h"

#include <algorithm>

#include "engine/core/Owner.h"

namespace {

std::size_t liveRegistrations = 0;

struct Counted {
  Counted() { ++liveRegistrations; }
  // Copies count as well, since each copy's destructor counts down. In `add` the temporary makes
  // 1, the copy inside the shared pointer 2, and the end of the temporary leaves 1.
  Counted(const Counted&) : Counted() {}
  ~Counted() { --liveRegistrations; }
};

}  // namespace

struct Dispatcher::Registration {
  std::weak_ptr<Core> core;
  Key key;
  void* owner;
  Function function;
  std::function<void(const void*)> call;  // instead of owner and function
  double priority;
  std::uint32_t number;
  bool live = true;
  const pv::Lifetime* lifetime = nullptr;
  Counted counted = {};
};

namespace {

// Versions of a list are never changed while a dispatch walks them; the counter is plain since all is one
// thread.
struct List {
  std::vector<Dispatcher::Handle> registrations;
  mutable int walkers = 0;
};

}  // namespace

struct Dispatcher::Core {
  struct Channel {
    std::unique_ptr<List> list;
    std::uint32_t counter = 0;
  };
  std::unordered_map<Key, Channel> channels;
  std::vector<std::unique_ptr<List>> replaced;  // still walked by a dispatch
  int dispatches = 0;
  std::shared_ptr<Core> self;  // while the dispatcher is gone and a dispatch goes on

  // A list that nobody walks is freed here, when the parameter goes out of scope.
  void retire(std::unique_ptr<List> list) {
    if (list && list->walkers > 0) replaced.push_back(std::move(list));
  }
  void tidy() {
    std::erase_if(replaced, [](const auto& list) { return list->walkers == 0; });
  }
  List& renew(Channel& channel) {
    auto next = std::make_unique<List>();
    if (channel.list) next->registrations = channel.list->registrations;
    retire(std::exchange(channel.list, std::move(next)));
    return *channel.list;
  }
};

Dispatcher::Dispatcher() : core_(std::make_shared<Core>()) {}

Dispatcher::~Dispatcher() {
  clear();
  // A listener may destroy the dispatcher that is calling it. The core then holds itself until the
  // last Walk lets it go.
  if (core_->dispatches > 0) core_->self = core_;
}

Dispatcher::Handle Dispatcher::add(Key key, void* owner, const Function& function, double priority) {
  auto& channel = core_->channels[key];
  auto& list = core_->renew(channel).registrations;
  const auto byOrder = [](const Handle& a, const Handle& b) {
    return a->priority != b->priority ? a->priority > b->priority : a->number < b->number;
  };
  if (owner) {
    const auto same = std::find_if(list.begin(), list.end(), [&](const Handle& old) {
      return old->owner == owner && old->function == function;
    });
    if (same != list.end()) {
      const Handle moved = *same;
      // The number stays, so among equal priorities the listener keeps its place by its first
      // registration.
      moved->priority = priority;
      std::sort(list.begin(), list.end(), byOrder);
      return moved;
    }
  }
  // Taken away and registered again by a listener: its turn in the dispatch under way still counts.
  if (owner)
    for (const auto& old : core_->replaced)
      for (const auto& again : old->registrations) {
        if (again->live || again->key != key || again->owner != owner || !(again->function == function))
          continue;
        again->live = true;
        again->priority = priority;
        // A new number puts it behind the others of its priority, as for any new registration.
        again->number = ++channel.counter;
        list.insert(std::upper_bound(list.begin(), list.end(), again, byOrder), again);
        return again;
      }
  const auto added = std::make_shared<Registration>(
      Registration{core_, key, owner, function, {}, priority, ++channel.counter});
  list.insert(std::upper_bound(list.begin(), list.end(), added, byOrder), added);
  return added;
}

Dispatcher::Handle Dispatcher::add(Key key, std::function<void(const void*)> call, double priority) {
  // With a null owner no search for duplicates takes place, so adding the same callable twice
  // registers it twice.
  const auto added = add(key, nullptr, {}, priority);
  added->call = std::move(call);
  return added;
}

void Dispatcher::setLifetime(const Handle& registration, const pv::Lifetime* lifetime) {
  registration->lifetime = lifetime;
}

void Dispatcher::remove(const Handle& registration, bool forGood) {
  // Done even if the registration is dead already: a later object at the same address could
  // otherwise match it in `add` and revive it.
  if (forGood) registration->owner = nullptr;
  if (!std::exchange(registration->live, false)) return;
  const auto core = registration->core.lock();
  if (!core) return;
  const auto channel = core->channels.find(registration->key);
  if (channel == core->channels.end()) return;
  auto& list = core->renew(channel->second).registrations;
  std::erase(list, registration);
  if (!list.empty()) return;
  core->retire(std::move(channel->second.list));
  // A key without listeners has no channel, which is what `has` relies on. Its counter starts at 0
  // again next time.
  core->channels.erase(channel);
}

std::size_t Dispatcher::live() { return liveRegistrations; }

bool Dispatcher::isLive(const Handle& registration) { return registration->live; }

void Dispatcher::dispatch(Key key, const void* value) const {
  Core& core = *core_;
  const auto found = core.channels.find(key);
  if (found == core.channels.end()) return;

  struct Walk {
    Core& core;
    const List& list;
    Walk(Core& c, const List& l) : core(c), list(l) {
      ++core.dispatches;
      ++list.walkers;
    }
    ~Walk() {
      --list.walkers;
      if (--core.dispatches > 0) return;
      if (!core.replaced.empty()) core.tidy();
      // This may free the core, so it has to be the last use of it. Being in a destructor, it also
      // runs when a listener throws.
      if (core.self) const auto last = std::exchange(core.self, nullptr);
    }
  } walk(core, *found->second.list);

  for (const Handle& registration : walk.list.registrations) {
    // The list may be an old version by now, with registrations that were removed since the walk
    // began.
    if (!registration->live) continue;
    const pv::Lifetime::Call call(registration->lifetime);
    if (registration->owner) {
      registration->function.invoke(registration->owner, registration->function, value);
    } else {
      registration->call(value);
    }
  }
}

bool Dispatcher::has(Key key) const { return core_->channels.contains(key); }

void Dispatcher::clear() {
  for (auto& [key, channel] : std::exchange(core_->channels, {})) {
    for (const auto& registration : channel.list->registrations) registration->live = false;
    core_->retire(std::move(channel.list));
  }
}
