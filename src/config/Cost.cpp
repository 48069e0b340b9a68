/*
 * Reads a price or award from type, id and count.
 */
#include "config/Cost.h"

#include "config/Table.h"

void readFields(config::Fields& field, Cost& cost) {
  field("type", cost.type);
  field("id", cost.id);
  field("count", cost.count);
}
