// Debugging aids: log output in debug builds, stack traces, and node outlines.
#pragma once

#include <initializer_list>
#include <string>

#include "app/common/StringUtil.h"
#include "engine/scene/Node.h"

namespace Debug {

void print(std::initializer_list<StringUtil::Argument> values);
/// One frame per line, starting with the caller or `fromLevel` frames above it.
std::string getTraceback(int fromLevel = 0);
/// Draws the node's bounds, and a dot where its anchor lies.
void debugUI(const pv::Node::Ptr& node);

}  // namespace Debug

/// `print("role", id)`. A leading number is the line's type, which the setting `PRINT_TYPE` filters by.
template <class... Values>
void print(const Values&... values) {
  Debug::print({StringUtil::Argument(values)...});
}
