#include "BackEnd.h"

#include <algorithm>
#include <chrono>
#include <mutex>
#include <thread>

#include "WebServer.h"
#include "engine/files/Digest.h"

namespace {

constexpr std::size_t blockSize = 16384;
constexpr std::size_t KEPT_BYTES = 1 << 18;  // of a request; a hundred photos would fill the memory
constexpr std::ptrdiff_t MOST_FIELDS = 100;  // of a body; photos and recordings have none

void wait(double seconds) { std::this_thread::sleep_for(std::chrono::duration<double>(seconds)); }

/// Whether the request comes from a web page in the player's browser, which has no business here. Browsers
/// say where a request comes from, and also whether the player has typed the address himself. But a page can
/// make that up, by naming addresses to be fetched in advance. The host gives away a page whose own name
/// leads to this machine.
bool isFromWebPage(const httplib::Request& request) {
  const std::string host = request.get_header_value("Host");
  const std::string name = host.substr(0, host.rfind(':'));
  return request.has_header("Origin") || (name != "127.0.0.1" && name != "localhost") ||
         request.has_header("Sec-Fetch-Site");
}

}  // namespace

struct BackEnd::Server {
  struct Habit {
    std::string part;
    Fault fault;
  };

  std::mutex mutex;
  std::map<std::string, Answer> answers;
  std::map<std::string, std::function<File(const Question&)>> offers;
  std::deque<Question> questions;
  std::map<std::string, std::shared_ptr<const std::string>> files;
  std::vector<Habit> habits;
  int port = 0;
  WebServer http;
  std::thread thread;

  Fault faultOf(const httplib::Request& request) {
    const std::string host = request.get_header_value("Host");
    const std::string place = host.substr(0, host.rfind(':')) + request.path;
    const std::lock_guard lock(mutex);
    const auto found = std::find_if(habits.rbegin(), habits.rend(), [&](const Habit& habit) {
      return habit.fault.times > 0 && place.find(habit.part) != place.npos;
    });
    if (found == habits.rend()) return {};
    --found->fault.times;
    return found->fault;
  }

  void handle(const httplib::Request& request, httplib::Response& response) {
    if (isFromWebPage(request)) {
      response.status = 403;
      return;
    }
    const Fault fault = faultOf(request);
    wait(fault.delay);
    if (fault.status != 0)
      response.status = fault.status;
    else if (request.path.starts_with("/public/"))
      giveFile(request, response, fault);
    else
      giveAnswer(request, response, fault);
  }

  void giveAnswer(const httplib::Request& request, httplib::Response& response, const Fault& fault) {
    Question question{.name = request.get_param_value("action"), .fields = {}, .body = request.body};
    if (question.name.empty()) question.name = request.path.substr(request.path.rfind('/') + 1);
    question.fields.insert(request.params.begin(), request.params.end());
    // The client states no form for its body; it is that of an address.
    httplib::Params body;
    const bool isSmall = request.body.size() <= KEPT_BYTES;
    if (isSmall && std::ranges::count(request.body, '&') < MOST_FIELDS)
      httplib::detail::parse_query_text(request.body, body);
    question.fields.insert(body.begin(), body.end());

    Answer answer;
    std::function<File(const Question&)> offer;
    {
      const std::lock_guard lock(mutex);
      if (isSmall) questions.push_back(question);
      if (questions.size() > 100) questions.pop_front();
      if (const auto found = answers.find(question.name); found != answers.end()) answer = found->second;
      if (const auto found = offers.find(question.name); found != offers.end()) offer = found->second;
    }
    if (offer) {
      auto [type, bytes, status] = offer(question);
      if (status != 0) {
        response.status = status;
        return response.set_content(bytes, type.c_str());
      }
      return send(request, response, fault, std::make_shared<const std::string>(std::move(bytes)), type);
    }
    if (answer)
      response.set_content(fault.spoilt ? "?" : answer(question), "text/plain; charset=utf-8");
    else
      response.status = 404;
  }

  void giveFile(const httplib::Request& request, httplib::Response& response, const Fault& fault) {
    std::shared_ptr<const std::string> file;
    {
      const std::lock_guard lock(mutex);
      const auto found = files.find(request.path.substr(8));
      if (found != files.end()) file = found->second;
    }
    if (file)
      send(request, response, fault, file, "application/octet-stream");
    else
      response.status = 404;
  }

