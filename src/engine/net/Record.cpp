/*
 * Turns records of any schema type into bytes, back again, and into text, by walking tables
 * instead of having code for each type. `stepsOf` flattens a type's fields once into a list of
 * steps that is kept in the type and shared by all threads; `Writer` and `Reader` walk that same
 * list, so both directions agree on the order. Both are templates over the two wires, `NetPacket`
 * and `CPimCdeSerializestream`. Short input marks the underlying `Bytes` as failed, and reading
 * from a stream ends with `checkEnd`. Printing goes by the fields, not the steps, so it also shows
 * unsent ones.
 */
#include "engine/net/Record.h"

#include <algorithm>
#include <atomic>
#include <bit>
#include <charconv>
#include <ostream>

#include "engine/core/Base.h"
#include "engine/core/Log.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/NetPacket.h"
#include "engine/net/RecordType.h"

namespace pv {
namespace {

// The longest list a packet may have is thus 4999. `possible` uses the same limit on either wire
// for elements that may take no bytes at all.
constexpr std::uint32_t TOO_LONG = 5000;  // a list of so many elements is taken for damaged
constexpr int MOST_TOLD = 100;            // of them in the log

// Where the two wires differ.
constexpr std::uint32_t textSize(const NetPacket&) { return 2; }
constexpr std::uint32_t textSize(const CPimCdeSerializestream&) { return 4; }
constexpr std::uint32_t boolSize(const NetPacket&) { return 2; }
constexpr std::uint32_t boolSize(const CPimCdeSerializestream&) { return 1; }
// A packet has no such mark. The empty overload lets `Writer` and `Reader` use the same code for
// both wires.
void setUseBitMark(NetPacket&, bool) {}
void setUseBitMark(CPimCdeSerializestream& stream, bool on) { stream.setUseBitMark(on); }

// This and `isPlain` rely on the order in `Kind`: the numbers come first, then Bool and Text. A
// new kind must be placed accordingly.
constexpr bool isNumber(const ValueType& type) { return type.kind <= Kind::F64; }
constexpr bool isPlain(const ValueType& type) { return type.kind <= Kind::Text; }

// Indexed by `Kind`, from I8 to F64. Any later kind would read past the end, so check `isNumber`
// first.
constexpr std::uint8_t NUMBER_SIZES[] = {1, 1, 2, 2, 4, 4, 8, 8, 4, 8};
constexpr std::uint32_t numberSize(Kind kind) { return NUMBER_SIZES[static_cast<std::size_t>(kind)]; }

// A binary search, so the members must be sorted by value. Null if none has the value.
const EnumType::Member* find(const EnumType& type, std::int64_t value) {
  const auto member = std::ranges::lower_bound(type.members, value, {}, &EnumType::Member::value);
  return member != type.members.end() && member->value == value ? &*member : nullptr;
}

// The signed types extend the sign: a one-byte enum that holds 0xFF gives -1, which is how the
// table must list it.
std::int64_t valueAt(const EnumType& type, const void* at) {
  if (type.size == 1) return *static_cast<const std::int8_t*>(at);
  if (type.size == 2) return *static_cast<const std::int16_t*>(at);
  return *static_cast<const std::int32_t*>(at);
}

void checkMember(const EnumType& type, const void* at) {
  const std::int64_t value = valueAt(type, at);
  if (!find(type, value)) {
    throw Error("CDL Error! The enum:nil, " + std::to_string(value) + " is not in this enum table!");
  }
}

// Adds the steps of a record that starts at `offset` of the outermost one. Nested records leave no
// step of their own, so their numbers can join a run with those around them. An I32 at 0 and two
// I16 at 4 and 6 become one step of 8 bytes, with bits 3, 5 and 7 set in `ends`.
void addSteps(std::vector<Step>& steps, const RecordType& type, std::uint32_t offset) {
  for (const Field& field : type.fields) {
    if (field.unsent) continue;
    const std::uint32_t at = offset + field.offset;
    if (field.type.kind == Kind::Record) {
      addSteps(steps, *field.type.record, at);
    } else if (!isNumber(field.type)) {
      steps.push_back({field.type, at});
    } else {
      const std::uint32_t size = numberSize(field.type.kind);
      const Step* last = steps.empty() ? nullptr : &steps.back();
      // A run goes on only without a gap, as it is copied whole and padding must not reach the
      // wire: after a U8 at 0, an I32 at 4 starts a new step. Size 0 marks a step that isn't a
      // run. The limit is 64 because `ends` has one bit for each byte.
      if (!last || !last->size || last->offset + last->size != at || last->size + size > 64) {
        steps.push_back({field.type, at});
      }
      // Also applies to a step just added, whose size is still 0. The type of a run is only that
      // of its first number.
      steps.back().size += size;
      steps.back().ends |= std::uint64_t{1} << (steps.back().size - 1);
    }
  }
}

// Takes no lock. Threads that meet here on first use may each compute the list, but one pointer is
// stored; the others delete theirs and take that one. A stored list is never replaced or freed
// here, so the reference stays valid.
const std::vector<Step>& stepsOf(const RecordType& type) {
  if (const auto* known = type.steps.load(std::memory_order_acquire)) return *known;
  auto* steps = new std::vector<Step>;
  addSteps(*steps, type, 0);
  const std::vector<Step>* first = nullptr;  // another thread may have been quicker
  if (type.steps.compare_exchange_strong(first, steps)) return *steps;
  delete steps;
  return *first;
}

template <class Stream>
class Writer {
 public:
  explicit Writer(Stream& stream) : stream_(stream) {}

