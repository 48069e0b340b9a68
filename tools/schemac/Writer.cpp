/*
 * Turns checked schema files into C++ text and ties the steps of the compiler together. `compile`
 * parses all sources, checks them and calls `write`, which makes one `Writer` for each file and
 * adds a `files.cpp` that lists them all. A `Writer` does its whole work in its constructor: it
 * walks the definitions in order and appends to the header and the source in parallel, while the
 * lists of records and operations grow beside them and are put out last. The current scope, indent
 * and comparison are members that the methods share, so the order of calls matters.
 */
#include <algorithm>
#include <functional>
#include <set>

#include "Kinds.h"
#include "Schema.h"

namespace schemac {
namespace {

std::string stem(const std::string& path) { return path.substr(0, path.rfind('.')); }
/// "binary/bag.schema" gives the identifier binary_bag.
std::string identifier(const std::string& path) {
  std::string name = stem(path);
  std::ranges::replace_if(
      name, [](char c) { return !std::isalnum(static_cast<unsigned char>(c)); }, '_');
  return name;
}
/// "enBagSystemID" has the namespace BagSystem.
std::string scopeOf(const File& file, const std::string& scope) {
  // Cuts two characters off each end of a system name: `enBagSystemID` has 13, and the 9 from
  // index 2 on remain. Nothing here tests that the name has this form.
  return file.remote ? scope : scope.substr(2, scope.size() - 4);
}

// The layer of `user` chooses the C++ type of a base kind, but a defined type takes its namespace
// from the file that defines it. An unknown base kind makes `at` throw, so names must be resolved
// before.
std::string cppType(const File& user, const TypeUse& type) {
  std::string cpp = type.definition
                        ? scopeOf(*type.definition->file, type.definition->scope) + "::" + type.name
                        : kinds(user.remote).at(type.name).cpp;
  for (int i = 0; i < type.lists; ++i) cpp = "std::vector<" + cpp + ">";
  return cpp;
}

// Bytes for the largest value: 127 gives 1, 128 gives 2, 32768 gives 4. The enum must have a
// member, since the result of the search is dereferenced.
int enumSize(const Definition& type) {
  const std::int64_t most = std::ranges::max_element(type.members, {}, &Member::value)->value;
  return most <= INT8_MAX ? 1 : most <= INT16_MAX ? 2 : 4;
}

// The text behind ` = ` in the struct, or nothing. Lists, records, sequences and dictionaries get
// none. An enum without a start value takes the member declared first, not the lowest one.
std::string startValue(const File& file, const Field& field) {
  const Definition* type = field.type.definition;
  if (field.type.lists || (type && type->kind != Definition::Enum)) return "";
  if (type)
    return cppType(file, field.type) + "::" + (field.start.empty() ? type->members[0].name : field.start);
  return field.start.empty() ? kinds(file.remote).at(field.type.name).start : field.start;
}

int leastSize(const File& file, const std::vector<Field>& fields);

// The fewest bytes a value can take. Lists, sequences and dictionaries count 4 even when empty,
// which also ends the recursion for a record that holds a list of itself. A record that held
// itself directly would recurse without end.
int leastSize(const File& file, const TypeUse& type) {
  if (type.lists) return 4;
  if (!type.definition) return kinds(file.remote).at(type.name).least;
  const Definition& d = *type.definition;
  if (d.kind == Definition::Enum) return enumSize(d);
  return d.kind == Definition::Sequence || d.kind == Definition::Dictionary ? 4
                                                                            : leastSize(*d.file, d.fields);
}

int leastSize(const File& file, const std::vector<Field>& fields) {
  int size = 0;
  // Unsent fields count nothing. In the binary layer an `int`, a `string` and a `bool` make 4 + 2
  // + 2 = 8.
  for (const Field& field : fields) size += field.unsent ? 0 : leastSize(file, field.type);
  return size;
}

/// Writes the header and the source of one file side by side.
using Definitions = std::set<const Definition*>;

void addWithMembers(Definitions& set, const Definition* definition) {
  // A failed insert means the definition was visited before, so types that refer to each other
  // through lists do not loop. The members are needed because a defaulted `<=>` compares them in
  // turn.
  if (!definition || !set.insert(definition).second) return;
  for (const Field& field : definition->fields) addWithMembers(set, field.type.definition);
}

/// The keys of dictionaries and what they hold. Only these get `<=>`, which would triple the time that a
/// header takes to compile.
Definitions orderedDefinitions(const Files& files) {
  Definitions ordered;
  for (const auto& [path, file] : files) {
    for (const auto& definition : file.definitions) {
      // The parser stores the key first. A value type is left out unless some key holds it.
      if (definition->kind == Definition::Dictionary)
        addWithMembers(ordered, definition->fields[0].type.definition);
    }
  }
  return ordered;
}

class Writer {
 public:
  Writer(const File& file, const Definitions& ordered) : file_(file) {
    // Both outputs begin with this line, and the includes follow. A used file is looked up beside
    // its user: `item.schema` in `binary/bag.schema` gives `schema/binary/item.h`. Without a
    // slash, `rfind` gives `npos`, and adding 1 wraps to 0, which leaves the folder empty.
    const std::string origin =
        "// Written by schemac from schema/" + file.path + ". Change that file, not this one.\n";
    header_ =
        origin + "#pragma once\n\n#include <map>\n#include <vector>\n\n#include \"engine/net/Record.h\"\n";
    for (const Member& use : file.uses) {
      header_ +=
          "#include \"schema/" + file.path.substr(0, file.path.rfind('/') + 1) + stem(use.name) + ".h\"\n";
    }
    source_ = origin + "#include \"schema/" + stem(file.path) +
              ".h\"\n\n#include \"engine/net/RecordType.h\"\n\n" +
              "#pragma GCC diagnostic ignored \"-Winvalid-offsetof\"\n";
    // Comes before the definitions because the `KEY` of a message names these enumerators.
    if (!file.remote) numbers();
    for (const auto& definition : file.definitions) {
      if (definition->scope != scope_) {
        // Has to run before `scope_` changes, since it writes the end of the old namespace. A file
        // may return to an earlier scope; the namespace is simply opened again.
        close();
        scope_ = definition->scope;
        open();
      }
      // A defaulted `<=>` brings a defaulted `==` with it, so the ordered types can be tested for
      // equality as well.
      comparison_ = ordered.contains(definition.get()) ? "auto operator<=>" : "bool operator==";
      define(*definition);
    }
    close();
    // The `extern` declaration gives the constant external linkage, which a namespace-scope
    // `const` lacks by default; `files.cpp` refers to it by name. The two lists below are complete
    // only after the last `define`.
    source_ += "\nnamespace schema {\nextern const pv::SchemaFile " + identifier(file.path) + ";\n";
    source_ += "constexpr std::initializer_list<const pv::RecordType*> RECORDS = {\n" + records_ + "};\n";
    source_ +=
        "constexpr std::initializer_list<const pv::Operation*> OPERATIONS = {\n" + operations_ + "};\n";
    source_ += "constinit const pv::SchemaFile " + identifier(file.path) +
               "{RECORDS, OPERATIONS};\n}  // namespace schema\n";
  }

