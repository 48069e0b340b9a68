/*
 * Runs HTTP transfers on a network thread and brings their results back to the main loop.
 * `Transfer::start` checks the request, registers a `Client` under a new id and launches an
 * `Exchange`, unless another one is busy with the same file. The exchange collects the answer in
 * memory or in a partial file, and its `end` makes a `Result` of it, which reaches the caller
 * through `finish`. The way back uses only the id, so a result for a client that is gone finds no
 * entry and calls nobody.
 */
#include "engine/net/Transfer.h"

#include <curl/curl.h>

#include <atomic>
#include <cstdio>
#include <map>
#include <memory>
#include <utility>

#include "engine/core/App.h"
#include "engine/core/Log.h"
#include "engine/core/MainQueue.h"
#include "engine/files/Digest.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Package.h"
#include "engine/net/Http.h"
#include "engine/net/NetThread.h"

namespace pv {
namespace {

using Id = std::int64_t;

constexpr std::size_t textLimit = 16u << 20;
constexpr std::size_t messageLimit = 65536;  // of what a server says in place of a file

void finish(Id id, const Transfer::Result& result);
void report(Id id, std::int64_t received);

// Takes only the form of an MD5 in lower case: 32 hexadecimal digits.
bool isDigest(std::string_view text) {
  return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == text.npos;
}

/// The network's side of a transfer. It holds nothing of the game.
class Exchange : public std::enable_shared_from_this<Exchange> {
 public:
  Exchange(Id id, Transfer::Request request, std::string folder, std::string path)
      : id_(id), request_(std::move(request)), folder_(std::move(folder)), path_(std::move(path)) {}
  ~Exchange() {
    curl_easy_cleanup(curl_);
    curl_slist_free_all(headers_);
    if (file_) std::fclose(file_);
  }

