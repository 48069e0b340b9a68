// The voice service of the back end. It keeps the latest recordings until the back end ends.
#include <algorithm>
#include <deque>
#include <mutex>
#include <optional>

#include "BackEnd.h"
#include "engine/audio/Microphone.h"
#include "engine/files/Digest.h"
#include "engine/net/Http.h"

namespace {

constexpr std::size_t KEPT_RECORDINGS = 100;
enum Status { FORBIDDEN = 403, NOT_FOUND = 404, UNSUPPORTED_TYPE = 415 };

/// The latest ones, by their ids.
class Recordings {
 public:
  void add(const std::string& id, const std::string& bytes) {
    const std::lock_guard lock(mutex_);
    if (latest_.size() == KEPT_RECORDINGS) latest_.pop_front();
    latest_.emplace_back(id, bytes);
  }
  std::optional<std::string> find(const std::string& id) const {
    const std::lock_guard lock(mutex_);
    const auto found = std::ranges::find(latest_, id, &Recording::first);
    return found == latest_.end() ? std::nullopt : std::optional(found->second);
  }

 private:
  using Recording = std::pair<std::string, std::string>;

  mutable std::mutex mutex_;
  std::deque<Recording> latest_;
};

/// The field 99 is the digest of the others, in order, and the key.
bool isSigned(const BackEnd::Question& question, const std::vector<std::string>& fields,
              const std::string& key) {
  std::string query;
  for (const std::string& field : fields)
    query += (query.empty() ? "" : "&") + field + "=" + pv::Http::urlEncode(question.field(field));
  return !key.empty() && question.field("99") == pv::PVMD5(query + key);
}

BackEnd::File refuse(Status status, const char* reason) { return {"text/plain", reason, status}; }

}  // namespace

void addVoiceService(BackEnd& backEnd, const std::string& key) {
  const auto recordings = std::make_shared<Recordings>();

  backEnd.offer("up_voice.php", [=](const BackEnd::Question& question) -> BackEnd::File {
    if (!isSigned(question, {"28", "29", "30", "31"}, key)) return refuse(FORBIDDEN, "签名不对");
    if (pv::VoiceFile::seconds(question.body) == 0) return refuse(UNSUPPORTED_TYPE, "不是录音");
    // A digest, so that nobody can guess the id of a private message.
    const std::string id = pv::PVMD5(question.body + key);
    recordings->add(id, question.body);
    return {"text/plain", id};
  });

  backEnd.offer("down_voice.php", [=](const BackEnd::Question& question) -> BackEnd::File {
    if (!isSigned(question, {"28", "29", "30", "31", "96"}, key)) return refuse(FORBIDDEN, "签名不对");
    auto bytes = recordings->find(question.field("96"));
    return bytes ? BackEnd::File{"audio/wav", std::move(*bytes)} : refuse(NOT_FOUND, "语音已过期");
  });
}