  const std::string& header() const { return header_; }
  const std::string& source() const { return source_; }

 private:
  // The inline namespace lets a binary type be named with or without its system. The
  // using-declaration makes the operator visible to argument-dependent lookup for the types
  // declared there.
  void open() {
    const std::string line =
        file_.remote ? "\nnamespace Proto::" + scope_ + " {\n"
                     : "\nnamespace Protos {\ninline namespace " + scopeOf(file_, scope_) + " {\n";
    header_ += line + "\nusing pv::operator<<;\n";
    source_ += line;
  }
  void close() {
    // Before the first definition no namespace is open.
    if (scope_.empty()) return;
    const std::string line =
        file_.remote ? "\n}  // namespace Proto::" + scope_ + "\n" : "\n}\n}  // namespace Protos\n";
    header_ += line;
    source_ += line;
  }

  /// The tables of systems and messages: SystemId::enBagSystemID, BagSystemProtocol::enClientUseItem.
  void numbers() {
    for (const Member& system : file_.systems) {
      header_ += "\nnamespace SystemId {\nenum : std::uint16_t { " + system.name + " = " +
                 std::to_string(system.value) + " };\n}\n";
      header_ += "namespace " + scopeOf(file_, system.name) + "Protocol {\nenum Id : std::uint16_t {\n";
      // Goes through all definitions for each system, so the messages of one system need not stand
      // together.
      for (const auto& message : file_.definitions) {
        if (message->scope == system.name)
          header_ += "  en" + message->name + " = " + std::to_string(message->number) + ",\n";
      }
      header_ += "};\n}\n";
    }
  }

