// A full bag on the wire: by the tables of the schema, and by code written for it alone.
#include <benchmark/benchmark.h>

#include "engine/net/NetPacket.h"
#include "schema/binary/bag.h"

using namespace pv;
using namespace Protos;

namespace {

// Every fourth item has both lists filled, 50 of the 200, so full and empty lists are both
// measured. Fields that are not set here keep their defaults and are still written by hand below.
ServerInitBagItem fullBag() {
  ServerInitBagItem bag{.type = 0, .totalCount = 200};
  for (int i = 0; i < 200; ++i) {
    CommEquipData item{.baseData = {.guid = 1000 + i, .wItemId = 30310006, .count = 3, .color = 2},
                       .dura = 40,
                       .maxDura = 50};
    if (i % 4 == 0) {
      item.bapList = {1, 20, 2, 30};
      item.hole = {0, 7};
    }
    bag.userItem_list.push_back(item);
  }
  return bag;
}

// Nothing in the bytes names a field, so the order and width of these calls must match readByHand.
// Counting 1, 2, 4 and 8 bytes for char, short, int and int64, an item takes 28 bytes with empty
// lists and 52 with both filled.
void writeByHand(NetPacket& packet, const ServerInitBagItem& bag) {
  packet.writeUChar(bag.type);
  packet.writeInt(bag.totalCount);
  packet.writeInt(bag.startIdx);
  packet.writeUInt(static_cast<std::uint32_t>(bag.userItem_list.size()));
  for (const CommEquipData& item : bag.userItem_list) {
    packet.writeInt64(item.baseData.guid);
    packet.writeUInt(item.baseData.wItemId);
    packet.writeUShort(item.baseData.count);
    packet.writeUChar(item.baseData.color);
    packet.writeUShort(item.dura);
    packet.writeUShort(item.maxDura);
    packet.writeUChar(item.inlayCanCount);
    // The length goes ahead of the values even when it is 0, since the reader has no other way to
    // know where the list ends.
    packet.writeUInt(static_cast<std::uint32_t>(item.bapList.size()));
    for (const auto value : item.bapList) packet.writeInt(value);
    packet.writeUInt(static_cast<std::uint32_t>(item.hole.size()));
    for (const auto value : item.hole) packet.writeUInt(value);
  }
}

ServerInitBagItem readByHand(NetPacket& packet) {
  ServerInitBagItem bag;
  bag.type = packet.readUChar();
  bag.totalCount = packet.readInt();
  bag.startIdx = packet.readInt();
  // Resized to the count first, so that the loop fills the items in place without growing the
  // list.
  bag.userItem_list.resize(packet.readUInt());
  for (CommEquipData& item : bag.userItem_list) {
    item.baseData.guid = packet.readInt64();
    item.baseData.wItemId = packet.readUInt();
    item.baseData.count = packet.readUShort();
    item.baseData.color = packet.readUChar();
    item.dura = packet.readUShort();
    item.maxDura = packet.readUShort();
    item.inlayCanCount = packet.readUChar();
    item.bapList.resize(packet.readUInt());
    for (auto& value : item.bapList) value = packet.readInt();
    item.hole.resize(packet.readUInt());
    for (auto& value : item.hole) value = packet.readUInt();
  }
  return bag;
}

void bagWritten(benchmark::State& state) {
  const ServerInitBagItem bag = fullBag();
  for (auto _ : state) {
    // A new packet in each pass, so that no pass writes behind the bytes of the one before. The
    // writer by hand does the same, which puts its construction into both times.
    NetPacket packet(bag.KEY);
    Record::write(packet, bag);
    benchmark::DoNotOptimize(packet.body().data());
  }
}
void bagWrittenByHand(benchmark::State& state) {
  const ServerInitBagItem bag = fullBag();
  for (auto _ : state) {
    NetPacket packet(bag.KEY);
    writeByHand(packet, bag);
    benchmark::DoNotOptimize(packet.body().data());
  }
}

// The body comes from the schema's writer and feeds both readers, so readByHand has to follow the
// schema's layout too, not just that of writeByHand.
std::string fullBody() {
  NetPacket packet;
  Record::write(packet, fullBag());
  return packet.body();
}
void bagRead(benchmark::State& state) {
  const std::string body = fullBody();
  for (auto _ : state) {
    // Reading moves through the packet, so each pass starts again from the whole body; both
    // readers bear this cost.
    NetPacket packet = NetPacket::ToNP(body);
    benchmark::DoNotOptimize(Record::read<ServerInitBagItem>(packet));
  }
}
void bagReadByHand(benchmark::State& state) {
  const std::string body = fullBody();
  for (auto _ : state) {
    NetPacket packet = NetPacket::ToNP(body);
    benchmark::DoNotOptimize(readByHand(packet));
  }
}

BENCHMARK(bagWritten);
BENCHMARK(bagWrittenByHand);
BENCHMARK(bagRead);
BENCHMARK(bagReadByHand);

}  // namespace
