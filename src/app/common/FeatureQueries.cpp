/*
 * Keeps the switch for sample answers and the replaceable `FeatureQueries` object in one module
 * state.
 */
#include "app/common/FeatureQueries.h"

#include "engine/core/Runtime.h"

namespace {

struct State {
  std::unique_ptr<FeatureQueries> queries = std::make_unique<FeatureQueries>();
  bool usesSamples = false;
};

}  // namespace

void useSampleQueries(bool on) { pv::moduleState<State>().usesSamples = on; }

bool usesSampleQueries() { return pv::moduleState<State>().usesSamples; }

const FeatureQueries& featureQueries() { return *pv::moduleState<State>().queries; }

// The old object dies here, and references from `featureQueries()` with it. `queries` must not be
// null, as that getter dereferences it.
void setFeatureQueries(std::unique_ptr<FeatureQueries> queries) {
  pv::moduleState<State>().queries = std::move(queries);
}
