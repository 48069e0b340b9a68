/*
 * Indexes the operations of all schema files by number when its state is built, and answers
 * lookups from that table without owning them.
 */
#include "RMIEngine/RMIInfo.h"

#include <unordered_map>

#include "engine/core/Runtime.h"

namespace RMIInfo {
namespace {

struct State {
  std::unordered_map<int, const pv::Operation*> operations;

  State() {
    for (const pv::SchemaFile* file : pv::schemaFiles()) {
      // If two operations share a number, the later one replaces the earlier.
      for (const pv::Operation* operation : file->operations) operations[operation->number] = operation;
    }
  }
};

}  // namespace

const pv::Operation* find(int number) {
  const auto& operations = pv::moduleState<State>().operations;
  const auto operation = operations.find(number);
  return operation == operations.end() ? nullptr : operation->second;
}

}  // namespace RMIInfo