  // Runs a second time if `end` finds that the partial file can't be continued, so it starts from
  // a clean state but keeps the handle.
  void begin(NetThread& thread) {
    reset();
    // Sets `offset_` and `tag_`, on which the range headers below depend.
    findPartial();
    curl_ = curl_ ? curl_ : curl_easy_init();
    set(CURLOPT_URL, request_.url.c_str());
    set(CURLOPT_CUSTOMREQUEST, request_.method.c_str());
    // libcurl doesn't copy these fields: the bytes must stay in `request_` until the transfer is
    // over. The method set above remains in force, though a body alone would make it a POST.
    if (request_.method != "GET" || !request_.body.empty()) {
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body.size()));
      set(CURLOPT_POSTFIELDS, request_.body.data());
    }
    if (!request_.upload.empty()) addHeader("Content-Type: application/octet-stream");
    // An empty value removes the header, so a large body is sent without waiting for the server's
    // "100 Continue".
    addHeader("Expect:");
    // With 1000 bytes on disk this asks for "bytes=1000-". If the tag no longer fits, the server
    // ignores the range and sends the whole file with status 200.
    if (offset_ > 0) {
      addHeader("Range: bytes=" + std::to_string(offset_) + "-");
      addHeader("If-Range: " + tag_);
    }
    set(CURLOPT_HTTPHEADER, headers_);
    set(CURLOPT_TIMEOUT_MS, static_cast<long>(std::max(request_.timeout, 0.001) * 1000));
    set(CURLOPT_MAX_RECV_SPEED_LARGE, static_cast<curl_off_t>(request_.maxSpeed));
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    set(CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);
    set(CURLOPT_HEADERDATA, this);
    set(
        CURLOPT_HEADERFUNCTION, +[](char* data, std::size_t, std::size_t size, void* self) {
          static_cast<Exchange*>(self)->header({data, size});
          return size;
        });
    set(CURLOPT_WRITEDATA, this);
    set(
        CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t, std::size_t size, void* self) {
          return static_cast<Exchange*>(self)->body({data, size}) ? size : 0;
        });
    // The callback holds a shared pointer, which keeps the buffers and `this` alive for libcurl.
    thread.perform(curl_, [self = shared_from_this(), &thread](int code) { self->end(thread, code); });
  }

  /// Treats a ready answer like one from the network.
  void play(NetThread& thread, const Http::Answer& answer) {
    // The partial file isn't looked up here, so `offset_` stays 0 and a ready answer never resumes
    // one.
    reset();
    if (answer.status == 0) return end(thread, CURLE_COULDNT_CONNECT);
    header("HTTP/1.1 " + std::to_string(answer.status));
    for (const auto& line : answer.headers) header(line);
    end(thread, answer.body.empty() || body(answer.body) ? CURLE_OK : CURLE_WRITE_ERROR);
  }

  void stop(NetThread& thread) {
    if (curl_) thread.abandon(curl_);
    // The next transfer into the file reads its size before this object ends.
    if (file_) std::fclose(std::exchange(file_, nullptr));
  }

 private:
  // Shared with the calls sent to the main loop, which may run after the exchange has ended.
  struct Progress {
    std::atomic<std::int64_t> received{0};
    std::atomic<bool> told{false};  // a call is on its way
  };

  // `curl_easy_setopt` is variadic and converts nothing: a value must have the very type that the
  // option expects, hence the casts to long and curl_off_t.
  template <class Value>
  void set(CURLoption option, Value value) {
    curl_easy_setopt(curl_, option, value);
  }
  void addHeader(const std::string& line) { headers_ = curl_slist_append(headers_, line.c_str()); }

  void reset() {
    curl_slist_free_all(std::exchange(headers_, nullptr));
    offset_ = 0;
    forget();
  }
  /// What an earlier answer of the same exchange said, such as a redirection.
  void forget() {
    // Clearing `tag_` doesn't hurt the request, whose If-Range line is already a copy in
    // `headers_`.
    status_ = 0;
    tag_.clear();
    range_.clear();
    type_.clear();
    text_.clear();
  }

  bool keepsFile() const { return !path_.empty(); }
  bool isFile() const { return keepsFile() && (status_ == 200 || status_ == 206); }
  std::string partial() const { return path_ + ".tmp"; }
  std::string tagFile() const { return path_ + ".etag"; }

  // Resumes only if there are both a tag and some bytes. Without a tag nothing could prove that
  // the rest belongs to the same file.
  void findPartial() {
    if (!keepsFile()) return;
    tag_ = EngineUtil::read(tagFile());
    if (!tag_.empty()) offset_ = static_cast<std::int64_t>(EngineUtil::size(partial()));
    if (offset_ == 0) tag_.clear();
  }
  void dropPartial() const {
    std::remove(partial().c_str());
    std::remove(tagFile().c_str());
  }

  void header(std::string_view line) {
    while (!line.empty() && static_cast<unsigned char>(line.back()) <= ' ') line.remove_suffix(1);
    if (line.starts_with("HTTP/")) {
      forget();
      // "HTTP/1.1 206 Partial Content" gives 206, since atoi skips the space and stops after the
      // digits. A line without a space gives 0.
      status_ = std::atoi(std::string(line.substr(std::min(line.find(' '), line.size()))).c_str());
      return;
    }
    const std::size_t colon = line.find(':');
    if (colon == line.npos) return;
    const std::string name(line.substr(0, colon));
    line.remove_prefix(std::min(line.find_first_not_of(' ', colon + 1), line.size()));
    if (curl_strequal(name.c_str(), "ETag")) tag_ = line;
    if (curl_strequal(name.c_str(), "Content-Range")) range_ = line;
    if (curl_strequal(name.c_str(), "Content-Type")) type_ = line;
  }

  // False makes the write callback return 0, which libcurl reports as CURLE_WRITE_ERROR; `end`
  // then deletes the partial file.
  bool body(std::string_view bytes) {
    if (!isFile()) {
      if (text_.size() + bytes.size() > textLimit) return false;
      text_ += bytes;
      return true;
    }
    if ((!file_ && !openFile()) || std::fwrite(bytes.data(), 1, bytes.size(), file_) != bytes.size())
      return false;
    received_ += static_cast<std::int64_t>(bytes.size());
    // The count includes the bytes of an earlier run, so the limit holds for the whole file.
    if (request_.maxSize > 0 && received_ > request_.maxSize) return false;
    reportProgress();
    return true;
  }

  // Called at the first bytes of the body, when status and headers are known. Status 206 appends,
  // and only if the range begins where the file ends; 200 starts over.
  bool openFile() {
    const bool goesOn = status_ == 206;
    if (goesOn && !range_.starts_with("bytes " + std::to_string(offset_) + "-")) return false;
    received_ = goesOn ? offset_ : 0;
    if (!goesOn) {
      // This removes the old tag file too, so it has to come before `writeTag`.
      dropPartial();
      // Only a strong tag says that the bytes are the same.
      if (tag_.starts_with('"')) writeTag();
    }
    file_ = std::fopen(partial().c_str(), goesOn ? "ab" : "wb");
    return file_ != nullptr;
  }
  void writeTag() const {
    if (std::FILE* file = std::fopen(tagFile().c_str(), "wb")) {
      std::fwrite(tag_.data(), 1, tag_.size(), file);
      std::fclose(file);
    }
  }

  void reportProgress() {
    progress_->received = received_;
    // Reports progress at most once a frame.
    if (progress_->told.exchange(true)) return;
    reply_.send([id = id_, progress = progress_] {
      // Cleared before the count is read: bytes that arrive later send a call of their own, so the
      // last count isn't lost.
      progress->told = false;
      report(id, progress->received);
    });
  }

  void end(NetThread& thread, int code) {
    // The server can't serve the range, and the file isn't complete either: fetch it from the
    // start. The second run has an offset of 0, so this can't loop.
    if (code == CURLE_OK && status_ == 416 && offset_ > 0 && !isWhole()) {
      dropPartial();
      return begin(thread);
    }
    Transfer::Result result{.status = code == CURLE_OK ? status_ : -1, .dlstatus = code};
    if (code == CURLE_OK) {
      if (isFile() || isWhole())
        place(result);
      else if (keepsFile() || status_ >= 300)
        result.dlstatus = CURLE_HTTP_RETURNED_ERROR;
      // An error's text reaches the caller as well, such as the page that comes with a 404.
      if (result.data.empty()) result.data = std::move(text_);
    }
    if (file_) std::fclose(std::exchange(file_, nullptr));
    // A full disk gets its space back; what a broken line left is worth keeping.
    if (keepsFile() && result.dlstatus == CURLE_WRITE_ERROR) dropPartial();
    reply_.last([id = id_, result = std::move(result)] { finish(id, result); });
  }

  /// True if the server has nothing beyond what an earlier run fetched.
  bool isWhole() const {
    return status_ == 416 && offset_ > 0 && range_ == "bytes */" + std::to_string(offset_);
  }

  void place(Transfer::Result& result) {
    // Holds for each early return below; success overwrites it.
    result.dlstatus = CURLE_WRITE_ERROR;
    // Without a body `openFile` was never called, so the file is created here.
    if (isFile() && !file_ && !openFile()) return;  // an empty one
    // Closing writes out what is still buffered, so a full disk may show only now.
    if (file_ && std::fclose(std::exchange(file_, nullptr)) != 0) return;
    if (isWhole()) result.status = 200;
    if (request_.isZip) {
      UnzipOptions options{.member = request_.member};
      if (request_.maxSize > 0) options.maxSize = request_.maxSize;
      result.dlstatus = unzip(partial(), folder_, options) ? CURLE_OK : CURLE_BAD_CONTENT_ENCODING;
      // The archive goes even if unpacking failed; a later try fetches it anew.
      return dropPartial();
    }
    if (std::rename(partial().c_str(), path_.c_str()) != 0) return;
    std::remove(tagFile().c_str());
    result.dlstatus = CURLE_OK;
    // Strips the quotes around the tag. A weak one, which begins with W, doesn't pass as a digest,
    // so the MD5 is computed from the file.
    const std::string stated = tag_.size() > 2 ? tag_.substr(1, tag_.size() - 2) : "";
    if (type_.starts_with("application/json"))
      result.data = EngineUtil::read(path_).substr(0, messageLimit);
    else
      result.data = isDigest(stated) ? stated : QXFileMD5(path_);
  }

  const Id id_;
  const Transfer::Request request_;
  const std::string folder_, path_;
  CURL* curl_ = nullptr;
  curl_slist* headers_ = nullptr;
  std::FILE* file_ = nullptr;
  int status_ = 0;
  std::string tag_, range_, type_, text_;
  std::int64_t offset_ = 0, received_ = 0;
  std::shared_ptr<Progress> progress_ = std::make_shared<Progress>();
  MainQueue::Reply reply_;
};

