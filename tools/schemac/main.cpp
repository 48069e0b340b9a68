// schemac SCHEMA OUT: compiles the texts below the folder SCHEMA to C++ below OUT. Files that stay the same
// are not touched, so that only what names a changed one is built again.
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "Schema.h"

namespace fs = std::filesystem;

namespace {

std::string textOf(const fs::path& path) {
  std::ostringstream text;
  text << std::ifstream(path, std::ios::binary).rdbuf();
  return text.str();
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "schemac SCHEMA OUT\n";
    return 2;
  }
  const fs::path schema = arguments[1], out = arguments[2];
  std::map<std::string, std::string> sources;
  for (const auto& entry : fs::recursive_directory_iterator(schema)) {
    if (entry.path().extension() == ".schema")
      sources[entry.path().lexically_relative(schema).generic_string()] = textOf(entry.path());
  }
  const schemac::Result result = schemac::compile(sources);
  for (const std::string& fault : result.faults)
    std::cerr << (schema.filename() / fault).generic_string() << "\n";
  for (const auto& [path, text] : result.files) {
    if (fs::exists(out / path) && textOf(out / path) == text) continue;
    fs::create_directories((out / path).parent_path());
    std::ofstream(out / path, std::ios::binary) << text;
  }
  return result.faults.empty() ? 0 : 1;
}
