#include "app/common/FeatureQueries.h"

#include "engine/core/Runtime.h"

namespace {

struct State {
  std::unique_ptr<FeatureQueries> queries = std::make_unique<FeatureQueries>();
};

}  // namespace

const FeatureQueries& featureQueries() { return *pv::moduleState<State>().queries; }

void setFeatureQueries(std::unique_ptr<FeatureQueries> queries) {
  pv::moduleState<State>().queries = std::move(queries);
}