/// The game's side: its functions never leave the main thread.
struct Client {
  Transfer::Request request;
  std::string folder, path;
  std::function<void(const Transfer::Result&)> end;
  std::function<void(std::int64_t)> progress;
  // Null while the transfer waits for its file, or if it failed in `start`.
  std::shared_ptr<Exchange> exchange = nullptr;
};

struct State {
  std::map<Id, Client> clients;
  Id last = 0;
  NetThread thread;

  State() {
    Phases::add(Phases::Purge, [this](double) {
      for (const auto& [id, client] : clients) abandon(client);
      clients.clear();
    });
  }

  void launch(Id id, Client& client) {
    // Has to come before the request is moved into the exchange. Folder and path are copied
    // instead, as `take` and `isBusy` still compare the path.
    const auto answer = Http::served({client.request.method, client.request.url, client.request.body});
    client.exchange = std::make_shared<Exchange>(id, std::move(client.request), client.folder, client.path);
    thread.post([this, exchange = client.exchange, answer] {
      if (answer)
        exchange->play(thread, *answer);
      else
        exchange->begin(thread);
    });
  }
  void abandon(const Client& client) {
    if (client.exchange) thread.post([this, exchange = client.exchange] { exchange->stop(thread); });
  }
  /// Two transfers into one file follow each other.
  Client take(Id id) {
    auto entry = clients.extract(id);
    if (!entry) return {};
    Client client = std::move(entry.mapped());
    // Only a client that was launched held the file; one that stops while waiting must not start
    // another beside it. The map is ordered by id, so the oldest waiting one is next.
    if (!client.path.empty() && client.exchange)
      for (auto& [next, waiting] : clients)
        if (waiting.path == client.path) {
          launch(next, waiting);
          break;
        }
    return client;
  }
  bool isBusy(const std::string& path) const {
    return !path.empty() && std::any_of(clients.begin(), clients.end(), [&](const auto& entry) {
      return entry.second.exchange && entry.second.path == path;
    });
  }
};

