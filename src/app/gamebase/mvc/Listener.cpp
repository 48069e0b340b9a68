/*
 * Records each registration in `kept_` with its handle and lifetime, so that listeners can be
 * removed singly, with a showing, or all at once. `keep` adds the entries, and a showing takes its
 * own with it when it ends.
 */
#include "app/gamebase/mvc/Listener.h"

#include <algorithm>

Listener::~Listener() {
  endShowing();
  unlistenAll();
}

void Listener::unlistenAll() {
  // The list is emptied before the first removal, so nothing that runs meanwhile finds old entries
  // in it.
  for (const auto& kept : std::exchange(kept_, {})) Dispatcher::remove(kept.handle, /*forGood=*/true);
}

void Listener::cancelAll() {
  unlistenAll();
  if (showing_) showing_->cancel();
  Owner::cancelAll();
}

void Listener::beginShowing() {
  endShowing();
  showing_ = std::make_shared<pv::Lifetime>(*this);
}

void Listener::endShowing() {
  // `showing_` is null from here on, before any listener or callback of the showing ends.
  const auto ended = std::exchange(showing_, nullptr);
  if (!ended) return;
  std::erase_if(kept_, [&](const Kept& kept) {
    if (kept.lifetime != ended) return false;
    Dispatcher::remove(kept.handle, /*forGood=*/true);
    return true;
  });
  ended->end();
}

void Listener::keep(Dispatcher& bus, Dispatcher::Key key, void* owner, const Dispatcher::Function& function,
                    double priority) {
  // Entries whose registration has ended elsewhere are dropped here, which keeps the list from
  // growing.
  std::erase_if(kept_, [](const Kept& old) { return !Dispatcher::isLive(old.handle); });
  const auto handle = bus.add(key, owner, function, priority);
  auto kept = std::ranges::find(kept_, handle, &Kept::handle);
  if (kept == kept_.end())
    kept = kept_.insert(kept, {&bus, key, function, handle, lifetimeOfNewWork()});
  else if (kept->lifetime == showing_)
    kept->lifetime = lifetimeOfNewWork();  // registered twice: the longer lifetime holds
  Dispatcher::setLifetime(handle, kept->lifetime.get());
}

void Listener::end(const Dispatcher& bus, Dispatcher::Key key, const Dispatcher::Function& function) {
  std::erase_if(kept_, [&](const Kept& kept) {
    // Member functions of different classes have no common pointer type, so their bytes are
    // compared.
    if (kept.bus != &bus || kept.key != key || kept.function.bytes != function.bytes) return false;
    Dispatcher::remove(kept.handle);
    return true;
  });
}