  void record(const RecordType& type, const void* record) {
    for (const Step& step : stepsOf(type)) {
      const std::byte* at = static_cast<const std::byte*>(record) + step.offset;
      // A size means a run of numbers. Nothing else about the step's type matters then.
      if (step.size)
        raw(at, step.size);
      else if (step.type.kind == Kind::List)
        list(*step.type.list, at);
      else
        value(step.type, at);
    }
  }

  // Not inlined, or the loop above would take a third longer.
  [[gnu::noinline]] void value(const ValueType& type, const void* at) {
    // Steps bring no single numbers here, but the keys and values of dictionaries do, and so does
    // `toRaw`.
    if (isNumber(type)) return raw(at, numberSize(type.kind));
    switch (type.kind) {
      case Kind::Bool:
        return stream_.writeBool(*static_cast<const bool*>(at));
      case Kind::Text:
        return stream_.writeString(*static_cast<const std::string*>(at));
      // No length is written, and the reader takes all that is left. Nothing can follow such a
      // value.
      case Kind::Raw:
        return stream_.bytes().putRaw(static_cast<const Raw*>(at)->bytes);
      case Kind::Enum:
        // Checked before anything is put, so a value outside the table throws without leaving its
        // bytes in the output.
        checkMember(*type.names, at);
        return raw(at, type.names->size);
      case Kind::Record:
        return record(*type.record, at);
      case Kind::List:
        return list(*type.list, at);
      case Kind::BoolList:
        return bools(*static_cast<const std::vector<bool>*>(at));
      case Kind::Dictionary:
        return dictionary(*type.dictionary, at);
      default:
        return;
    }
  }

 private:
  void raw(const void* at, std::size_t size) { stream_.bytes().putRaw({static_cast<const char*>(at), size}); }
  void count(std::size_t size) { stream_.bytes().put(static_cast<std::uint32_t>(size)); }

  void list(const ListType& type, const void* list) {
    const std::size_t size = type.size(list);
    count(size);
    if (size == 0) return;
    const auto* element = static_cast<const std::byte*>(type.data(list));
    // Off only around elements that are plain values, and on again after them. The reader must
    // switch at the same places, or the two would disagree on the bytes.
    if (isPlain(type.element)) setUseBitMark(stream_, false);
    // Numbers lie in the vector as they do on the wire, so 100 of type I32 go out as one block of
    // 400 bytes.
    if (isNumber(type.element)) {
      raw(element, size * type.stride);
    } else {
      for (std::size_t i = 0; i < size; ++i, element += type.stride) {
        if (type.element.kind == Kind::Record)
          record(*type.element.record, element);
        else
          value(type.element, element);
      }
    }
    if (isPlain(type.element)) setUseBitMark(stream_, true);
  }

  // A `std::vector<bool>` has no addressable elements, so it can't go through the pointer and
  // stride of a `ListType`.
  void bools(const std::vector<bool>& list) {
    count(list.size());
    if (list.empty()) return;
    setUseBitMark(stream_, false);
    for (const bool element : list) stream_.writeBool(element);
    setUseBitMark(stream_, true);
  }

