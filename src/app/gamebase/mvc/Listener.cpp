#include "app/gamebase/mvc/Listener.h"

Listener::~Listener() { unlistenAll(); }

void Listener::unlistenAll() {
  for (const auto& kept : std::exchange(kept_, {})) Dispatcher::remove(kept.handle, true);
}

void Listener::keep(Dispatcher::Key key, const Dispatcher::Function& function, Dispatcher::Handle handle) {
  std::erase_if(kept_,
                [&](const Kept& old) { return old.handle == handle || !Dispatcher::isLive(old.handle); });
  kept_.push_back({key, function, std::move(handle)});
}

void Listener::end(Dispatcher::Key key, const Dispatcher::Function& function) {
  std::erase_if(kept_, [&](const Kept& kept) {
    if (kept.key != key || kept.function.bytes != function.bytes) return false;
    Dispatcher::remove(kept.handle);
    return true;
  });
}
