// The handler of uncaught errors: logs them, reports them to the back end, and in debug builds shows them.
#pragma once

#include <functional>
#include <string>

namespace Interface2C {

/// Installs the error handler in the running client.
void init();
/// Sets the callback that displays errors. Without one they are only logged and reported.
void setShow(std::function<void(const std::string& text)> show);

}  // namespace Interface2C
