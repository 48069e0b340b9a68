// What happens to errors that nobody caught: they go to the log and to the back end, and in debug builds to
// the screen.
#pragma once

#include <functional>
#include <string>

namespace Interface2C {

/// From now on the errors of the running client come here.
void init();
/// Who shows them on the screen; none until then.
void setShow(std::function<void(const std::string& text)> show);

}  // namespace Interface2C
