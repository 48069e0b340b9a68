#include "engine/scene/Ending.h"

#include "engine/core/App.h"

namespace pv {
namespace {

/// A state of the game's runtime, so that a restart drops the reports that are still owed.
struct State {
  std::vector<std::shared_ptr<Ending>> owed;
};

}  // namespace

std::weak_ptr<Ending> Ending::watch(const Node::Ptr& node, double seconds, Report report) {
  const auto ending = std::make_shared<Ending>();
  ending->node_ = node;
  ending->report_ = std::move(report);
  ending->setSeconds(seconds);
  ending->startOver();
  moduleState<State>().owed.push_back(ending);
  if (node) {
    node->on(Node::Cleanup, [weak = std::weak_ptr(ending)] {
      if (const auto watching = weak.lock()) watching->cleanedUp_ = true;
    });
  }
  return ending;
}

void Ending::startOver() {
  passed_ = 0;
  begun_ = App::current().frame();
  cleanedUp_ = false;
}

void Ending::reportNow() {
  seconds_ = 0;
  if (const Report report = std::exchange(report_, nullptr)) report(TimeOver);
}

void Ending::step(double seconds) {
  auto& owed = moduleState<State>().owed;
  const std::uint64_t frame = App::current().frame();
  for (std::size_t i = 0; i < owed.size(); ++i) {
    Ending& ending = *owed[i];
    if (ending.begun_ == frame) continue;
    ending.passed_ += seconds;
    const bool removed = ending.cleanedUp_ || ending.node_.use_count() == 1;
    if (!removed && ending.passed_ + 1e-6 < ending.seconds_) continue;
    // It expires before its report, which may start the same effect anew.
    const Node::Ptr kept = std::move(ending.node_);
    const Report report = std::move(ending.report_);
    owed[i] = nullptr;
    if (report) guard([&] { report(removed ? Removed : TimeOver); });
  }
  std::erase(owed, nullptr);
}

}  // namespace pv
