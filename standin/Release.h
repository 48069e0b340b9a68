// The resources of an update, as the back end offers them.
#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/files/Json.h"

class BackEnd;

class Release {
 public:
  struct File {
    std::string content;
    int package = 0;  // 0 and 1 come before the game starts, 2 and 3 while it is played
    int type = 0;     // 1 scripts, 4 travels as an archive, 5 the game can't go on without it
  };

  std::map<std::string, File> files;  // by path
  pv::Json version;                   // answers of `get_version` beyond those that follow from the files

  /// What a file such as release.json describes.
  static Release read(const std::string& path);

  std::string list() const;
  /// From now on clients are told of this one.
  void publish(BackEnd& backEnd) const;
  void publish(BackEnd& backEnd, const std::string& list) const;
};

/// An archive that holds these files.
std::string zipped(const std::map<std::string, std::string>& files);