  // Each key is followed by its value. The entries come in the order of the `std::map`, so equal
  // dictionaries give equal bytes.
  void dictionary(const DictionaryType& type, const void* dictionary) {
    count(type.size(dictionary));
    type.each(dictionary, [&](const void* key, const void* entry) {
      value(type.key, key);
      value(type.value, entry);
    });
  }

  Stream& stream_;
};

template <class Stream>
class Reader {
 public:
  explicit Reader(Stream& stream) : stream_(stream) {}

  void record(const RecordType& type, void* record) {
    for (const Step& step : stepsOf(type)) {
      std::byte* at = static_cast<std::byte*>(record) + step.offset;
      if (step.size)
        numbers(step, at);
      else if (step.type.kind == Kind::List)
        list(*step.type.list, at);
      else
        value(step.type, at);
    }
  }

  [[gnu::noinline]] void value(const ValueType& type, void* at) {
    if (isNumber(type)) return raw(at, numberSize(type.kind));
    switch (type.kind) {
      case Kind::Bool:
        *static_cast<bool*>(at) = stream_.readBool();
        return;
      case Kind::Text:
        *static_cast<std::string*>(at) = stream_.readString();
        return;
      case Kind::Raw:
        static_cast<Raw*>(at)->bytes = bytes().takeRaw(bytes().left());
        return;
      case Kind::Enum:
        raw(at, type.names->size);
        // After a short read the field still has its default, which needn't be a member.
        if (!bytes().failed()) checkMember(*type.names, at);
        return;
      case Kind::Record:
        return record(*type.record, at);
      case Kind::List:
        return list(*type.list, at);
      case Kind::BoolList:
        return bools(*static_cast<std::vector<bool>*>(at));
      case Kind::Dictionary:
        return dictionary(*type.dictionary, at);
      default:
        return;
    }
  }

 private:
  Bytes& bytes() { return stream_.bytes(); }

  /// Reads bytes. If they are missing, the field keeps its default.
  void raw(void* at, std::size_t size) {
    const std::string_view read = bytes().takeRaw(size);
    if (!read.empty()) std::memcpy(at, read.data(), size);
  }

  // Reads a run, or as many whole numbers of it as are left. With I32, I16, I16 and 7 bytes left,
  // the mask keeps bits 3 and 5 of `ends`, whose width is 6: the first two numbers are read and
  // the third keeps its default. The shift stays below 64, since `left` is less than the step's
  // size.
  void numbers(const Step& step, void* at) {
    const std::size_t left = bytes().left();
    if (left >= step.size) return raw(at, step.size);
    raw(at, static_cast<std::size_t>(
                std::bit_width(step.ends & ((std::uint64_t{1} << left) - 1))));  // the whole ones
    // The shortened read above succeeds, so the failure has to be set here.
    bytes().fail();
  }

  // The fewest bytes a value can take on this wire, for `possible`. Lists and dictionaries take at
  // least their count.
  std::uint32_t least(const ValueType& type) const {
    if (isNumber(type)) return numberSize(type.kind);
    switch (type.kind) {
      case Kind::Bool:
        return boolSize(stream_);
      case Kind::Text:
        return textSize(stream_);
      case Kind::Enum:
        return type.names->size;
      case Kind::Record:
        return type.record->least;
      case Kind::Raw:
        return 0;
      default:
        return sizeof(std::uint32_t);
    }
  }

  /// How many elements to read: never more than the bytes that are left can hold.
  std::uint32_t possible(std::uint32_t count, std::uint32_t leastOfEach) {
    // Keeps a false count from allocating much memory: if 4000 numbers of type I32 are announced
    // but 20 bytes are left, this gives 5.
    return std::min<std::size_t>(count, leastOfEach ? bytes().left() / leastOfEach : TOO_LONG - 1);
  }

  // Reads the count of a list. In a packet, one of 5000 or more gives an empty list; a stream's
  // count is returned as it is and only limited by `possible`.
  std::uint32_t listCount() {
    const auto count = bytes().template take<std::uint32_t>();
    if (!std::is_same_v<Stream, NetPacket> || count < TOO_LONG) return count;
    static std::atomic<int> told = 0;  // a peer could send such lists until the log fills the disk
    // The first test stops the counter from growing forever; the second keeps the limit exact when
    // several threads pass the first at once.
    if (told < MOST_TOLD && ++told <= MOST_TOLD) Log::line("readArray maybe error! " + std::to_string(count));
    return 0;
  }

