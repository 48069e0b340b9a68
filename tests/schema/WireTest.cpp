/*
 * Tests the binary wire from single values up to whole messages. NetPacket comes first: its byte
 * layout, reading past the end, and text that is not UTF-8. Then records are written to packets
 * and read back, whole, cut short or with long lists. Reading does not throw when bytes run out:
 * it gives empty values, and `failed` tells of it. ProtoManager finds the type by the pair of
 * system and message number, which the body does not hold.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Headless.h"
#include "engine/core/Base.h"
#include "engine/net/NetPacket.h"
#include "engine/net/RecordType.h"
#include "proto/ProtoManager.h"
#include "schema/binary/bag.h"
#include "schema/binary/quest.h"

using namespace pv;

TEST(NetPacket, LaysItsFourteenKindsOutAsTheServerExpects) {
  NetPacket packet(9, 16);
  packet.writeChar(-2);
  packet.writeUChar(254);
  packet.writeByte(1);
  packet.writeShort(-2);
  packet.writeUShort(0xFFFE);
  packet.writeWord(0x0102);
  packet.writeInt(-2);
  packet.writeUInt(0x01020304);
  packet.writeInt64(-2);
  packet.writeUInt64(0x0102030405060708);
  packet.writeBool(true);
  packet.writeFloat(1);
  packet.writeDouble(1);
  packet.writeString("剑");
  // Lowest byte first throughout: 0x0102 is 02 01. A bool takes two bytes, and a text has its
  // length in two bytes before its UTF-8, here 3 for one sign. The size 52 is given because the
  // literal holds zeros.
  const std::string expected(
      "\xFE\xFE\x01\xFE\xFF\xFE\xFF\x02\x01\xFE\xFF\xFF\xFF\x04\x03\x02\x01\xFE\xFF\xFF\xFF\xFF\xFF\xFF\xFF"
      "\x08\x07\x06\x05\x04\x03\x02\x01\x01\x00\x00\x00\x80\x3F\x00\x00\x00\x00\x00\x00\xF0\x3F\x03\x00\xE5"
      "\x89\x91",
      52);
  ASSERT_EQ(packet.body(), expected);

  NetPacket read = NetPacket::ToNP(expected);
  EXPECT_EQ(read.readChar(), -2);
  EXPECT_EQ(read.readUChar(), 254);
  EXPECT_EQ(read.readByte(), 1);
  EXPECT_EQ(read.readShort(), -2);
  EXPECT_EQ(read.readUShort(), 0xFFFE);
  EXPECT_EQ(read.readWord(), 0x0102);
  EXPECT_EQ(read.readInt(), -2);
  EXPECT_EQ(read.readUInt(), 0x01020304u);
  EXPECT_EQ(read.readInt64(), -2);
  EXPECT_EQ(read.readUInt64(), 0x0102030405060708u);
  EXPECT_TRUE(read.readBool());
  EXPECT_EQ(read.readFloat(), 1);
  EXPECT_EQ(read.readDouble(), 1);
  EXPECT_EQ(read.readString(), "剑");
  EXPECT_FALSE(read.failed());
  // All 52 bytes are used up, so this read gives 0 and marks the packet.
  EXPECT_EQ(read.readInt(), 0);
  EXPECT_TRUE(read.failed());
}

TEST(NetPacket, KeepsToTheBytesThatAreThere) {
  // The literal is split because the letters a and b would otherwise count as further digits of
  // the hex escape.
  NetPacket cut =
      NetPacket::ToNP(std::string("\xFF\xFF"
                                  "ab\x01",
                                  5));  // a text that claims 65,535 bytes
  EXPECT_EQ(cut.readString(), "");
  EXPECT_TRUE(cut.failed());
  EXPECT_EQ(cut.readChar(), 0) << "what stands behind the fault means nothing any more";

  NetPacket overlong(1, 1);
  // 65,536 bytes are one more than a length of two bytes can state.
  overlong.writeString(std::string(0x10000, 'a'));
  EXPECT_TRUE(overlong.failed());
}

TEST(NetPacket, MendsTextThatIsNoUtf8) {
  // The number of marks differs: two for the overlong pair, but one for the cut-off sign and one
  // for the three bytes of the surrogate. Whole characters beside the fault stay.
  const std::pair<std::string, std::string> cases[] = {
      {"a\xFF"
       "b",
       "a\uFFFDb"},
      {"\xE5\x89", "\uFFFD"},        // cut off
      {"\xC0\xAF", "\uFFFD\uFFFD"},  // overlong "/"
      {"\xED\xA0\x80", "\uFFFD"},    // a surrogate
      {"\xF0\x9F\x90\x89\x80", "🐉\uFFFD"},
  };
  for (const auto& [sent, shown] : cases) {
    NetPacket packet;
    packet.writeString(sent);
    EXPECT_EQ(NetPacket::ToNP(packet.body()).readString(), shown);
  }
}

using namespace Protos;

TEST(Schema, AMessageTravelsFieldByField) {
  const ServerInitBagItem bag{
      .type = 3,
      .totalCount = 1,
      .userItem_list = {
          {.baseData = {.guid = 5, .wItemId = 30310006, .count = 3}, .bapList = {1, -2}, .hole = {7}}}};
  NetPacket packet(ServerInitBagItem::KEY);
  Record::write(packet, bag);
  // Fields that were not set travel too, as zeros: six such bytes stand between the count 3 and
  // `bapList`. Each list starts with its size in four bytes, and its elements follow with nothing
  // between. 76 7E CE 01 is 30310006.
  EXPECT_EQ(packet.body(), std::string("\x03"
                                       "\x01\0\0\0"
                                       "\0\0\0\0"
                                       "\x01\0\0\0"
                                       "\x05\0\0\0\0\0\0\0"
                                       "\x76\x7E\xCE\x01"
                                       "\x03\0"
                                       "\0"
                                       "\0\0"
                                       "\0\0"
                                       "\0"
                                       "\x02\0\0\0"
                                       "\x01\0\0\0"
                                       "\xFE\xFF\xFF\xFF"
                                       "\x01\0\0\0"
                                       "\x07\0\0\0",
                                       53));

  Headless app;
  NetPacket arrived = NetPacket::ToNP(packet.body());
  const AnyRecord read = ProtoManager::createProto({9, 1}, arrived);
  ASSERT_TRUE(read.get<ServerInitBagItem>());
  EXPECT_EQ(*read.get<ServerInitBagItem>(), bag);
  EXPECT_FALSE(read.get<ServerAddItem>());
  EXPECT_EQ(Record::text(bag.userItem_list[0].baseData),
            "CommItemBaseData{.guid = 5, .wItemId = 30310006, .count = 3}");
}

TEST(Schema, AMessageCutShortKeepsWhatArrived) {
  const ServerNotifyItemProcessResult sent{
      .guid = 5, .moveType = 1, .result = 2, .desc = "ab", .type = 3, .bagType = 4};
  // The fields end at the bytes 8, 9, 10, 14, 15 and 16. At 7 even `guid` is incomplete and stays
  // 0. At 13 the length of `desc` and one letter have arrived, but a partial text is dropped
  // whole.
  const std::pair<std::size_t, ServerNotifyItemProcessResult> cases[] = {
      {7, {}},
      {9, {.guid = 5, .moveType = 1}},
      {13, {.guid = 5, .moveType = 1, .result = 2}},
      {15, {.guid = 5, .moveType = 1, .result = 2, .desc = "ab", .type = 3}},
      {16, sent},
  };
  NetPacket packet;
  Record::write(packet, sent);
  for (const auto& [size, expected] : cases) {
    NetPacket cut = NetPacket::ToNP(packet.body().substr(0, size));
    EXPECT_EQ(Record::read<ServerNotifyItemProcessResult>(cut), expected) << size;
    EXPECT_EQ(cut.failed(), size < 16) << size;
  }
}

TEST(Schema, ListsEndWhereTheirBytesDo) {
  const auto read = [](std::uint32_t count, int elements) {
    NetPacket packet;
    packet.writeUInt(count);
    for (int i = 0; i < elements; ++i) packet.writeInt(i);
    packet = NetPacket::ToNP(packet.body());
    const std::size_t size = Record::read<ServerCanAcceptList>(packet).qid_list.size();
    return std::pair(size, packet.failed());
  };
  EXPECT_EQ(read(3, 3), std::pair(std::size_t{3}, false));
  EXPECT_EQ(read(3, 2), std::pair(std::size_t{2}, true));
  EXPECT_EQ(read(4999, 4999), std::pair(std::size_t{4999}, false));
  // 4,999 elements are the most that are kept. One more leaves the list empty, although the packet
  // is not marked as failed.
  EXPECT_EQ(read(5000, 5000), std::pair(std::size_t{0}, false)) << "so long a list is taken for damaged";
}

TEST(Schema, APairOfNumbersFindsItsMessage) {
  Headless app;
  const auto name = [](MessageKey key) {
    NetPacket packet;
    // The packet is empty, but a known key still gives a record of its type; an unknown one gives
    // none.
    const AnyRecord message = ProtoManager::createProto(key, packet);
    return message ? (*message).type().name : std::string("none");
  };
  EXPECT_EQ(name({8, 3}), "ClientQuickFinish");  // one name in two systems
  EXPECT_EQ(name({29, 1}), "ClientQuickFinish");
  EXPECT_EQ(name({9, 9999}), "none");
  EXPECT_EQ(name({45, 1}), "none");
  // ClientUseItem is registered already under 9 and 16, and a key can be taken only once.
  EXPECT_THAT([] { ProtoManager::registProto(ClientUseItem::TYPE); },
              testing::ThrowsMessage<Error>("[ProtoManager] class duplicate, sysid:9, pid:16"));
}
