/*
 * Finds the running app's artist, and throws when there is none.
 */
#include "engine/draw/Artist.h"

#include "engine/core/App.h"

namespace pv {

const Artist& Artist::current() {
  const Artist* artist = App::current().options().artist;
  if (!artist) throw Error("the app has no artist");
  return *artist;
}

}  // namespace pv