  static void send(const httplib::Request& request, httplib::Response& response, const Fault& fault,
                   std::shared_ptr<const std::string> file, const std::string& type) {
    if (fault.spoilt) file = std::make_shared<const std::string>(file->size(), '?');
    const std::string tag = '"' + pv::PVMD5(*file) + '"';
    response.set_header("ETag", tag);
    // The library knows no If-Range: what has changed since is sent from its start. So is a file that is
    // shorter than the range, since the library would send what lies behind it in memory.
    const auto size = static_cast<ssize_t>(file->size());
    const auto exceeds = [=](const httplib::Range& range) {
      return range.first > size || range.second >= size;
    };
    if ((request.has_header("If-Range") && request.get_header_value("If-Range") != tag) ||
        std::ranges::any_of(request.ranges, exceeds))
      const_cast<httplib::Request&>(request).ranges.clear();
    if (file->empty()) return response.set_content("", type);
    const auto sent = std::make_shared<std::size_t>(0);
    response.set_content_provider(
        file->size(), type.c_str(),
        [file, fault, sent](std::size_t offset, std::size_t length, httplib::DataSink& sink) {
          std::size_t size = std::min(length, blockSize);
          if (fault.cutAfter >= 0) {
            size = std::min(size, static_cast<std::size_t>(fault.cutAfter) - *sent);
            if (size == 0) return false;
          }
          *sent += size;
          if (fault.speed > 0) wait(static_cast<double>(size) / static_cast<double>(fault.speed));
          return sink.write(file->data() + offset, size);
        });
  }
};

std::string BackEnd::Question::field(const std::string& key) const {
  const auto found = fields.find(key);
  return found == fields.end() ? "" : found->second;
}

BackEnd::BackEnd(int port) : server_(std::make_unique<Server>()) {
  addRequests(*this);
  auto& http = server_->http;
  const auto handle = [this](const auto& request, auto& response) { server_->handle(request, response); };
  http.Get(".*", handle).Post(".*", handle);
  http.set_pre_routing_handler([](const auto& request, auto& response) {
    // The game packs nothing, and a megabyte can be unpacked to gigabytes.
    const bool isPacked = request.has_header("Content-Encoding");
    if (isPacked) response.status = 415;
    return isPacked ? httplib::Server::HandlerResponse::Handled : httplib::Server::HandlerResponse::Unhandled;
  });
  http.set_tcp_nodelay(true);
  http.set_payload_max_length(WebServer::MOST_BYTES);
  // The library's default would share a port with a back end that already runs.
  http.set_socket_options([](socket_t socket) {
    const int on = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  });
  http.set_keep_alive_max_count(1);  // open lines would keep it from ending for seconds
  server_->port = http.bind(port);
  server_->thread = std::thread([&http] { http.listen_after_bind(); });
  while (!http.is_running()) std::this_thread::yield();
}

BackEnd::~BackEnd() {
  server_->http.stop();
  server_->thread.join();
}

int BackEnd::port() const { return server_->port; }
std::string BackEnd::address() const { return "http://127.0.0.1:" + std::to_string(port()) + "/"; }

void BackEnd::answer(const std::string& name, Answer answer) {
  const std::lock_guard lock(server_->mutex);
  server_->offers.erase(name);
  server_->answers[name] = std::move(answer);
}

void BackEnd::offer(const std::string& name, std::function<File(const Question&)> file) {
  const std::lock_guard lock(server_->mutex);
  server_->offers[name] = std::move(file);
}

std::deque<BackEnd::Question> BackEnd::questions() const {
  const std::lock_guard lock(server_->mutex);
  return server_->questions;
}

void BackEnd::setFiles(std::map<std::string, std::string> files) {
  const std::lock_guard lock(server_->mutex);
  server_->files.clear();
  for (auto& [name, content] : files)
    server_->files[name] = std::make_shared<const std::string>(std::move(content));
}

void BackEnd::misbehave(const std::string& part, Fault fault) {
  const std::lock_guard lock(server_->mutex);
  server_->habits.push_back({part, fault});
}
