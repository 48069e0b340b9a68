/*
 * Maps message keys to record types, filled from the schema files on first use, and reads incoming
 * packets by them.
 */
#include "proto/ProtoManager.h"

#include <map>

#include "engine/core/Base.h"
#include "engine/core/Runtime.h"
#include "engine/net/RecordType.h"

namespace ProtoManager {
namespace {

struct State {
  // Holds bare pointers, so a registered type must outlive this map.
  std::map<pv::MessageKey, const pv::RecordType*> types;

  State() {
    for (const pv::SchemaFile* file : pv::schemaFiles()) {
      for (const pv::RecordType* type : file->records) {
        // Records with the default key are left out; two of them would clash as duplicates.
        if (type->key != pv::MessageKey{}) add(*type);
      }
    }
  }
  void add(const pv::RecordType& type) {
    if (types.emplace(type.key, &type).second) return;
    throw pv::Error("[ProtoManager] class duplicate, sysid:" + std::to_string(type.key.system) +
                    ", pid:" + std::to_string(type.key.id));
  }
};

}  // namespace

pv::AnyRecord createProto(pv::MessageKey key, pv::NetPacket& packet) {
  const auto& types = pv::moduleState<State>().types;
  const auto type = types.find(key);
  // An unknown key gives an empty record and leaves the packet unread.
  return type == types.end() ? pv::AnyRecord{} : pv::Record::read(packet, *type->second);
}

void registProto(const pv::RecordType& type) { pv::moduleState<State>().add(type); }

}  // namespace ProtoManager
