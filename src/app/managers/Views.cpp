#include "app/managers/Views.h"

#include <initializer_list>

#include "app/gamebase/mvc/View.h"

namespace {

struct Row {
  UIMap viewPath;
  std::shared_ptr<View> (*make)();
};

constexpr std::initializer_list<Row> rows = {};

}  // namespace

std::shared_ptr<View> newView(UIMap viewPath) {
  for (const Row& row : rows)
    if (row.viewPath == viewPath) return row.make();
  return nullptr;
}
