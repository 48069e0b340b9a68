// The base kinds of both layers.
#pragma once

#include <map>
#include <string>

namespace schemac {

// `start` is C++ source text that Writer.cpp pastes behind ` = ` in a struct, so "0" becomes `=
// 0`. An empty one writes no initialiser, and the member gets what the default constructor of its
// type gives.
struct Kind {
  std::string cpp;
  int least;          // the fewest bytes it takes
  std::string start;  // empty: that of the C++ type
};

// Both tables are built on the first call, whichever layer it asks for, and live until the program
// ends, so callers may hold references into them. One name can differ between the layers: `byte`
// is unsigned in the binary one and signed in the remote one, and `bool` takes 2 bytes there but 1
// here.
inline const std::map<std::string, Kind>& kinds(bool remote) {
  static const std::map<std::string, Kind> binary = {
      {"char", {"std::int8_t", 1, "0"}},     {"uchar", {"std::uint8_t", 1, "0"}},
      {"byte", {"std::uint8_t", 1, "0"}},    {"short", {"std::int16_t", 2, "0"}},
      {"ushort", {"std::uint16_t", 2, "0"}}, {"word", {"std::uint16_t", 2, "0"}},
      {"int", {"std::int32_t", 4, "0"}},     {"uint", {"std::uint32_t", 4, "0"}},
      {"int64", {"std::int64_t", 8, "0"}},   {"uint64", {"std::uint64_t", 8, "0"}},
      {"bool", {"bool", 2, "false"}},        {"float", {"float", 4, "0"}},
      {"double", {"double", 8, "0"}},        {"string", {"std::string", 2, ""}},
      {"rest", {"pv::Raw", 0, ""}}};
  // Has to be declared before `distant`, whose rows copy it while they are built.
  static const std::string NO_ELEMENTS = "{{0, 0, 0, 0}}";  // the four bytes of their count
  static const std::map<std::string, Kind> distant = {{"byte", {"std::int8_t", 1, "0"}},
                                                      {"bool", {"bool", 1, "true"}},
                                                      {"short", {"std::int16_t", 2, "0"}},
                                                      {"int", {"std::int32_t", 4, "0"}},
                                                      {"long", {"std::int64_t", 8, "0"}},
                                                      {"float", {"float", 4, "0"}},
                                                      {"double", {"double", 8, "0"}},
                                                      {"string", {"std::string", 4, ""}},
                                                      {"date", {"std::int64_t", 8, "0"}},
                                                      {"record", {"pv::Raw", 0, ""}},
                                                      {"sequence", {"pv::Raw", 4, NO_ELEMENTS}},
                                                      {"dictionary", {"pv::Raw", 4, NO_ELEMENTS}}};
  return remote ? distant : binary;
}

}  // namespace schemac
