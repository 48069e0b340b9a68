#include "engine/core/MainQueue.h"

#include <SDL_thread.h>
#include <malloc.h>

#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"

namespace pv::MainQueue {
namespace {

// Shared with the workers, so that an answer that comes after the end of the app finds a place to be dropped.
struct Shared {
  std::mutex mutex;
  std::condition_variable arrived;
  std::deque<std::pair<std::uint64_t, Call>> calls;  // with the run of the game that asked
  std::uint64_t run = 0;
  std::size_t debts = 0;
};

struct Pool {
  std::mutex mutex;
  std::condition_variable wake;
  std::deque<Call> jobs, backgroundJobs;
  std::vector<std::thread> threads;
  bool stopping = false;

  void loop(bool takesBackgroundJobs) {
    std::unique_lock lock(mutex);
    while (true) {
      wake.wait(lock, [&] {
        return stopping || !jobs.empty() || (takesBackgroundJobs && !backgroundJobs.empty());
      });
      if (stopping) return SDL_TLSCleanup();  // what SDL keeps for each thread that met an error
      auto& queue = jobs.empty() ? backgroundJobs : jobs;
      auto job = std::move(queue.front());
      queue.pop_front();
      lock.unlock();
      job();
      job = nullptr;
      lock.lock();
    }
  }
  ~Pool() {
    {
      const std::lock_guard lock(mutex);
      stopping = true;
    }
    wake.notify_all();
    for (auto& thread : threads) thread.join();
  }
};

struct State {
  std::shared_ptr<Shared> shared = std::make_shared<Shared>();
  Pool pool;
};

void submit(std::deque<Call> Pool::*queue, std::function<Call()> job) {
  auto& pool = engineState<State>().pool;
  const std::lock_guard lock(pool.mutex);
  if (pool.threads.empty()) {
    // Each worker would keep the buffers of its largest pictures in a heap of its own.
    mallopt(M_ARENA_MAX, 2);
    // A page full of pictures is painted by all cores, while somebody waits for it.
    const unsigned count =
        App::current().isWatched() ? std::clamp(std::thread::hardware_concurrency(), 3u, 8u) : 3;
    for (unsigned i = 0; i < count; ++i)
      pool.threads.emplace_back([&pool, i] { pool.loop(/*takesBackgroundJobs=*/i % 2 == 0); });
  }
  (pool.*queue).push_back([job = std::move(job), reply = Reply()]() mutable {
    Call call;
    try {
      call = job();
    } catch (const std::exception& error) {
      Log::line(std::string("worker: ") + error.what());
    }
    // The job travels back: what it holds may belong to the game, and must end on the game's thread.
    reply.last([call = std::move(call), job = std::move(job)] {
      if (call) call();
    });
  });
  if (queue == &Pool::jobs)
    pool.wake.notify_one();
  else
    pool.wake.notify_all();  // not every worker takes it
}

}  // namespace

struct Reply::Debt {
  std::shared_ptr<Shared> shared;
  std::uint64_t run;
  std::atomic<bool> owed{true};

  void pay() {
    if (!owed.exchange(false)) return;
    const std::lock_guard lock(shared->mutex);
    --shared->debts;
    shared->arrived.notify_all();
  }
  ~Debt() { pay(); }
};

Reply::Reply() : debt_(std::make_shared<Debt>()) {
  debt_->shared = engineState<State>().shared;
  const std::lock_guard lock(debt_->shared->mutex);
  debt_->run = debt_->shared->run;
  ++debt_->shared->debts;
}

void Reply::send(Call call) const {
  const std::lock_guard lock(debt_->shared->mutex);
  // Late ones, too: what they hold of the game must end on its own thread.
  debt_->shared->calls.emplace_back(debt_->run, std::move(call));
  debt_->shared->arrived.notify_all();
}

void Reply::last(Call call) const {
  send(std::move(call));
  debt_->pay();
}

void Reply::idle() const { debt_->pay(); }

void work(std::function<Call()> job) { submit(&Pool::jobs, std::move(job)); }
void workInBackground(std::function<Call()> job) { submit(&Pool::backgroundJobs, std::move(job)); }

void later(Call call) { Reply().last(std::move(call)); }

void deliver() {
  auto shared = engineState<State>().shared;
  std::unique_lock lock(shared->mutex);
  // Runs only the calls that are queued now: those that they queue wait for the next frame.
  for (std::size_t left = shared->calls.size(); left > 0 && !shared->calls.empty(); --left) {
    auto [run, call] = std::move(shared->calls.front());
    shared->calls.pop_front();
    lock.unlock();
    if (run == shared->run && call) guard(call);
    call = nullptr;
    lock.lock();
  }
}

bool settle(double seconds) {
  auto shared = engineState<State>().shared;
  std::unique_lock lock(shared->mutex);
  return shared->arrived.wait_for(lock, std::chrono::duration<double>(seconds),
                                  [&] { return shared->debts == 0; });
}

bool waiting() {
  const auto shared = engineState<State>().shared;
  const std::lock_guard lock(shared->mutex);
  return !shared->calls.empty();
}

void forget() {
  auto shared = engineState<State>().shared;
  std::deque<std::pair<std::uint64_t, Call>> dropped;
  const std::lock_guard lock(shared->mutex);
  ++shared->run;
  dropped.swap(shared->calls);
}

}  // namespace pv::MainQueue
