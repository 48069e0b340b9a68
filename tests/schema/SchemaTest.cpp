/*
 * Tests the schemas as a whole, by way of the tables that `schemaFiles` lists. `Sample` lays out
 * random but valid bytes for a type without using the writers. One test reads them and expects the
 * same bytes when it writes the record again; another damages them first and watches the memory.
 * Types without a message key go through CPimCdeSerializestream, the others through NetPacket. The
 * last test gives small faulty schemas to the compiler and checks the message for each.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/core/Base.h"
#include "engine/net/CPimCdeSerializestream.h"
#include "engine/net/NetPacket.h"
#include "engine/net/RecordType.h"
#include "schemac/Schema.h"

using namespace pv;

extern "C" std::size_t __sanitizer_get_current_allocated_bytes();  // GCC ships no header for it

namespace {

/// Lays out values of any type as the wires want them, by the tables alone.
class Sample {
 public:
  // The same seed gives the same bytes, so a failure that names its type and seed can be repeated.
  Sample(bool remote, unsigned seed) : remote_(remote), random_(seed) {}

  void record(const RecordType& type) {
    for (const Field& field : type.fields) {
      if (!field.unsent) value(field.type);
    }
  }
  const std::string& bytes() const { return bytes_.data(); }

 private:
  std::size_t below(std::size_t limit) { return random_() % limit; }
  void count(std::size_t count, std::size_t size = 4) {
    // Lowest byte first: 258 in two bytes is 02 01.
    for (std::size_t i = 0; i < size; ++i) bytes_.put(static_cast<char>(count >> 8 * i));
  }

  void value(const ValueType& type) {
    // Indexed by the number of the kind, so it must follow the order of `Kind`, and a kind that
    // reaches `default` must have its size here.
    constexpr int sizes[] = {1, 1, 2, 2, 4, 4, 8, 8, 4, 8};
    switch (type.kind) {
      case Kind::Bool:
        return count(below(2), remote_ ? 1 : 2);
      case Kind::Text: {
        // Three to six bytes, as the sign alone takes three, and the count is one of bytes, not
        // characters. The text must be valid UTF-8: a NetPacket mends anything else, and other
        // bytes would come back.
        const std::string text = std::string(below(4), 'a') + "剑";
        count(text.size(), remote_ ? 4 : 2);
        return bytes_.putRaw(text);
      }
      // No length goes in front: the value runs to the end of the bytes, which is why `isReadable`
      // wants it last.
      case Kind::Raw:
        return bytes_.putRaw("any");
      case Kind::Enum: {
        // Picks among the members, since the remote reader throws for any other number.
        const auto& members = type.names->members;
        return count(static_cast<std::size_t>(members[below(members.size())].value), type.names->size);
      }
      case Kind::Record:
        return record(*type.record);
      case Kind::List:
      case Kind::BoolList: {
        const std::size_t size = below(3);
        count(size);
        for (std::size_t i = 0; i < size; ++i)
          value(type.kind == Kind::List ? type.list->element : Kind::Bool);
        return;
      }
      case Kind::Dictionary:
        // One entry, no more: two random keys could be equal, the later would replace the earlier,
        // and fewer bytes would come back.
        count(1);
        value(type.dictionary->key);
        return value(type.dictionary->value);
      default:
        for (int i = 0; i < sizes[static_cast<int>(type.kind)]; ++i) bytes_.put(static_cast<char>(random_()));
    }
  }

  bool remote_;
  std::mt19937 random_;
  Bytes bytes_;
};

bool isRemote(const RecordType& type) { return type.key == MessageKey{}; }

/// An argument of any shape can be read only where it comes last.
bool isReadable(const RecordType& type) {
  for (const Field& field : type.fields) {
    if (field.type.kind == Kind::Raw && &field != &type.fields.back()) return false;
  }
  return true;
}

template <class Call>
void eachType(const Call& call) {
  for (const SchemaFile* file : schemaFiles()) {
    for (const RecordType* type : file->records) {
      if (isReadable(*type)) call(*type);
    }
  }
}

template <class Stream>
std::string written(RecordRef record) {
  Stream stream;
  Record::write(stream, record);
  return stream.bytes().data();
}

}  // namespace

TEST(Schema, EveryDefinitionSurvivesARoundTrip) {
  int types = 0;
  eachType([&](const RecordType& type) {
    ++types;
    // The running number is the seed, so a type gets the same sample in each run as long as the
    // tables stay the same.
    Sample sample(isRemote(type), types);
    sample.record(type);
    if (isRemote(type)) {
      CPimCdeSerializestream stream(sample.bytes());
      const AnyRecord read = Record::read(stream, type);
      EXPECT_EQ(stream.bytes().left(), 0u) << type.name;
      EXPECT_EQ(written<CPimCdeSerializestream>(*read), sample.bytes()) << Record::text(*read);
    } else {
      NetPacket packet = NetPacket::ToNP(sample.bytes());
      const AnyRecord read = Record::read(packet, type);
      // A NetPacket does not throw when bytes are lacking but only notes it, so this has to be
      // asked.
      EXPECT_FALSE(packet.failed()) << type.name;
      EXPECT_EQ(packet.left(), 0u) << type.name;
      EXPECT_EQ(written<NetPacket>(*read), sample.bytes()) << Record::text(*read);
    }
  });
  // Without this the test would pass on empty tables.
  EXPECT_GT(types, 3000);
}

/// Cut, changed and random messages of every type. FUZZ_SECONDS makes it run longer.
TEST(Schema, HostileBytesNeitherCrashNorFillTheMemory) {
  const char* wanted = std::getenv("FUZZ_SECONDS");
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(wanted ? std::atoi(wanted) : 2);
  // The time is looked at between seeds, so a pass over all types is finished once it has begun.
  for (unsigned seed = 1; std::chrono::steady_clock::now() < end; ++seed) {
    std::mt19937 random(seed);
    testing::internal::CaptureStderr();  // the lines about damaged lists
    eachType([&](const RecordType& type) {
      Sample sample(isRemote(type), seed);
      sample.record(type);
      // A type without fields gives no bytes; the eight zeros keep the `%` in the next line from
      // dividing by zero.
      std::string bytes = sample.bytes() + std::string(8, '\0');
      for (int i = 0; i < 3; ++i) bytes[random() % bytes.size()] = static_cast<char>(random());
      bytes.resize(random() % (bytes.size() + 1));

      const std::size_t before = __sanitizer_get_current_allocated_bytes();
      // Declared outside the `try`, so that the record is still alive when the memory is measured.
      AnyRecord read;
      try {
        if (isRemote(type)) {
          CPimCdeSerializestream stream(bytes);
          read = Record::read(stream, type);
        } else {
          NetPacket packet = NetPacket::ToNP(bytes);
          read = Record::read(packet, type);
        }
      } catch (const Error&) {
        EXPECT_TRUE(isRemote(type)) << type.name << ", seed " << seed;
      }
      // The limit grows with the bytes that arrived, not with the counts they claim: after 100
      // bytes, less than 25,000 may stay allocated.
      EXPECT_LT(__sanitizer_get_current_allocated_bytes() - before, 20000 + 50 * bytes.size())
          << type.name << ", seed " << seed;
    });
    testing::internal::GetCapturedStderr();
  }
}

TEST(Schema, TheCompilerRefusesWhatIsWrongInOneSentence) {
  const std::string head = "layer remote\nnamespace Game\n",
                    binary = "layer binary\nsystem enBagSystemID 9\n";
  const std::pair<std::string, std::string> cases[] = {
      {head + "record SA { a int b int }", "a/a.schema:3: a comma or a line end is missing before 'b'"},
      {head + "record SA { a int, a byte }", "a/a.schema:3: a stands twice in one list"},
      {head + "record SA { b SB }",
       "a/a.schema:3: SA names SB, which stands neither here nor in a file used"},
      {head + "record SA { b SB }\nrecord SB {}", "a/a.schema:3: SA names SB, which comes later"},
      {head + "message SA 1 {}\nmessage SB 1 {}",
       "a/a.schema:4: the number 1 stands already in a/a.schema:3"},
      {head + "interface IA { a 1 (), b 1 () }",
       "a/a.schema:3: the operation number 1 stands already in a/a.schema:3"},
      {head + "enum EA {}", "a/a.schema:3: EA has no member"},
      {head + "enum EA { A 1 }\nrecord SA { a EA = B }", "a/a.schema:4: B is no start value for a"},
      {head + "enum EA { A 1 }\nsequence SeqA [EA]",
       "a/a.schema:4: an enum can't stand in a sequence or dictionary: use its number"},
      {head + "record SA { new int }", "a/a.schema:3: 'new' is a word of C++ and can't be a name"},
      {head + "record SA { a int", "a/a.schema:3: '}' is missing at the end"},
      {head + "use \"b.schema\"", "a/a.schema:3: there is no file b.schema"},
      {"namespace Game", "a/a.schema:1: 'layer' should stand where 'namespace' does"},
      {"layer binary\nmessage A 1 {}", "a/a.schema:2: a system must come first"},
      {binary + "message A 10000 {}", "a/a.schema:3: the number of A should lie between 0 and 9999"},
      {binary + "message A 1 { all rest, a int }",
       "a/a.schema:3: 'rest' takes all that follows, so it can only be the last field"},
      {binary + "message A x {}", "a/a.schema:3: a number should stand where 'x' does"},
      {binary + "message A 1 { a int; }", "a/a.schema:3: ';' has no meaning here"},
  };
  for (const auto& [text, fault] : cases) {
    const auto result = schemac::compile({{"a/a.schema", text}});
    // Compares the whole list, so a second message that merely follows from the first fault would
    // fail the test too.
    EXPECT_EQ(result.faults, std::vector{fault}) << text;
    EXPECT_TRUE(result.files.empty());
  }
}
