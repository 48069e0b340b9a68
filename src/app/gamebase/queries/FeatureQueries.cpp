/*
 * Keeps the sample switch in module state; featureQueries() reads it on each call.
 */
#include "app/gamebase/queries/FeatureQueries.h"

namespace {

struct State {
  bool usesSamples = false;
};

}  // namespace

void useSampleQueries(bool on) { pv::moduleState<State>().usesSamples = on; }

bool usesSampleQueries() { return pv::moduleState<State>().usesSamples; }
