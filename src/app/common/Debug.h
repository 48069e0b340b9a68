// Help for developers: lines in the log of a debug build, call stacks, and the outlines of nodes.
#pragma once

#include <initializer_list>
#include <string>

#include "app/common/StringUtil.h"
#include "engine/scene/Node.h"

namespace Debug {

void print(std::initializer_list<StringUtil::Argument> values);
/// A frame for each line, beginning with the caller, or `fromLevel` frames further out.
std::string getTraceback(int fromLevel = 0);
/// Draws the node's bounds, and a dot where its anchor lies.
void debugUI(const pv::Node::Ptr& node);

}  // namespace Debug

/// `print("role", id)`. A number in front says whose line it is; the setting `PRINT_TYPE` picks out those of
/// one.
template <class... Values>
void print(const Values&... values) {
  Debug::print({StringUtil::Argument(values)...});
}
