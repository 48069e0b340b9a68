#pragma once

#include <functional>
#include <string>

#include "engine/files/Json.h"

namespace standin {

/// A JSON file in the writable folder. It is replaced in one step, so a kill leaves the old or the new one.
class SaveFile {
 public:
  explicit SaveFile(std::string name) : name_(std::move(name)) {}

  /// Passes the content to `restore`. Returns false if there is no file, or if it is broken or `restore`
  /// throws `pv::Error`: then one line is logged and a copy is kept as "<name>.old". Throws if the file is
  /// there and can't be read, since starting over would replace it.
  bool load(const std::function<void(const pv::Json&)>& restore);
  /// Copies the file to "<name>.old".
  void keepCopy() const;
  /// Writes only if the content has changed. A file that `load` would refuse for its size replaces none.
  void store(const pv::Json& content);

 private:
  std::string name_, stored_;
  bool failing_ = false;
};

}  // namespace standin