  void list(const ListType& type, void* list) {
    const std::uint32_t count = listCount();
    if (count == 0) return;
    const std::uint32_t size = possible(count, least(type.element));
    // Elements were announced, but not even one fits.
    if (size == 0) return end(count);
    if (isPlain(type.element)) setUseBitMark(stream_, false);
    // Makes all elements at once, with their defaults. Dropping some later doesn't move the rest,
    // so `element` stays valid.
    auto* element = static_cast<std::byte*>(type.create(list, size));
    if (isNumber(type.element)) {
      raw(element, std::size_t{size} * type.stride);
    } else {
      for (std::uint32_t i = 0; i < size; ++i, element += type.stride) {
        value(type.element, element);
        if (bytes().failed()) {  // the elements that are whole stay
          // Removes the element that failed and those after it: if the third of 5 fails, `i` is 2,
          // three are dropped and two stay.
          for (; i < size; ++i) type.drop(list);
          return;
        }
      }
    }
    if (isPlain(type.element)) setUseBitMark(stream_, true);
    // If fewer elements fit than were announced, those read are kept but the input counts as
    // failed.
    end(count - size);
  }

  // Appends, so the list must be empty before. A count of 0 passes through `end` without effect.
  void bools(std::vector<bool>& list) {
    const std::uint32_t count = listCount(), size = possible(count, boolSize(stream_));
    if (size == 0) return end(count);
    setUseBitMark(stream_, false);
    for (std::uint32_t i = 0; i < size; ++i) list.push_back(stream_.readBool());
    setUseBitMark(stream_, true);
    end(count - size);
  }

  void dictionary(const DictionaryType& type, void* dictionary) {
    const auto count = bytes().template take<std::uint32_t>();
    // With I32 keys and texts in a packet, an entry takes at least 4 + 2 bytes, so 20 bytes allow
    // 3. The limit of `listCount` doesn't apply to dictionaries.
    const std::uint32_t size = possible(count, least(type.key) + least(type.value));
    for (std::uint32_t i = 0; i < size && !bytes().failed(); ++i) {
      // A key that comes twice keeps its last value. The entry in which the input fails is still
      // inserted; then the loop ends.
      type.add(dictionary, [&](void* key, void* entry) {
        value(type.key, key);
        value(type.value, entry);
      });
    }
    end(count - size);
  }

  void end(std::uint32_t missing) {
    if (missing) bytes().fail();
  }

