#include "app/managers/update/UpdateInfo.h"

#include <fstream>
#include <utility>

#include "engine/core/MainQueue.h"
#include "engine/core/Runtime.h"
#include "engine/files/EngineUtil.h"

namespace {

constexpr const char* logText = "resLog.txt";
constexpr std::uint64_t logLimit = 1u << 30;

/// The path of the stored state. It lies beside the update folder, from which all that the list doesn't name
/// is removed.
std::string file() { return EngineUtil::writableFolder() + "updateInfo.json"; }

/// Lines are written aside, one lot after the other: a busy disk would hold up the frame.
struct Log {
  std::string waiting;
  bool writing = false;

  ~Log() {
    if (!waiting.empty()) EngineUtil::append(logText, waiting);
  }
  void write() {
    if (writing || waiting.empty()) return;
    writing = true;
    pv::MainQueue::work([this, path = EngineUtil::writableFolder() + logText,
                         text = std::exchange(waiting, {})]() -> pv::MainQueue::Call {
      std::ofstream(path, std::ios::app) << text;
      return [this] {
        writing = false;
        write();
      };
    });
  }
};

pv::Json readAll() { return jsonDecode(EngineUtil::read(file())).value_or(pv::Json()); }

}  // namespace

namespace UpdateInfo {

pv::Json get(std::string_view name, pv::Json byDefault) {
  const pv::Json all = readAll();
  const pv::Json& value = all[name];
  return value.isNull() || value == pv::Json(false) ? byDefault : value;
}

void set(const pv::Json::Record& values) {
  pv::Json all = readAll();
  for (const auto& [name, value] : values) all.set(name, value);
  EngineUtil::write(file(), all.print());
}

void saveLog(const std::string& text) {
  auto& log = pv::moduleState<Log>();
  log.waiting += text;
  log.write();
}

void removeLogFile() {
  const std::string path = EngineUtil::writableFolder() + logText;
  if (EngineUtil::size(path) >= logLimit) EngineUtil::remove(path);
}

}  // namespace UpdateInfo
