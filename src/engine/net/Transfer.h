// Texts and files, from web servers and to them.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace pv {

/// One exchange with a web server: https, or plain http on this machine. Its calls come on the main loop,
/// never inside `start`, and end with the game's run.
class Transfer {
 public:
  struct Request {
    std::string method = "GET";
    std::string url;
    std::string body;
    std::string upload;  // a file whose bytes are the body
    // Where the answer is kept, in the writable folder. Without a folder it comes as text, of 16 MiB at most;
    // without a name it takes the one in the address. The bytes arrive under "name.tmp" and are resumed there
    // after a break; the name itself never shows half a file.
    std::string folder;
    std::string name;
    bool isZip = false;         // unpacked into the folder, and removed
    std::string member = {};    // the only file to unpack; empty: all
    double timeout = 30;        // seconds for all of it
    std::int64_t maxSpeed = 0;  // bytes a second; 0: as fast as it goes
    std::int64_t maxSize = 0;   // bytes, of an archive also unpacked; more fails and is not kept. 0: any
  };
  struct Result {
    /// Of HTTP; -1 without a whole answer.
    int status = -1;
    /// 0 when all went well; else libcurl's code, such as 28 for the time limit and 22 for a refusal by the
    /// server.
    int dlstatus = 0;
    /// The answer. Of a kept file: its digest as the server states it, or the text when that is JSON, as
    /// servers send it in place of a file that they don't have.
    std::string data;
  };

  /// `end` is called exactly once, unless the transfer is stopped. `progress` gets the bytes that are there
  /// so far.
  static Transfer start(Request request, std::function<void(const Result&)> end,
                        std::function<void(std::int64_t dlnow)> progress = {});
  /// Nothing is called any more. What has arrived stays to be resumed.
  void stop();

 private:
  std::int64_t id_ = 0;
};

}  // namespace pv
