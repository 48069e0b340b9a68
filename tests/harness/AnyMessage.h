// Fills records of any type with what a server might send by mistake.
#pragma once

#include <cstring>
#include <random>

#include "engine/net/RecordType.h"

enum class Filling {
  empty,    // as if every field were missing
  extreme,  // the ends of the ranges
  random    // small numbers and ids that exist, mixed with the others
};

class AnyMessage {
 public:
  explicit AnyMessage(unsigned seed) : random_(seed) {}
  pv::AnyRecord make(const pv::RecordType& type, Filling filling);
  /// A number below `count`.
  std::size_t pick(std::size_t count) { return random_() % count; }

  /// Ids that exist: codes, kinds of money, models, items, monsters, scenes and skills of the sample world.
  std::vector<std::int64_t> ids = {40, 100, 1001, 1004, 1011, 2000, 11121, 35001, 30000301};
  std::vector<std::string> texts;  // that mean something to the receiver

 private:
  void fill(const pv::RecordType& type, void* record, int depth);
  void fill(const pv::ValueType& type, void* value, int depth);
  template <class Number>
  void number(void* value);
  std::string text();

  std::mt19937 random_;
  Filling filling_ = Filling::empty;
};
