/*
 * Checks parsed schema files and links their type names to definitions. Faults are gathered as
 * "path:line: text" instead of stopping at the first, so one run reports them together. For each
 * file it checks the systems, then names and numbers, then the types of the fields. The table of
 * names and numbers already taken spans the files, so a clash between two of them is found too.
 * The files are changed on the way: a definition learns its file, and a type use the definition it
 * means.
 */
#include <algorithm>
#include <set>

#include "Kinds.h"
#include "Schema.h"

namespace schemac {
namespace {

const std::set<std::string> SHAPES = {"record", "sequence",
                                      "dictionary"};  // arguments of any type of that shape
const std::set<std::string> CPP_WORDS = {
    "alignas",   "alignof",  "and",      "asm",      "auto",    "bitand",  "bitor",     "bool",
    "break",     "case",     "catch",    "char",     "class",   "compl",   "concept",   "const",
    "constexpr", "continue", "decltype", "default",  "delete",  "do",      "double",    "else",
    "enum",      "explicit", "export",   "extern",   "false",   "float",   "for",       "friend",
    "goto",      "if",       "inline",   "int",      "long",    "mutable", "namespace", "new",
    "noexcept",  "not",      "nullptr",  "operator", "or",      "private", "protected", "public",
    "register",  "requires", "return",   "short",    "signed",  "sizeof",  "static",    "struct",
    "switch",    "template", "this",     "throw",    "true",    "try",     "typedef",   "typeid",
    "typename",  "union",    "unsigned", "using",    "virtual", "void",    "volatile",  "while",
    "xor"};

class Checker {
 public:
  explicit Checker(Files& files) : files_(files) {}

  // Moves the faults out, so a checker is good for one run.
  std::vector<std::string> run() {
    for (auto& [path, file] : files_) {
      for (const Member& system : file.systems) {
        range(file, system.line, system.name, system.value, 0, 0xFFFF);
        // Less than five letters would leave nothing between "en" and "ID".
        if (!system.name.starts_with("en") || !system.name.ends_with("ID") || system.name.size() < 5) {
          fault(file, system.line, "a system has a name like enBagSystemID");
        }
        once(file, system.line, "system " + std::to_string(system.value), "system");
      }
      for (const auto& definition : file.definitions) numbers(file, *definition);
      types(file);
    }
    return std::move(faults_);
  }

 private:
  void fault(const File& file, int line, const std::string& text) {
    faults_.push_back(file.path + ":" + std::to_string(line) + ": " + text);
  }

  /// `what` may stand in one place only, among those of the same `scope`.
  void once(const File& file, int line, const std::string& what, const std::string& scope) {
    const std::string place = file.path + ":" + std::to_string(line);
    // `try_emplace` leaves an earlier entry alone, so a third use also points to the first place,
    // not to the second.
    const auto [first, fresh] = first_.try_emplace({scope, what}, place);
    if (!fresh) fault(file, line, what + " stands already in " + first->second);
  }

  void range(const File& file, int line, const std::string& name, std::int64_t value, std::int64_t least,
             std::int64_t most) {
    if (value >= least && value <= most) return;
    fault(file, line,
          "the number of " + name + " should lie between " + std::to_string(least) + " and " +
              std::to_string(most));
  }

  void word(const File& file, int line, const std::string& name) {
    if (CPP_WORDS.contains(name)) fault(file, line, "'" + name + "' is a word of C++ and can't be a name");
  }

  // Checks what can be judged without knowing other definitions: words, ranges and numbers used
  // twice.
  void numbers(const File& file, const Definition& d) {
    const std::string layer = file.remote ? "remote" : "binary";
    word(file, d.line, d.name);
    // Layer and namespace make up the scope, so a binary and a remote definition may share a name.
    once(file, d.line, "the name " + d.name, layer + d.scope);
    if (d.kind == Definition::Message) {
      // The message bus counts systems in steps of 10,000. A structure id is known to all namespaces.
      range(file, d.line, d.name, d.number, file.remote ? 1 : 0, file.remote ? INT32_MAX : 9999);
      // Binary numbers are unique within their namespace, remote ones across all of them.
      once(file, d.line, "the number " + std::to_string(d.number),
           file.remote ? "structure ids" : "messages" + d.scope);
    }
    if (d.kind == Definition::Enum && d.members.empty()) fault(file, d.line, d.name + " has no member");
    // Two members of one enum can't share a value, even under different names.
    for (const Member& member : d.members) {
      word(file, member.line, member.name);
      range(file, member.line, member.name, member.value, INT32_MIN, INT32_MAX);
      // Commands are told apart by their number alone, whatever their table.
      once(file, member.line, "the value " + std::to_string(member.value),
           d.scope == "Command" ? "commands" : d.scope + d.name);
    }
    for (const Operation& operation : d.operations) {
      word(file, operation.line, operation.name);
      range(file, operation.line, operation.name, operation.number, 0, 0xFFFF);
      // The scope names neither file nor interface, so an operation number may stand once in all
      // the files.
      once(file, operation.line, "the operation number " + std::to_string(operation.number), "operations");
    }
  }

