/*
 * Copies a text out of the buffer, mending invalid UTF-8.
 */
#include "engine/net/Bytes.h"

#include "engine/core/Utf8.h"

namespace pv {

std::string Bytes::takeText(std::size_t size) { return mendUtf8(takeRaw(size)); }

}  // namespace pv