  Stream& stream_;
};

std::string numberText(Kind kind, const void* at) {
  // `to_chars` prints the one-byte types as numbers, not characters, and gives the shortest text
  // that reads back as the same float. 32 characters hold the longest of them.
  const auto as = [at]<class T>(T value) {
    std::memcpy(&value, at, sizeof value);
    char text[32];
    return std::string(text, std::to_chars(text, std::end(text), value).ptr);
  };
  switch (kind) {
    case Kind::I8:
      return as(std::int8_t{});
    case Kind::U8:
      return as(std::uint8_t{});
    case Kind::I16:
      return as(std::int16_t{});
    case Kind::U16:
      return as(std::uint16_t{});
    case Kind::I32:
      return as(std::int32_t{});
    case Kind::U32:
      return as(std::uint32_t{});
    case Kind::I64:
      return as(std::int64_t{});
    case Kind::U64:
      return as(std::uint64_t{});
    case Kind::F32:
      return as(float{});
    default:
      return as(double{});
  }
}

// Declared early because records and values print each other.
std::string recordText(const RecordType& type, const void* record);

std::string valueText(const ValueType& type, const void* at) {
  if (isNumber(type)) return numberText(type.kind, at);
  std::string text;
  const auto add = [&](const std::string& element) { text += (text.empty() ? "" : ", ") + element; };
  switch (type.kind) {
    case Kind::Bool:
      return *static_cast<const bool*>(at) ? "true" : "false";
    case Kind::Text:
      return '"' + *static_cast<const std::string*>(at) + '"';
    case Kind::Raw:
      return "{" + std::to_string(static_cast<const Raw*>(at)->bytes.size()) + " bytes}";
    case Kind::Enum:
      return Record::text(*type.names, valueAt(*type.names, at));
    case Kind::Record:
      return recordText(*type.record, at);
    case Kind::BoolList:
      for (const bool element : *static_cast<const std::vector<bool>*>(at)) add(element ? "true" : "false");
      break;
    case Kind::List: {
      const ListType& list = *type.list;
      for (std::size_t i = 0; i < list.size(at); ++i) {
        add(valueText(list.element, static_cast<const std::byte*>(list.data(at)) + i * list.stride));
      }
      break;
    }
    // Only dictionaries are left here, as numbers returned at the top.
    default:
      type.dictionary->each(at, [&](const void* key, const void* value) {
        add("{" + valueText(type.dictionary->key, key) + ", " + valueText(type.dictionary->value, value) +
            "}");
      });
  }
  return "{" + text + "}";
}

// Compares each field with that of a fresh record by their texts, which works for any type without
// an equality operator. A secret is compared by its real text and masked only in the output, also
// inside nested records and lists.
std::string recordText(const RecordType& type, const void* record) {
  const std::unique_ptr<void, void (*)(const void*)> fresh(type.create(), type.destroy);
  std::string text;
  for (const Field& field : type.fields) {
    const auto textIn = [&](const void* in) {
      return valueText(field.type, static_cast<const std::byte*>(in) + field.offset);
    };
    const std::string value = textIn(record);
    if (value == textIn(fresh.get())) continue;
    text += (text.empty() ? "." : ", .") + std::string(field.name) + " = " + (field.secret ? "***" : value);
  }
  // The parentheses matter: `type.name` and "{" are both plain C strings, which can't be added.
  return type.name + ("{" + text + "}");
}

template <class Stream>
AnyRecord readNew(Stream& stream, const RecordType& type) {
  void* fresh = type.create();
  // Takes ownership before reading, so the record is destroyed if reading throws.
  AnyRecord record(type, fresh);
  Record::read(stream, type, fresh);
  return record;
}

}  // namespace

// The type's own `destroy` is the deleter, since a pointer to void can't be deleted.
AnyRecord::AnyRecord(const RecordType& type, void* created) : type_(&type), data_(created, type.destroy) {}

namespace Record {

void write(NetPacket& packet, RecordRef record) { Writer(packet).record(record.type(), record.data()); }
void write(CPimCdeSerializestream& stream, RecordRef record) {
  Writer(stream).record(record.type(), record.data());
}

void read(NetPacket& packet, const RecordType& type, void* record) { Reader(packet).record(type, record); }
void read(CPimCdeSerializestream& stream, const RecordType& type, void* record) {
  Reader(stream).record(type, record);
  // Only streams are checked here. Whoever reads a packet has to ask for its `failed()`.
  stream.checkEnd();
}

AnyRecord read(NetPacket& packet, const RecordType& type) { return readNew(packet, type); }
AnyRecord read(CPimCdeSerializestream& stream, const RecordType& type) { return readNew(stream, type); }

std::string text(RecordRef record) { return recordText(record.type(), record.data()); }

// With a type named Color, a member prints as "Color::Red" and an unknown value as "Color(7)".
std::string text(const EnumType& type, std::int64_t value) {
  const EnumType::Member* member = find(type, value);
  return type.name + (member ? std::string("::") + member->name : "(" + std::to_string(value) + ")");
}

// A linear search, as the members are sorted by value, not by name.
std::int64_t valueOf(const EnumType& type, const std::string& name) {
  for (const auto& member : type.members) {
    if (name == member.name) return member.value;
  }
  throw Error("CDL Error! Attempt to index an undefined variable \"" + name + "\"");
}

}  // namespace Record

// Uses the stream's wire format, so the bytes must be decoded with `fromRaw`, given the same type.
Raw toRaw(const ValueType& type, const void* value) {
  CPimCdeSerializestream stream;
  Writer(stream).value(type, value);
  return {stream.bytes().data()};
}

// `fresh` must be default-constructed: missing entries aren't cleared, and bools and dictionary
// entries are added to what is there.
void fromRaw(const Raw& raw, const ValueType& type, void* fresh) {
  CPimCdeSerializestream stream(raw.bytes);
  Reader(stream).value(type, fresh);
  stream.checkEnd();
}

// Defined here so that the header needs only `<iosfwd>`.
std::ostream& print(std::ostream& out, const std::string& text) { return out << text; }

}  // namespace pv
