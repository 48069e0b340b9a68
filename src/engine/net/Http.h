// Short HTTP requests.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pv::Http {

/// Calls `answer` exactly once, with the status as text and the response body. On failure or after the 30 s
/// timeout it gets "0" and no body.
void request(const std::string& method, const std::string& url, const std::string& body,
             std::function<void(const std::string& status, const std::optional<std::string>& text)> answer);

std::string urlEncode(std::string_view text);
/// Decodes a form value: "+" is a space.
std::string urlDecode(std::string_view text);
/// Whether requests to this URL are allowed: https, or plain http to this machine.
bool isAllowed(const std::string& url);

// For tests: answers requests and transfers without a server.
struct Question {
  std::string method, url, body;
};
struct Answer {
  int status = 200;  // 0: no connection
  std::string body;
  std::vector<std::string> headers;  // "ETag: \"1\""
};
/// Handles all URLs that begin with `urlPrefix`; the newest matching handler wins. An empty function passes
/// them to the real server.
void serve(std::string urlPrefix, std::function<Answer(const Question&)> answer);
/// The handler's answer; `nullopt` if no handler matches.
std::optional<Answer> served(const Question& question);

}  // namespace pv::Http
