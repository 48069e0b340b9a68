/*
 * Fills a `Condition` from three keys named like its fields.
 */
#include "config/Condition.h"

#include "config/Table.h"

void readFields(config::Fields& field, Condition& condition) {
  field("cond", condition.cond);
  field("id", condition.id);
  field("value", condition.value);
}
