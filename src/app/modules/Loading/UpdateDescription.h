// The texts of the update: results by their code, and what stands on its screen.
#pragma once

#include <string>

/// Empty for an unknown number. In texts of dialogs a heading goes before the "#".
std::string UpdateDescription(int number);