  /// A definition names only what stands before it, in its file or in one that the file uses.
  void types(File& file) {
    std::vector<const Definition*> known;
    for (const Member& use : file.uses) {
      // The name is looked up in the folder of the using file: `a/x` that uses `y` means `a/y`.
      // Without a slash, `rfind` gives `npos`, which plus 1 is 0, and the name stands alone.
      const auto other = files_.find(file.path.substr(0, file.path.rfind('/') + 1) + use.name);
      if (other == files_.end()) {
        fault(file, use.line, "there is no file " + use.name);
      } else if (std::set<std::string> behind; uses(other->second, file.path, behind)) {
        // Its definitions stay unknown then, so fields that name them are reported as well.
        fault(file, use.line, use.name + " uses this file in turn");
      } else {
        // Takes in just the used file's own definitions. What that file uses in turn must be named
        // here too.
        for (const auto& definition : other->second.definitions) known.push_back(definition.get());
      }
    }
    for (const auto& definition : file.definitions) {
      definition->file = &file;
      fields(file, *definition, definition->fields, known, false);
      for (Operation& operation : definition->operations) {
        // Arguments are told apart from results because a bare shape name is accepted in remote
        // arguments alone.
        fields(file, *definition, operation.arguments, known, true);
        fields(file, *definition, operation.results, known, false);
      }
      // Comes after the fields are checked, so a definition can't name itself either.
      known.push_back(definition.get());
    }
  }

  // Links each field's type to its definition, or reports why it can't be used there. `known` must
  // hold just the definitions that the user may name.
  void fields(const File& file, const Definition& user, std::vector<Field>& fields,
              const std::vector<const Definition*>& known, bool arguments) {
    for (Field& field : fields) {
      TypeUse& type = field.type;
      word(file, field.line, field.name);
      if (type.name == "rest" && (&field != &fields.back() || type.lists)) {
        fault(file, field.line, "'rest' takes all that follows, so it can only be the last field");
      }
      // Built-in kinds need no definition. A shape in a remote file goes on to the next line,
      // which is stricter.
      if (kinds(file.remote).contains(type.name) && (!file.remote || !SHAPES.contains(type.name))) continue;
      // Elsewhere, or as a list, a shape is looked up like any other name.
      if (SHAPES.contains(type.name) && file.remote && arguments && !type.lists) continue;
      // The name means the one in its own namespace, else the one in another.
      for (const Definition* other : known) {
        // The first match is kept until one from the user's own namespace replaces it. For a user
        // in B, with the name known from A, B and C in that order, A is taken first, B replaces
        // it, and C is passed over.
        if (other->name == type.name && (!type.definition || other->scope == user.scope))
          type.definition = other;
      }
      if (!type.definition) {
        // Tells a wrong order from a missing name. A definition that names itself counts as coming
        // later.
        const bool later =
            std::ranges::any_of(file.definitions, [&](const auto& d) { return d->name == type.name; });
        fault(file, type.line,
              user.name + " names " + type.name + ", which " +
                  (later ? "comes later" : "stands neither here nor in a file used"));
      } else if (type.definition->kind == Definition::Interface) {
        fault(file, type.line, type.name + " is an interface, not a type");
      } else if (type.definition->kind == Definition::Enum &&
                 (user.kind == Definition::Sequence || user.kind == Definition::Dictionary)) {
        // This holds for sequences and dictionaries; a record may have an enum as a field.
        fault(file, type.line, "an enum can't stand in a sequence or dictionary: use its number");
      }
    }
    // A second pass, since a start value can be judged only once its type is linked.
    for (const Field& field : fields) {
      if (!field.start.empty()) start(file, field);
    }
  }

  // `field.start` must not be empty, as its first character is read for a string. The caller skips
  // empty ones.
  void start(const File& file, const Field& field) {
    const auto isNumber = [&] { return field.start.find_first_not_of("-.0123456789") == std::string::npos; };
    const Definition* type = field.type.definition;
    bool fits = false;
    // Lists and defined types other than enums take no start value at all.
    if (field.type.lists || (type && type->kind != Definition::Enum)) {
      fits = false;
    } else if (type) {
      // An enum starts with the name of one of its members, not with a number.
      fits = std::ranges::find(type->members, field.start, &Member::name) != type->members.end();
    } else if (field.type.name == "bool") {
      fits = field.start == "true" || field.start == "false";
    } else {
      fits = field.type.name == "string" ? field.start[0] == '"' : isNumber();
    }
    if (!fits) fault(file, field.line, field.start + " is no start value for " + field.name);
  }

  /// Whether `file` is or uses `path`, through others too.
  bool uses(const File& file, const std::string& path, std::set<std::string>& seen) {
    if (file.path == path) return true;
    // Stops at files already visited. If `y` and `z` use each other, a search for `x` would
    // otherwise never end.
    if (!seen.insert(file.path).second) return false;
    return std::ranges::any_of(file.uses, [&](const Member& use) {
      const auto other = files_.find(file.path.substr(0, file.path.rfind('/') + 1) + use.name);
      // A missing file is passed over here, as `types` reports it for the file that uses it.
      return other != files_.end() && uses(other->second, path, seen);
    });
  }

  Files& files_;
  // From scope and thing to the place, as "path:line", where it first stood.
  std::map<std::pair<std::string, std::string>, std::string> first_;
  std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> check(Files& files) { return Checker(files).run(); }

}  // namespace schemac
