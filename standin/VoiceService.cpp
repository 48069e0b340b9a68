// The voice service of the back end. It keeps the latest recordings until the back end ends.
#include <algorithm>
#include <deque>

#include "BackEnd.h"
#include "engine/audio/Microphone.h"
#include "engine/files/Digest.h"
#include "engine/net/Http.h"

namespace {

constexpr std::size_t KEPT_RECORDINGS = 100;
enum Status { FORBIDDEN = 403, NOT_FOUND = 404, UNSUPPORTED_TYPE = 415 };

struct Recording {
  std::string id, bytes;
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
  const auto recordings = std::make_shared<std::deque<Recording>>();

  backEnd.offer("up_voice.php", [=](const BackEnd::Question& question) -> BackEnd::File {
    if (!isSigned(question, {"28", "29", "30", "31"}, key)) return refuse(FORBIDDEN, "签名不对");
    if (pv::VoiceFile::seconds(question.body) == 0) return refuse(UNSUPPORTED_TYPE, "不是录音");
    // A digest, so that nobody can guess the id of a private message.
    const std::string id = pv::PVMD5(question.body + key);
    if (recordings->size() == KEPT_RECORDINGS) recordings->pop_front();
    recordings->push_back({id, question.body});
    return {"text/plain", id};
  });

  backEnd.offer("down_voice.php", [=](const BackEnd::Question& question) -> BackEnd::File {
    if (!isSigned(question, {"28", "29", "30", "31", "96"}, key)) return refuse(FORBIDDEN, "签名不对");
    const auto found = std::ranges::find(*recordings, question.field("96"), &Recording::id);
    if (found == recordings->end()) return refuse(NOT_FOUND, "语音已过期");
    return {"audio/wav", found->bytes};
  });
}
