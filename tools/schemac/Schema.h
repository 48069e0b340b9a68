// The schema as schemac knows it, from its text to the C++ that comes out.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace schemac {

struct File;
struct Definition;

/// A fault in the text: where it stands, and one plain sentence.
struct Fault {
  int line;
  std::string text;
};

/// A type as its user names it.
struct TypeUse {
  std::string name;
  int lists = 0;  // how many brackets stand around it
  int line = 0;
  const Definition* definition = nullptr;  // null for a base kind
};

struct Field {
  std::string name;
  int line = 0;
  TypeUse type;
  std::string start;  // empty: the start value of its type
  bool unsent = false, secret = false;
};

struct Member {
  std::string name;
  int line = 0;
  std::int64_t value = 0;
};

struct Operation {
  std::string name;
  int line = 0;
  std::int64_t number = 0;
  bool repeatable = false;
  std::vector<Field> arguments, results;
};

struct Definition {
  enum Kind { Enum, Record, Message, Sequence, Dictionary, Interface };

  Kind kind;
  std::string name;
  std::string scope;  // of a binary message its system, else the namespace
  int line;
  const File* file;
  std::int64_t number = -1;     // of a message
  bool repeatable = false;      // of a message
  std::vector<Member> members;  // of an enum
  std::vector<Field> fields;    // of a sequence its element, of a dictionary key and value
  std::vector<Operation> operations;
};

struct File {
  std::string path;  // "binary/bag.schema"
  bool remote = false;
  std::vector<Member> uses;  // other files
  std::vector<Member> systems;
  std::vector<std::unique_ptr<Definition>> definitions;
  std::map<int, std::string> remarks, headings;  // by line: behind something, or alone
};

using Files = std::map<std::string, File>;

/// Reads one file; throws `Fault`.
File parse(const std::string& path, const std::string& text);

/// Finds the types behind their names and tells what is wrong: "binary/bag.schema:12: a plain sentence".
std::vector<std::string> check(Files& files);

/// The C++ of the whole schema, by path.
std::map<std::string, std::string> write(const Files& files);

struct Result {
  std::map<std::string, std::string> files;
  std::vector<std::string> faults;
};
/// Compiles texts by path to C++ by path, or to faults.
Result compile(const std::map<std::string, std::string>& sources);

}  // namespace schemac
