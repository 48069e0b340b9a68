#pragma once

#include <string>
#include <vector>

/// How a feature explains one of its functions in a tooltip: a title, a table of two columns, and a note.
struct InfoPanel {
  struct Row {
    std::string key, value;
  };

  std::string title = {};
  std::vector<Row> rows = {};
  std::string note = {};  // markup
};
