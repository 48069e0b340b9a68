// The keys of a timeline, as read from its file.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Ease.h"

namespace pv {

class XmlFile;

struct TimelineData {
  struct Key {
    int frame;
    double value;
    std::string text;  // of `src`
    Ease::Curve ease;
  };
  struct Track {
    std::string node;  // empty: the node that runs the timeline
    std::string property;
    std::vector<Key> keys;
  };
  struct Event {
    int frame;
    std::string text;
  };
  int frames = 1;
  std::vector<Track> tracks;
  std::vector<Event> events;

  /// Parses the file's <timeline>. Throws `Error` with file and line.
  explicit TimelineData(const XmlFile& file);
};

}  // namespace pv
