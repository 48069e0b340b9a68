// Short requests to web servers.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pv::Http {

/// Exactly one answer comes, within 30 s: the status as text and what the server wrote, or "0" and nothing
/// without a whole answer.
void request(const std::string& method, const std::string& url, const std::string& body,
             std::function<void(const std::string& status, const std::optional<std::string>& text)> answer);

std::string urlEncode(std::string_view text);
/// As the value of a form: "+" is a space.
std::string urlDecode(std::string_view text);
/// Whether we talk to this address: https, or plain http on this machine.
bool isAllowed(const std::string& url);

// For tests: requests and transfers that are answered without a server.
struct Question {
  std::string method, url, body;
};
struct Answer {
  int status = 200;  // 0: no connection
  std::string body;
  std::vector<std::string> headers;  // "ETag: \"1\""
};
/// Answers all addresses that begin with `urlPrefix`; of several the newest that fits. An empty
/// function lets them out to a real server.
void serve(std::string urlPrefix, std::function<Answer(const Question&)> answer);
/// None when nobody serves this address.
std::optional<Answer> served(const Question& question);

}  // namespace pv::Http
