// What screens ask of features that this world does not have: mounts, pets, fashion, marriage and so on.
//
// The questions to one feature are a struct in `gamebase/queries`. Its members are `Query`s, which answer no,
// none or 0 until somebody assigns a function:
//
//   featureQueries<MountQueries>().hasActivedByMountCode(code);                              // a screen
//   featureQueries<MountQueries>().hasActivedByMountCode = [](int code) { return code == 7; };  // a test
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Runtime.h"

template <class Signature>
class Query;

/// One question. Without a function it answers `Result{}`.
template <class Result, class... Args>
class Query<Result(Args...)> {
 public:
  Query& operator=(std::function<Result(Args...)> answer) {
    answer_ = std::move(answer);
    return *this;
  }
  /// The same answer for all arguments.
  void answer(Result result) {
    answer_ = [result = std::move(result)](Args...) { return result; };
  }
  Result operator()(Args... args) const { return answer_ ? answer_(args...) : Result{}; }

 private:
  std::function<Result(Args...)> answer_;
};

/// While this is on, every group answers as its `static Group sample()` does. The tooltip gallery uses it.
void useSampleQueries(bool on);
bool usesSampleQueries();

template <class Group>
Group& featureQueries() {
  if constexpr (requires { Group::sample(); }) {
    struct Samples {
      Group group = Group::sample();
    };
    if (usesSampleQueries()) return pv::moduleState<Samples>().group;
  }
  return pv::moduleState<Group>();
}
