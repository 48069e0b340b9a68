// HTTP downloads and uploads.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace pv {

/// One HTTP transfer: https, or plain http to this machine. Its callbacks run on the main loop, never inside
/// `start`. A restart of the game cancels them.
class Transfer {
 public:
  struct Request {
    std::string method = "GET";
    std::string url;
    std::string body;
    std::string upload;  // a file whose bytes are the body
    // Where to save the response, in the writable folder. Without a folder it is returned as text, up to 16
    // MiB. The default name is the one in the URL. The download goes to "name.tmp", resumes there after an
    // interruption, and is renamed when complete.
    std::string folder;
    std::string name;
    bool isZip = false;         // unpacked into the folder, and removed
    std::string member = {};    // the only file to unpack; empty: all
    double timeout = 30;        // seconds for the whole transfer
    std::int64_t maxSpeed = 0;  // bytes a second; 0: no limit
    std::int64_t maxSize = 0;   // bytes, also unpacked; a larger file fails and is deleted. 0: no limit
  };
  struct Result {
    /// The HTTP status; -1 without a complete response.
    int status = -1;
    /// 0 on success, else libcurl's code, such as 28 for a timeout and 22 for an HTTP error.
    int dlstatus = 0;
    /// Whether there was no line, or it was lost or too slow: a later try may succeed.
    bool isLineLost() const;
    /// The response body. For a saved file: the digest that the server states, or the body if it is JSON,
    /// which servers send in place of a missing file.
    std::string data;
  };

  /// `end` is called exactly once, unless the transfer is stopped. `progress` gets the bytes received so far.
  static Transfer start(Request request, std::function<void(const Result&)> end,
                        std::function<void(std::int64_t dlnow)> progress = {});
  /// Cancels the transfer and its callbacks. The partial file is kept for resuming.
  void stop();

 private:
  std::int64_t id_ = 0;
};

}  // namespace pv
