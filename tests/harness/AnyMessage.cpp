/*
 * Walks the description of a record type and writes a value to the offset of each field that is
 * sent. The two `fill` methods call each other for nested records, lists and dictionaries and
 * count the depth on the way. Choices come from `pick`, so the same seed and the same calls give
 * the same records. `filling_` keeps the mode of the latest `make` for the methods below it.
 */
#include "AnyMessage.h"

#include <limits>

using pv::Kind;

pv::AnyRecord AnyMessage::make(const pv::RecordType& type, Filling filling) {
  filling_ = filling;
  void* const record = type.create();
  if (filling != Filling::empty) fill(type, record, 0);
  return {type, record};
}

void AnyMessage::fill(const pv::RecordType& type, void* record, int depth) {
  for (const pv::Field& field : type.fields)
    if (!field.unsent) fill(field.type, static_cast<std::byte*>(record) + field.offset, depth);
}

void AnyMessage::fill(const pv::ValueType& type, void* value, int depth) {
  // From depth 3 on nothing gets elements, since `pick(1)` is 0; this ends the descent in types
  // whose lists contain themselves. An extreme filling allows up to 39 elements at depth 1;
  // otherwise there are 3 at most.
  const std::size_t length = pick(depth > 2 ? 1 : depth == 1 && filling_ == Filling::extreme ? 40 : 4);
  switch (type.kind) {
    case Kind::I8:
      return number<std::int8_t>(value);
    case Kind::U8:
      return number<std::uint8_t>(value);
    case Kind::I16:
      return number<std::int16_t>(value);
    case Kind::U16:
      return number<std::uint16_t>(value);
    case Kind::I32:
      return number<std::int32_t>(value);
    case Kind::U32:
      return number<std::uint32_t>(value);
    case Kind::I64:
      return number<std::int64_t>(value);
    case Kind::U64:
      return number<std::uint64_t>(value);
    case Kind::F32:
      return number<float>(value);
    case Kind::F64:
      return number<double>(value);
    case Kind::Bool:
      *static_cast<bool*>(value) = pick(2);
      return;
    case Kind::Text:
      *static_cast<std::string*>(value) = text();
      return;
    case Kind::Raw:
      static_cast<pv::Raw*>(value)->bytes = text();
      return;
    case Kind::Enum: {
      const auto& members = type.names->members;
      const std::int32_t member = members.empty() ? 0 : members[pick(members.size())].value;
      // Copies only as many bytes as the enum has. On a little-endian machine these are the low
      // ones, so a member 5 stays 5 in a single byte.
      std::memcpy(value, &member, type.names->size);
      return;
    }
    case Kind::Record:
      return fill(*type.record, value, depth + 1);
    case Kind::List: {
      auto* element = static_cast<std::byte*>(type.list->create(value, length));
      for (std::size_t i = 0; i < length; ++i, element += type.list->stride)
        fill(type.list->element, element, depth + 1);
      return;
    }
    case Kind::BoolList:
      static_cast<std::vector<bool>*>(value)->assign(length, true);
      return;
    case Kind::Dictionary:
      for (std::size_t i = 0; i < length; ++i)
        type.dictionary->add(value, [&](void* key, void* entry) {
          fill(type.dictionary->key, key, depth + 1);
          fill(type.dictionary->value, entry, depth + 1);
        });
      return;
  }
}

template <class Number>
void AnyMessage::number(void* value) {
  using Limits = std::numeric_limits<Number>;
  // For an unsigned type -1 wraps to the maximum and the lowest value is 0, so only two different
  // ends remain.
  const Number ends[] = {Limits::lowest(), Limits::max(), static_cast<Number>(-1), 0};
  // Ids are cut to the width of the field: 30000301 becomes 173 in a `std::uint8_t`. `ids` must
  // not be empty, since `pick(0)` divides by zero.
  const bool end = filling_ == Filling::extreme || pick(8) == 0;
  *static_cast<Number*>(value) =
      end ? ends[pick(std::size(ends))] : static_cast<Number>(pick(2) ? pick(10) : ids[pick(ids.size())]);
}

std::string AnyMessage::text() {
  if (!texts.empty() && pick(2)) return texts[pick(texts.size())];
  const std::string odd[] = {"",
                             "石头",
                             "7",
                             "-1",
                             "99999999999999999999",
                             "%s%d%n",
                             "<font style={color='#",
                             "{\"a\":[1,null,{}]}",
                             "1#2,3,4#",
                             "../../x",
                             "\xff\xfe\n\t",
                             std::string(filling_ == Filling::extreme ? 2000 : 100, 'w')};
  return odd[pick(std::size(odd))];
}