void finish(Id id, const Transfer::Result& result) {
  // The client is taken out before its callback runs, so the callback can start a transfer into
  // the same file at once.
  const Client client = engineState<State>().take(id);
  if (client.end) client.end(result);
}

void report(Id id, std::int64_t received) {
  auto& clients = engineState<State>().clients;
  if (const auto found = clients.find(id); found != clients.end())
    if (const auto progress = found->second.progress) progress(received);
}

// "/a/b.zip?v=2" gives "b.zip". Without a slash `rfind` gives npos, which plus 1 is 0, so the
// whole text is the name.
std::string nameInAddress(const std::string& url) {
  const std::string path = url.substr(0, url.find_first_of("?#"));
  return path.substr(path.rfind('/') + 1);
}

}  // namespace

bool Transfer::Result::isLineLost() const {
  switch (dlstatus) {
    case CURLE_COULDNT_RESOLVE_HOST:
    case CURLE_COULDNT_CONNECT:
    case CURLE_PARTIAL_FILE:
    case CURLE_OPERATION_TIMEDOUT:
    case CURLE_SSL_CONNECT_ERROR:
    case CURLE_GOT_NOTHING:
    case CURLE_SEND_ERROR:
    case CURLE_RECV_ERROR:
      return true;
    default:
      return false;
  }
}

Transfer Transfer::start(Request request, std::function<void(const Result&)> end,
                         std::function<void(std::int64_t)> progress) {
  auto& state = engineState<State>();
  Transfer transfer;
  // Ids begin at 1, so the 0 of a default `Transfer` matches no client.
  const Id id = transfer.id_ = ++state.last;
  // Parameters may hold what nobody else should read.
  Log::journal("request", request.method + " " + request.url.substr(0, request.url.find('?')));

  std::string folder, path;
  int fault = CURLE_OK;
  if (!request.folder.empty()) {
    folder = EngineUtil::writablePath(request.folder);
    if (!folder.ends_with('/')) folder += '/';
    path = EngineUtil::safePath(folder, request.name.empty() ? nameInAddress(request.url) : request.name);
    if (path.empty() || !EngineUtil::makeFolder(folder)) fault = CURLE_WRITE_ERROR;
  }
  if (!request.upload.empty()) {
    if (!EngineUtil::exists(request.upload)) fault = CURLE_READ_ERROR;
    request.body = EngineUtil::read(request.upload);
  }
  if (!Http::isAllowed(request.url)) fault = CURLE_UNSUPPORTED_PROTOCOL;

  // A transfer that has failed already must neither wait for a file nor block one.
  if (fault != CURLE_OK) path.clear();
  const bool waits = state.isBusy(path);
  Client& client = state.clients[id];
  client = {std::move(request), std::move(folder), std::move(path), std::move(end), std::move(progress)};
  if (fault != CURLE_OK)
    MainQueue::later([id, fault] { finish(id, {.dlstatus = fault}); });
  else if (!waits)
    state.launch(id, client);
  return transfer;
}

void Transfer::stop() {
  auto& state = engineState<State>();
  // Posted before `take` launches the next transfer into this file, which needs the file closed.
  // The client that `take` returns is dropped, and its callbacks with it.
  if (const auto found = state.clients.find(id_); found != state.clients.end()) state.abandon(found->second);
  state.take(id_);
}

}  // namespace pv
