// The game's back end, played on this machine for the game, its developers and the tests.
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/files/Json.h"

namespace standin {
class Accounts;
}

/// A web server on loopback, in threads of its own. It answers requests by their name and hands out files.
/// To add a request, write its answer into Requests.cpp; a test replaces one with `answer()`.
class BackEnd {
 public:
  struct Question {
    std::string name;                           // its "action", else the end of its path: "entrance_list"
    std::map<std::string, std::string> fields;  // of its address and its body
    std::string body = {};

    std::string field(const std::string& key) const;
  };
  /// Gives the text of the answer. Called from any thread, and from several at once.
  using Answer = std::function<std::string(const Question& question)>;

  /// Port 0 takes any free one.
  explicit BackEnd(int port = 0);
  ~BackEnd();

  int port() const;
  /// "http://127.0.0.1:58010/"; it hears the name "localhost" as well, which serves as a second host.
  std::string address() const;

  /// Sets the answer to requests of this name, in place of any earlier one.
  void answer(const std::string& name, Answer answer);
  /// The same for an answer that is handed out as files are, with its digest.
  struct File {
    std::string type, bytes;
    int status = 0;  // refuses with this one, and `bytes` as the reason
  };
  void offer(const std::string& name, std::function<File(const Question& question)> file);
  /// The last hundred requests.
  std::deque<Question> questions() const;

  /// Sets the files below "public/", in place of all that were there before.
  void setFiles(std::map<std::string, std::string> files);

  /// How an exchange goes wrong.
  struct Fault {
    int times = 1'000'000;       // then all is well again
    int status = 0;              // refuses with this one
    std::int64_t cutAfter = -1;  // breaks the line after so many bytes
    std::int64_t speed = 0;      // bytes a second
    double delay = 0;            // seconds before the answer
    bool spoilt = false;         // other bytes than the right ones
  };
  /// Spoils all exchanges whose host and path, such as "localhost/public/a.png", contain `part`. The newest
  /// fault that fits counts.
  void misbehave(const std::string& part, Fault fault);

 private:
  struct Server;
  std::unique_ptr<Server> server_;
};

/// Requests.cpp
void addRequests(BackEnd& backEnd);
/// AccountRequests.cpp. The accounts must outlive the back end.
void addAccountRequests(BackEnd& backEnd, standin::Accounts& accounts);
/// PhotoService.cpp. Uploads are kept in the folder; without one they are forgotten when the back end ends.
/// `isWorn` tells whether a role wears the portrait of that number, which then outlasts newer ones. It is
/// called from any thread.
void addPhotoService(BackEnd& backEnd, const std::string& folder,
                     std::function<bool(std::int64_t number)> isWorn = {});
/// VoiceService.cpp. It takes only requests that are signed with `key`.
void addVoiceService(BackEnd& backEnd, const std::string& key);
