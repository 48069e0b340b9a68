#pragma once

#include <list>
#include <optional>

namespace MapDefines {

/// The orders that wait while an entity is busy, first in, first out. `Thing` is the owner's variant with one
/// alternative for each of `TodoThingTypes`.
template <class Thing>
class TodoList {
 public:
  void appendThing(Thing thing) { things_.push_back(std::move(thing)); }
  bool isEmpty() const { return things_.empty(); }
  /// Null when empty.
  const Thing* getHeadThing() const { return isEmpty() ? nullptr : &things_.front(); }
  std::optional<Thing> removeHeadThing() {
    if (isEmpty()) return std::nullopt;
    std::optional<Thing> head = std::move(things_.front());
    things_.pop_front();
    return head;
  }
  void clearAllThing() { things_.clear(); }

  /// Set by the owner while a walk or an attack from the list is under way.
  bool getIsWorking() const { return isWorking_; }
  void setIsWorking(bool isWorking) { isWorking_ = isWorking; }

 private:
  std::list<Thing> things_;
  bool isWorking_ = false;
};

}  // namespace MapDefines
