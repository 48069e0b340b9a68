/*
 * Keeps all values in a map in memory and mirrors them to an SQLite file. Once loaded, getters and
 * setters touch only the map and the set of changed keys; a flush or the destructor writes those
 * keys in one transaction. Loading sets an unusable file aside and starts a new one, or, if the
 * file can't be written for another reason, reads what it can and leaves the connection closed. A
 * later save then opens the file again and merges its content with the changes made meanwhile.
 */
#include "engine/files/KeyValueStore.h"

#include <sqlite3.h>

#include <filesystem>
#include <map>
#include <set>
#include <utility>
#include <variant>

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/files/EngineUtil.h"

namespace pv::KeyValueStore {
namespace {

using Value = std::variant<bool, std::int64_t, double, std::string>;  // the index is the kind on disk

// A failed preparation leaves the handle null, which `sqlite3_step` answers with an error code.
// Statements must be gone before the connection closes, as `sqlite3_close` refuses while one is
// left.
struct Statement {
  sqlite3_stmt* handle = nullptr;
  Statement(sqlite3* db, const char* text) { sqlite3_prepare_v2(db, text, -1, &handle, nullptr); }
  ~Statement() { sqlite3_finalize(handle); }
};

// All values are kept in memory, so that a disk that takes no more breaks nothing.
struct State {
  const std::string path = EngineUtil::writableFolder() + "store.db";
  sqlite3* db = nullptr;  // null while the file can't be opened for writing
  std::map<std::string, Value, std::less<>> values;
  // Keys still to be written. One that is missing from `values` was removed, and its row is to be
  // deleted.
  std::set<std::string, std::less<>> changed;

  State() {
    const int result = open();
    if (result == SQLITE_OK) return;
    // SQLITE_ERROR: another program's database, or a later version's.
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR) {
      std::error_code ignored;
      std::filesystem::rename(path, path + ".broken", ignored);
      // The side files belong to the database just moved away and must not be found beside the new
      // one.
      std::filesystem::remove(path + "-wal", ignored);
      std::filesystem::remove(path + "-shm", ignored);
      // Marking them also protects them: `open` reads the new, empty table, and `read` drops every
      // value that isn't marked.
      for (const auto& [key, value] : values) changed.insert(key);  // what could still be read
      open();
    } else {
      // A full disk, say. An exclusive reader needs no room; the next save opens the file again.
      if (sqlite3_open(path.c_str(), &db) == SQLITE_OK && run("PRAGMA locking_mode = EXCLUSIVE") == SQLITE_OK)
        read();
      // A null `db` is what makes `save` open the file anew.
      close();
    }
  }
  ~State() {
    save();
    close();
  }

  int run(const char* text) { return sqlite3_exec(db, text, nullptr, nullptr, nullptr); }

  /// Opens the file for writing and reads it.
  int open() {
    int result = sqlite3_open(path.c_str(), &db);
    if (result == SQLITE_OK) {
      // Waits up to a second for another connection's lock before giving up.
      sqlite3_busy_timeout(db, 1000);
      result = run(
          "PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;"
          "CREATE TABLE IF NOT EXISTS entries (name TEXT PRIMARY KEY, kind INTEGER, value) WITHOUT ROWID");
    }
    if (result == SQLITE_OK) result = read();
    if (result == SQLITE_OK) return result;
    // The message belongs to the connection, so it is fetched before closing.
    Log::line("The stored values can't be opened: " + std::string(sqlite3_errmsg(db)));
    close();
    return result;
  }
  // Clearing the pointer makes a second call harmless, since closing null does nothing.
  void close() { sqlite3_close(std::exchange(db, nullptr)); }

  /// Reads all values but those that were changed since.
  int read() {
    // Filled apart, so that `values` stays usable if reading stops halfway.
    std::map<std::string, Value, std::less<>> stored;
    const Statement rows(db, "SELECT name, kind, value FROM entries");
    // Takes the length from SQLite, so zero bytes inside a text survive. An empty one comes as a
    // null pointer.
    const auto text = [&](int column) {
      const auto* start = static_cast<const char*>(sqlite3_column_blob(rows.handle, column));
      return std::string(start ? start : "",
                         static_cast<std::size_t>(sqlite3_column_bytes(rows.handle, column)));
    };
    int step;
    while ((step = sqlite3_step(rows.handle)) == SQLITE_ROW) {
      Value& value = stored[text(0)];
      // The numbers are the positions in `Value`, as `write` stores them. Reordering its types
      // would misread existing files.
      switch (sqlite3_column_int(rows.handle, 1)) {
        case 0:
          value = sqlite3_column_int(rows.handle, 2) != 0;
          break;
        case 1:
          value = std::int64_t{sqlite3_column_int64(rows.handle, 2)};
          break;
        case 2:
          value = sqlite3_column_double(rows.handle, 2);
          break;
        default:
          value = text(2);
      }
    }
    if (step != SQLITE_DONE) {
      // Saves the rows read so far; a key already in memory keeps its value there.
      values.merge(stored);
      return step;
    }
    // Memory wins for changed keys. If the file has a=1 and b=2, while a was set to 5 and b
    // removed, the result is a=5 alone.
    for (const std::string& key : changed) {
      stored.erase(key);
      if (auto own = values.extract(key)) stored.insert(std::move(own));
    }
    values = std::move(stored);
    return SQLITE_OK;
  }

