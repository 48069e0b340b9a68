/*
 * Reads a requirement from the keys cond, id and value.
 */
#include "config/Cond.h"

#include "config/Table.h"

void readFields(config::Fields& field, Cond& condition) {
  field("cond", condition.cond);
  field("id", condition.id);
  field("value", condition.value);
}
