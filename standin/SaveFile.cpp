/*
 * Reads one JSON file for a `restore` callback and writes it back when its text changes. Missing
 * and damaged files both make `load` return false, the latter after a copy is put aside, while an
 * unreadable one throws. `store` checks the limits of reading before it replaces anything.
 */
#include "SaveFile.h"

#include "engine/core/Base.h"
#include "engine/core/Log.h"
#include "engine/files/EngineUtil.h"

namespace standin {

bool SaveFile::load(const std::function<void(const pv::Json&)>& restore) {
  const std::string path = EngineUtil::writablePath(name_);
  if (!EngineUtil::exists(path)) return false;
  const std::string text = EngineUtil::read(path);
  // Thrown outside the `try`, so it reaches the caller instead of counting as damage.
  if (text.empty() && EngineUtil::size(path) > 0)
    throw pv::Error(path + " can't be read; it may be too large");
  try {
    const auto content = pv::jsonDecode(text);
    if (!content) throw pv::Error("it is damaged");
    restore(*content);
    return true;
  } catch (const pv::Error& error) {
    keepCopy();
    pv::Log::line("Starting over without " + path + ": " + error.what() + ".");
    return false;
  }
}

void SaveFile::keepCopy() const { EngineUtil::copy(EngineUtil::writablePath(name_), name_ + ".old"); }

void SaveFile::store(const pv::Json& content) {
  std::string text = content.print();
  if (text == stored_) return;
  const bool isReadable = text.size() <= EngineUtil::LARGEST_READ && content.count() <= pv::MOST_JSON_VALUES;
  const bool isWritten = isReadable && EngineUtil::write(name_, text);
  // After a failed write `stored_` keeps its old text, so the next call tries again.
  if (isWritten) stored_ = std::move(text);
  if (!isWritten && !failing_)
    pv::Log::line(
        EngineUtil::writablePath(name_) +
        (isReadable ? " can't be written." : " stays as it is: what it would hold now is too large."));
  // Of several failures in a row only the first is logged.
  failing_ = !isWritten;
}

}  // namespace standin
