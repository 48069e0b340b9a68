/*
 * Reads the table of schools and finds a row by its id, which is the career number.
 */
#include "config/Careers.h"

#include "config/Table.h"

static void readFields(config::Fields& field, Career& row) {
  field("id", row.id);
  field("actorName", row.actorName);
  field("sect", row.sect);
  field("male", row.male);
  field("attackDistance", row.attackDistance);
}

namespace t_career {

const Career* find(int career) { return config::table<Career>().find(career); }

}  // namespace t_career
