// Tables of `assets/`, read once into structs. An error tells file, row and field of a mistake.
//
// "tables/items.json" stands for that file and for every file in "tables/items/", so that each feature can
// keep its rows in a file of its own. An id or a key that stands twice is an error.
//
//   struct Item {
//     static constexpr const char* FILE = "tables/items.json";
//     int id = 0;
//     std::string name;
//   };
//
//   // in the .cpp, in the namespace of the struct:
//   void readFields(config::Fields& field, Item& row) {
//     field("id", row.id);
//     field("name", row.name);
//   }
//
//   config::table<Item>().find(21001);
#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Base.h"
#include "engine/core/Limits.h"
#include "engine/core/Runtime.h"

namespace pv {
class Json;
}

namespace config {

class Fields;

/// A value of the file. It goes into a number, a text, a list, a map, or a struct that has a `readFields`.
class Value {
 public:
  /// The file that has set each key of a table so far.
  using Origins = std::map<std::string, std::string>;

  Value(const pv::Json& json, std::string_view name, const Value* parent, Origins* origins = nullptr)
      : json_(json), name_(name), parent_(parent), origins_(origins) {}

  void to(int& number) const;
  void to(std::int64_t& number) const;
  void to(double& number) const;
  void to(bool& flag) const;
  void to(std::string& text) const;
  template <class T>
  void to(std::vector<T>& list) const {
    eachElement([&](const Value& value) { value.to(list.emplace_back()); });
  }
  template <class T>
  void to(std::optional<T>& value) const {
    to(value.emplace());
  }
  template <class Key, class T>
  void to(std::map<Key, T>& map) const {
    eachField([&](const std::string& key, const Value& value) { value.toField(map[keyOf(key, Key())]); });
  }
  template <class Record>
  requires std::is_class_v<Record>
  void to(Record& record) const;

  bool isList() const;

  template <class Call>
  void eachElement(const Call& call) const {
    const std::size_t count = size();
    for (std::size_t i = 0; i < count; ++i) {
      const std::string name = elementName(i);
      call(Value(element(i), name, this));
    }
  }
  template <class Call>
  void eachField(const Call& call) const {
    for (const std::string& key : keys()) call(key, Value(*field(key), key, this, origins_));
  }

  /// Throws `Error` with "tables/items.json, 21001, gifts 2, amount: " and what is wrong.
  [[noreturn]] void fail(const std::string& what) const;
  /// Returns what `read()` returns, and adds this place to the `Error` that it throws.
  template <class Read>
  auto at(const Read& read) const {
    try {
      return read();
    } catch (const pv::Error& wrong) {
      fail(wrong.what());
    }
  }

 private:
  friend class Fields;

  /// Several files may add to a map. Any other field belongs to one file.
  template <class Key, class T>
  void toField(std::map<Key, T>& map) const {
    to(map);
  }
  template <class T>
  void toField(T& value) const {
    claim();
    Value(json_, name_, parent_).to(value);
  }
  void claim() const;

  std::size_t size() const;  // of a list
  const pv::Json& element(std::size_t index) const;
  std::string elementName(std::size_t index) const;
  std::vector<std::string> keys() const;  // of a record
  const pv::Json* field(std::string_view key) const;
  static const std::string& keyOf(const std::string& key, const std::string&) { return key; }
  int keyOf(const std::string& key, int) const;

  const pv::Json& json_;
  std::string_view name_;
  const Value* parent_;
  Origins* origins_;  // null within a row or a field that is claimed
};

/// The fields of a record. What is absent keeps its default; a field that the reader does not know is an
/// error.
class Fields {
 public:
  explicit Fields(const Value& record) : record_(record), unread_(record.keys()) {}

  template <class T>
  void operator()(std::string_view name, T& value) {
    if (const pv::Json* json = record_.field(name)) {
      std::erase(unread_, name);
      Value(*json, name, &record_, record_.origins_).toField(value);
    }
  }
  /// Reads a number with a range, for one that is a size, a count, a divisor or a loop bound.
  template <class Number>
  void operator()(std::string_view name, Number& value, pv::Range range) {
    (*this)(name, value);
    record_.at([&] { range.check(value, name); });
  }
  void finish() const {
    if (!unread_.empty()) record_.fail("nobody knows \"" + unread_.front() + "\"");
  }

 private:
  const Value& record_;
  std::vector<std::string> unread_;
};

template <class Record>
requires std::is_class_v<Record>
void Value::to(Record& record) const {
  if constexpr (requires { readValue(*this, record); }) {
    readValue(*this, record);  // a custom format
  } else {
    Fields fields(*this);
    readFields(fields, record);
    fields.finish();
  }
}

/// Calls `read` with each file of the table; throws `Error` when it has none.
void readFile(const char* file, void (*read)(const Value& file, void* target), void* target);

template <class T>
void readFile(const char* file, T& target) {
  readFile(
      file, [](const Value& value, void* into) { value.to(*static_cast<T*>(into)); }, &target);
}

/// The rows of a table, by ascending id.
template <class Row>
class Table {
 public:
  Table() {
    readFile(Row::FILE, rows_);
    std::sort(rows_.begin(), rows_.end(), [](const Row& a, const Row& b) { return a.id < b.id; });
    const auto twice = std::adjacent_find(rows_.begin(), rows_.end(),
                                          [](const Row& a, const Row& b) { return a.id == b.id; });
    if (twice != rows_.end())
      throw pv::Error(std::string(Row::FILE) + " has " + std::to_string(twice->id) + " twice");
  }
  /// Null for ids without a row.
  const Row* find(std::int64_t id) const {
    const auto row = std::lower_bound(rows_.begin(), rows_.end(), id,
                                      [](const Row& a, std::int64_t b) { return a.id < b; });
    return row != rows_.end() && row->id == id ? &*row : nullptr;
  }
  auto begin() const { return rows_.begin(); }
  auto end() const { return rows_.end(); }
  std::size_t size() const { return rows_.size(); }

 private:
  std::vector<Row> rows_;
};

/// While one exists, all readers answer from the stand-in server's copy of the tables. That copy is read from
/// the assets alone and lasts as long as the process: no update, package or restart of the client touches it.
class ShippedTables {
 public:
  ShippedTables();
  ~ShippedTables();
  ShippedTables(const ShippedTables&) = delete;
  ShippedTables& operator=(const ShippedTables&) = delete;
};

/// Where the tables in use are kept: the client's, or the shipped ones.
pv::Runtime& cache();

/// Reads all tables that the program uses, so that a damaged one is found now and not by the screen that
/// needs it. Throws `Error`.
void readAll();

namespace detail {
/// Adds to what `readAll` reads.
bool listReader(void (*read)());

template <class T>
inline const bool isListed = listReader([] { cache().get<T>(); });
}  // namespace detail

/// For what a reader derives from its table, such as an index. It lives as long as the table.
template <class T>
T& cached() {
  static_cast<void>(detail::isListed<T>);
  return cache().get<T>();
}

template <class Row>
const Table<Row>& table() {
  return cached<Table<Row>>();
}

/// A table that holds one record.
template <class T>
const T& record() {
  struct Kept {
    Kept() { readFile(T::FILE, value); }
    T value;
  };
  return cached<Kept>().value;
}

}  // namespace config