  void define(const Definition& d) {
    header_ += "\n" + heading(d.line);
    switch (d.kind) {
      case Definition::Enum:
        return enumeration(d);
      case Definition::Sequence:
        // Sequences and dictionaries are mere aliases: they add nothing to the source and have no
        // `TYPE` of their own.
        header_ += "using " + d.name + " = std::vector<" + cppType(file_, d.fields[0].type) + ">;\n";
        return;
      case Definition::Dictionary:
        header_ += "using " + d.name + " = std::map<" + cppType(file_, d.fields[0].type) + ", " +
                   cppType(file_, d.fields[1].type) + ">;\n";
        return;
      case Definition::Interface:
        return interface(d);
      case Definition::Record:
        return record(d.name, d.fields, false);
      case Definition::Message:
        // The callback runs while the struct is still open, behind its fields, so the constant
        // becomes a member.
        return record(d.name, d.fields, d.repeatable, [&] {
          header_ += file_.remote
                         ? "  static constexpr std::int32_t UID = " + std::to_string(d.number) + ";\n"
                         : "  static constexpr pv::MessageKey KEY{SystemId::" + d.scope + ", " +
                               scopeOf(file_, d.scope) + "Protocol::en" + d.name + "};\n";
        });
    }
  }

  void enumeration(const Definition& d) {
    const std::string names = d.name + "_NAMES";
    header_ += "enum class " + d.name + " : std::int" + std::to_string(8 * enumSize(d)) + "_t {\n";
    for (const Member& member : d.members) {
      header_ +=
          "  " + member.name + " = " + std::to_string(member.value) + "," + remark(member, d.members) + "\n";
    }
    header_ += "};\nextern const pv::EnumType " + names + ";\n";
    // An overload for each enum, chosen by the type of its argument; the value is not used.
    header_ += "constexpr const pv::EnumType* enumType(" + d.name + ") { return &" + names + "; }\n";

    // Sorted in a copy: the table in the source runs by value, while the header above keeps the
    // order of the schema.
    std::vector<Member> members = d.members;
    std::ranges::sort(members, {}, &Member::value);
    source_ += "\nconstexpr std::initializer_list<pv::EnumType::Member> " + d.name + "_MEMBERS = {\n";
    for (const Member& member : members)
      source_ += "    {" + std::to_string(member.value) + ", \"" + member.name + "\"},\n";
    source_ += "};\nconstinit const pv::EnumType " + names + "{\"" + d.name + "\", " + d.name + "_MEMBERS, " +
               std::to_string(enumSize(d)) + "};\n";
  }

  /// A struct and its table of fields. `path` is its name from the namespace on; `more` adds what else it
  /// holds.
  void record(
      const std::string& path, const std::vector<Field>& fields, bool repeatable,
      const std::function<void()>& more = [] {}) {
    // For `BagProxy::Use` the struct is called `Use` and its table `BagProxy_Use_FIELDS`. The full
    // path is still needed in the source, where `TYPE` is defined outside the struct.
    const std::size_t colons = path.rfind("::");
    const std::string name = colons == std::string::npos ? path : path.substr(colons + 2);
    // The old indent is kept here because `more` may call `record` again for a nested struct.
    const std::string table = flat(path) + "_FIELDS", outer = indent_;
    header_ += outer + "struct " + name + " {\n";
    indent_ += "  ";
    source_ += "\nconstexpr std::initializer_list<pv::Field> " + table + " = {\n";
    for (const Field& field : fields) {
      const std::string type = cppType(file_, field.type), start = startValue(file_, field);
      header_ += indent_ + type + " " + field.name + (start.empty() ? "" : " = " + start) + ";" +
                 remark(field, fields) + "\n";
      source_ +=
          "    pv::field<" + type + ">(\"" + field.name + "\", offsetof(" + path + ", " + field.name + ")";
      source_ += marks(field) + "),\n";
    }
    // The table is closed and `TYPE` defined before `more` runs; a nested record writes its own
    // table to `source_` and would otherwise land inside this one.
    source_ += "};\nconstinit const pv::RecordType " + path + "::TYPE = pv::recordType<" + path + ">(\"" +
               path + "\", " + table + ", " + std::to_string(leastSize(file_, fields)) +
               (repeatable ? ", true" : "") + ");\n";
    more();
    header_ += indent_ + "static const pv::RecordType TYPE;\n";
    header_ += indent_ + comparison_ + "(const " + name + "&) const = default;\n" + outer + "};\n";
    indent_ = outer;
    // Reached after `more`, so the results of an operation are listed before its arguments.
    records_ += "    &" + absolute(path) + "::TYPE,\n";
  }

