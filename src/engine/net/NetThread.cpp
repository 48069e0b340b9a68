/*
 * Runs a single thread that takes turns between posted jobs, libcurl transfers and watched
 * sockets. Each round runs the jobs queued so far, reports finished transfers, then sleeps in one
 * poll over libcurl's sockets and the watched ones. Only the job queue and the stop flag are
 * shared under the mutex; handles and watches belong to the thread, and the destructor touches
 * them only after joining it.
 */
#include "engine/net/NetThread.h"

#include <curl/curl.h>
#include <fcntl.h>

#include <chrono>
#include <map>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace pv {

struct NetThread::Loop {
  using Clock = std::chrono::steady_clock;
  struct Handle {
    std::function<void(int)> done;
    // Handles from `connect` belong to the loop, which frees them; those from `perform` stay with
    // the caller.
    bool connects = false;
  };
  struct Watch {
    Interest interest;
    Job ready;
    Clock::time_point pausedUntil = {};
  };

  CURLM* multi = curl_multi_init();
  std::map<CURL*, Handle> handles;
  std::map<int, Watch> watches;

  std::mutex mutex;
  std::vector<Job> jobs;
  bool stopping = false;
  std::thread thread;

  bool runJobs() {
    std::unique_lock lock(mutex);
    if (stopping) return false;
    // The jobs are taken out and the lock released before they run, so a job may post others;
    // those run in the next round.
    const auto now = std::exchange(jobs, {});
    lock.unlock();
    for (const auto& job : now) job();
    return true;
  }

  void finishHandles() {
    int running = 0, left = 0;
    curl_multi_perform(multi, &running);
    while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      CURL* curl = message->easy_handle;
      // Removing a handle ends its message, so the result is copied first.
      int result = message->data.result;
      const Handle handle = std::move(handles.at(curl));
      if (handle.connects) {
        // Our own copy: the library closes its one with the handle.
        curl_socket_t socket = CURL_SOCKET_BAD;
        if (result == CURLE_OK) curl_easy_getinfo(curl, CURLINFO_ACTIVESOCKET, &socket);
        result = socket == CURL_SOCKET_BAD ? -1 : fcntl(socket, F_DUPFD_CLOEXEC, 0);
      }
      // Removed before the call, so `done` may start the same handle again.
      remove(curl, handle.connects);
      handle.done(result);
    }
  }

  void remove(CURL* curl, bool connects) {
    // The function may own the handle, so it ends last.
    const auto entry = handles.extract(curl);
    if (!entry) return;
    curl_multi_remove_handle(multi, curl);
    if (connects) curl_easy_cleanup(curl);
  }
  void remove(CURL* curl) {
    if (const auto entry = handles.find(curl); entry != handles.end()) remove(curl, entry->second.connects);
  }

  void wait() {
    std::vector<curl_waitfd> sockets;
    for (const auto& [socket, watch] : watches) {
      const int events =
          (watch.interest.reading ? CURL_WAIT_POLLIN : 0) | (watch.interest.writing ? CURL_WAIT_POLLOUT : 0);
      if (events != 0 && watch.pausedUntil <= Clock::now())
        sockets.push_back({socket, static_cast<short>(events), 0});
    }
    // `curl_multi_wakeup` ends the sleep early. The limit of a second lets a paused socket back
    // into the list even if nothing else happens.
    curl_multi_poll(multi, sockets.data(), static_cast<unsigned>(sockets.size()), 1000, nullptr);
    // The job is copied before its call, since `Sockets::listen` replaces the watch from within
    // it.
    for (const auto& socket : sockets) {
      if (socket.revents == 0) continue;
      // A callback may have ended the watch of another socket.
      if (const auto found = watches.find(socket.fd); found != watches.end()) Job(found->second.ready)();
    }
  }

  void run() {
    while (runJobs()) {
      finishHandles();
      wait();
    }
  }
};

NetThread::NetThread() {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  static_cast<void>(ready);
  loop_ = std::make_unique<Loop>();
  loop_->thread = std::thread([this] { loop_->run(); });
}

NetThread::~NetThread() {
  {
    const std::lock_guard lock(loop_->mutex);
    loop_->stopping = true;
  }
  // Without this the join could wait for the poll's full second.
  curl_multi_wakeup(loop_->multi);
  loop_->thread.join();
  while (!loop_->handles.empty()) loop_->remove(loop_->handles.begin()->first);
  loop_->watches.clear();
  loop_->jobs.clear();
  curl_multi_cleanup(loop_->multi);
}

void NetThread::post(Job job) {
  {
    const std::lock_guard lock(loop_->mutex);
    loop_->jobs.push_back(std::move(job));
  }
  curl_multi_wakeup(loop_->multi);
}

void NetThread::perform(void* curl, std::function<void(int code)> done) {
  loop_->handles[curl] = {std::move(done)};
  curl_multi_add_handle(loop_->multi, curl);
}

void* NetThread::connect(const std::string& host, int port, double seconds,
                         std::function<void(int socket)> done) {
  CURL* curl = curl_easy_init();
  curl_easy_setopt(curl, CURLOPT_URL, ("http://" + host).c_str());
  curl_easy_setopt(curl, CURLOPT_PORT, static_cast<long>(port));
  // libcurl only resolves and connects here and sends no HTTP request; the URL just carries the
  // host.
  curl_easy_setopt(curl, CURLOPT_CONNECT_ONLY, 1L);
  curl_easy_setopt(curl, CURLOPT_PROXY, "");
  curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);
  curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(seconds * 1000));
  loop_->handles[curl] = {std::move(done), true};
  curl_multi_add_handle(loop_->multi, curl);
  return curl;
}

void NetThread::abandon(void* curl) { loop_->remove(curl); }

// Replacing a watch also ends its pause.
void NetThread::watch(int socket, Interest interest, Job ready) {
  loop_->watches[socket] = {interest, std::move(ready)};
}

void NetThread::unwatch(int socket) { loop_->watches.erase(socket); }

// The socket must be watched, or `at` throws.
void NetThread::pause(int socket) {
  loop_->watches.at(socket).pausedUntil = Loop::Clock::now() + std::chrono::seconds(1);
}

}  // namespace pv
