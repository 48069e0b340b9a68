/*
 * Starts web requests, codes text for URLs, tests which URLs are allowed and keeps a list of local
 * servers that answer by URL prefix. `request` hands its work to Transfer; `serve` fills the list
 * that `served` searches.
 */
#include "engine/net/Http.h"

#include <curl/curl.h>

#include <cctype>
#include <charconv>
#include <memory>

#include "engine/core/Runtime.h"
#include "engine/net/Transfer.h"

namespace pv::Http {
namespace {

struct Server {
  std::string prefix;
  std::function<Answer(const Question&)> answer;
};

struct State {
  std::vector<Server> servers;
};

std::string part(CURLU* url, CURLUPart which) {
  char* text = nullptr;
  curl_url_get(url, which, &text, 0);
  // curl leaves the pointer null if the URL lacks this part. The text belongs to curl, hence the
  // copy before it is freed.
  std::string copy = text ? text : "";
  curl_free(text);
  return copy;
}

}  // namespace

void request(const std::string& method, const std::string& url, const std::string& body,
             std::function<void(const std::string&, const std::optional<std::string>&)> answer) {
  Transfer::start({.method = method, .url = url, .body = body},
                  [answer = std::move(answer)](const Transfer::Result& result) {
                    // A negative status means there was no HTTP answer; the callback then gets "0"
                    // and no body.
                    if (result.status < 0)
                      answer("0", std::nullopt);
                    else
                      answer(std::to_string(result.status), result.data);
                  });
}

std::string urlEncode(std::string_view text) {
  std::string out;
  for (const char c : text) {
    // isalnum is undefined for negative values, which a plain char can have. Each byte is coded by
    // itself, so `é` in UTF-8 becomes %C3%A9.
    const auto byte = static_cast<unsigned char>(c);
    if (std::isalnum(byte) || std::string_view("-._~").find(c) != std::string_view::npos)
      out += c;
    else
      out.append({'%', "0123456789ABCDEF"[byte >> 4], "0123456789ABCDEF"[byte & 15]});
  }
  return out;
}

std::string urlDecode(std::string_view text) {
  std::string out;
  while (!text.empty()) {
    unsigned char byte = 0;
    const char* const end = text.data() + std::min<std::size_t>(3, text.size());
    // Both digits must be hexadecimal, or the parse stops before `end` and the percent sign is
    // kept as it is: `%4` and `%zz` come out unchanged.
    if (text[0] == '%' && text.size() > 2 && std::from_chars(text.data() + 1, end, byte, 16).ptr == end) {
      out += static_cast<char>(byte);
      text.remove_prefix(3);
    } else {
      out += text[0] == '+' ? ' ' : text[0];
      text.remove_prefix(1);
    }
  }
  return out;
}

bool isAllowed(const std::string& url) {
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
  // Without flags curl guesses no scheme, so a URL that lacks one is refused.
  if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK) return false;
  const std::string scheme = part(parts.get(), CURLUPART_SCHEME), host = part(parts.get(), CURLUPART_HOST);
  return scheme == "https" ||
         (scheme == "http" && (host == "localhost" || host == "[::1]" || host == "127.0.0.1"));
}

void serve(std::string urlPrefix, std::function<Answer(const Question&)> answer) {
  engineState<State>().servers.push_back({std::move(urlPrefix), std::move(answer)});
}

std::optional<Answer> served(const Question& question) {
  // A copy, because an answer may call `serve`, and growing the list would invalidate the
  // iterators.
  const auto servers = engineState<State>().servers;
  // The latest match decides. If its function is empty, the search ends without an answer, which
  // hides earlier servers for that prefix.
  for (auto server = servers.rbegin(); server != servers.rend(); ++server)
    if (question.url.starts_with(server->prefix))
      return server->answer ? std::optional(server->answer(question)) : std::nullopt;
  return std::nullopt;
}

}  // namespace pv::Http