  void interface(const Definition& d) {
    const std::string proxy = d.name + "Proxy";
    header_ += "struct " + proxy + " {\n  static constexpr const char* identity = \"" + d.name + "\";\n";
    header_ += "  static constexpr int sessionType = 0;\n";
    indent_ = "  ";
    for (const Operation& operation : d.operations) {
      const std::string path = proxy + "::" + operation.name;
      header_ += "\n";
      // An operation is a record of its arguments, inside the proxy, that holds its results as a
      // nested `Results`. Empty results, written as `-> ()` or left out, give neither that struct
      // nor the last pointer of `OPERATION`.
      record(path, operation.arguments, operation.repeatable, [&] {
        if (!operation.results.empty()) record(path + "::Results", operation.results, false);
        header_ += indent_ + "static const pv::Operation OPERATION;\n";
      });
      source_ += "constinit const pv::Operation " + path + "::OPERATION{\"" + d.name + "\", \"" +
                 operation.name + "\", " + std::to_string(operation.number) + ", &" + path + "::TYPE" +
                 (operation.results.empty() ? "" : ", &" + path + "::Results::TYPE") + "};\n";
      operations_ += "    &" + absolute(path) + "::OPERATION,\n";
    }
    indent_ = "";
    header_ += "};\n";
  }

  // The lists stand in namespace `schema`, so their entries need the path from the outermost
  // namespace on. It uses the current `scope_` and is right only while that definition is being
  // written.
  std::string absolute(const std::string& path) const {
    return (file_.remote ? "Proto::" : "Protos::") + scopeOf(file_, scope_) + "::" + path;
  }
  static std::string flat(std::string path) {
    for (std::size_t at; (at = path.find("::")) != std::string::npos;) path.replace(at, 2, "_");
    return path;
  }

  /// `, {.unsent = true}`; nothing for a field without marks.
  static std::string marks(const Field& field) {
    std::string text;
    // With both set the text is `, {.unsent = true, .secret = true}`. C++ wants designators in the
    // order of declaration, so the order of this list matters.
    for (const auto& [name, isSet] : {std::pair("unsent", field.unsent), {"secret", field.secret}})
      if (isSet) text += (text.empty() ? "." : ", .") + std::string(name) + " = true";
    return text.empty() ? "" : ", {" + text + "}";
  }

  /// What the text says of an item that has its line to itself.
  template <class Item>
  std::string remark(const Item& item, const std::vector<Item>& list) const {
    const auto found = file_.remarks.find(item.line);
    // Remarks are known by line only. If two fields share a line, it is unclear whose remark it
    // is, and neither gets it.
    const bool alone = std::ranges::count(list, item.line, &Item::line) == 1;
    return alone && found != file_.remarks.end() ? "  // " + found->second : "";
  }
  /// What stands above a definition.
  std::string heading(int line) const {
    std::string text;
    for (auto above = file_.headings.find(--line); above != file_.headings.end();
         above = file_.headings.find(--line)) {
      text = "/// " + above->second + "\n" + text;
    }
    return text;
  }

  // A reference, so the `File` must outlive the `Writer`.
  const File& file_;
  std::string header_, source_, records_, operations_, scope_, indent_, comparison_;
};

}  // namespace

std::map<std::string, std::string> write(const Files& files) {
  std::map<std::string, std::string> out;
  std::string names, list;
  // Gathered over all files first, since a key may be defined in another file than its dictionary.
  const Definitions ordered = orderedDefinitions(files);
  for (const auto& [path, file] : files) {
    const Writer writer(file, ordered);
    out[stem(path) + ".h"] = writer.header();
    out[stem(path) + ".cpp"] = writer.source();
    names += "extern const pv::SchemaFile " + identifier(path) + ";\n";
    list += "    &" + identifier(path) + ",\n";
  }
  out["files.cpp"] = "// Written by schemac.\n#include \"engine/net/RecordType.h\"\n\nnamespace schema {\n" +
                     names + "constexpr const pv::SchemaFile* FILES[] = {\n" + list +
                     "};\n}  // namespace schema\n\n" +
                     "std::span<const pv::SchemaFile* const> pv::schemaFiles() { return schema::FILES; }\n";
  return out;
}

Result compile(const std::map<std::string, std::string>& sources) {
  Files files;
  Result result;
  // Each file is parsed even if an earlier one failed, so one run reports the first fault of every
  // file. Checking needs all of them parsed, and nothing is written unless no fault is left.
  for (const auto& [path, text] : sources) {
    try {
      files.emplace(path, parse(path, text));
    } catch (const Fault& fault) {
      result.faults.push_back(path + ":" + std::to_string(fault.line) + ": " + fault.text);
    }
  }
  if (result.faults.empty()) result.faults = check(files);
  if (result.faults.empty()) result.files = write(files);
  return result;
}

}  // namespace schemac
