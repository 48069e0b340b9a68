/*
 * Takes a stack trace in two steps: here() stores bare return addresses, and frames() later looks
 * up the module and symbol of each and formats them as text.
 */
#include "engine/core/Traceback.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <memory>

namespace pv {

Traceback Traceback::here(int skip) {
  std::array<void*, 48> places;
  const int count = backtrace(places.data(), static_cast<int>(places.size()));
  Traceback traceback;
  // The extra 1 drops here() itself; the min keeps the range valid when the stack is shorter than
  // `skip`.
  traceback.places_.assign(places.begin() + std::min(skip + 1, count), places.begin() + count);
  return traceback;
}

std::vector<std::string> Traceback::frames() const {
  std::vector<std::string> frames;
  for (void* returnAddress : places_) {
    void* const place = static_cast<char*>(returnAddress) - 1;  // in the call, not after it
    Dl_info info{};
    dladdr(place, &info);
    const std::string file = info.dli_fname ? info.dli_fname : "?";
    // Counted from the module's load address, so it doesn't change with the place where the module
    // is loaded.
    const auto offset =
        reinterpret_cast<std::uintptr_t>(place) - reinterpret_cast<std::uintptr_t>(info.dli_fbase);
    std::string function = info.dli_sname ? info.dli_sname : "";
    // Null for a name that isn't mangled, such as a C function's, which is then kept as it is.
    const std::unique_ptr<char, void (*)(void*)> plain(
        abi::__cxa_demangle(function.c_str(), nullptr, nullptr, nullptr), std::free);
    if (plain) function = plain.get();
    std::array<char, 24> number;
    std::snprintf(number.data(), number.size(), "0x%llx", static_cast<unsigned long long>(offset));
    frames.push_back("[" + file.substr(file.rfind('/') + 1) + "]:" + number.data() + " in function \"" +
                     function + "\"");
  }
  return frames;
}

}  // namespace pv