  bool write(const std::string& key) {
    const auto bindText = [](const Statement& to, int place, const std::string& text) {
      // SQLITE_STATIC means that SQLite doesn't copy the text. It must stay unchanged until the
      // step is done, which holds because it lies in `changed` or `values`.
      sqlite3_bind_text(to.handle, place, text.data(), static_cast<int>(text.size()), SQLITE_STATIC);
    };
    const auto found = values.find(key);
    if (found == values.end()) {
      const Statement statement(db, "DELETE FROM entries WHERE name = ?");
      bindText(statement, 1, key);
      return sqlite3_step(statement.handle) == SQLITE_DONE;
    }
    const Value& value = found->second;
    const Statement statement(db, "REPLACE INTO entries VALUES (?, ?, ?)");
    bindText(statement, 1, key);
    sqlite3_bind_int(statement.handle, 2, static_cast<int>(value.index()));
    if (const auto* flag = std::get_if<bool>(&value)) sqlite3_bind_int(statement.handle, 3, *flag);
    if (const auto* whole = std::get_if<std::int64_t>(&value))
      sqlite3_bind_int64(statement.handle, 3, *whole);
    if (const auto* number = std::get_if<double>(&value)) sqlite3_bind_double(statement.handle, 3, *number);
    if (const auto* text = std::get_if<std::string>(&value)) bindText(statement, 3, *text);
    return sqlite3_step(statement.handle) == SQLITE_DONE;
  }

  bool save() {
    if (changed.empty()) return true;
    // Opening also reads the file, so rows that couldn't be loaded earlier join `values` here.
    if (!db && open() != SQLITE_OK) return false;
    // Takes the write lock at once, so a busy file shows here and not midway.
    bool good = run("BEGIN IMMEDIATE") == SQLITE_OK;
    for (auto key = changed.begin(); good && key != changed.end(); ++key) good = write(*key);
    if (good && run("COMMIT") == SQLITE_OK) {
      // Only after the commit; until then a failure leaves every key marked for the next try.
      changed.clear();
      return true;
    }
    // Logged before the rollback, which would replace the message. The rollback ends the
    // transaction, so that the next save can begin one.
    Log::line("Values can't be stored: " + std::string(sqlite3_errmsg(db)));
    run("ROLLBACK");
    return false;
  }

  template <class T>
  T get(std::string_view key, T byDefault) const {
    const auto found = values.find(key);
    // No conversion takes place: an integer asked for as a double gives the default.
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : byDefault;
  }
  void set(std::string_view key, Value value) {
    // Passes a copy, as `value` is still needed for the comparison and the assignment below.
    const auto [place, added] = values.try_emplace(std::string(key), value);
    // An equal value isn't marked and costs no write. The type counts too: true and 1 differ.
    if (!added && place->second == value) return;
    place->second = std::move(value);
    changed.emplace(key);
  }
};

State& state() { return engineState<State>(); }

}  // namespace

bool getBool(std::string_view key, bool byDefault) { return state().get(key, byDefault); }
std::int64_t getInteger(std::string_view key, std::int64_t byDefault) { return state().get(key, byDefault); }
double getDouble(std::string_view key, double byDefault) { return state().get(key, byDefault); }
std::string getText(std::string_view key, std::string_view byDefault) {
  return state().get(key, std::string(byDefault));
}

void setBool(std::string_view key, bool value) { state().set(key, value); }
void setInteger(std::string_view key, std::int64_t value) { state().set(key, value); }
void setDouble(std::string_view key, double value) { state().set(key, value); }
void setText(std::string_view key, std::string_view value) { state().set(key, std::string(value)); }
void remove(std::string_view key) {
  const auto found = state().values.find(key);
  if (found == state().values.end()) return;
  state().values.erase(found);
  // Absent from `values` but marked as changed is the sign for `write` to delete the row.
  state().changed.emplace(key);
}
bool flush() { return state().save(); }

}  // namespace pv::KeyValueStore
