// What screens ask of features that this world does not have: mounts, pets, fashion, marriage and so on.
//
// The questions to one feature are a struct in `common/queries`. Its members are `Query`s, which answer no,
// none or 0 until somebody assigns a function:
//
//   featureQueries<MountQueries>().hasActivedByMountCode(code);                              // a screen
//   featureQueries<MountQueries>().hasActivedByMountCode = [](int code) { return code == 7; };  // a test
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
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

struct DiscountCard {
  std::string name = {};
  int effect = 100;  // the price with it, in percent
  int itemCode = 0;
  bool isNoUsed = false;  // the entry for buying without a card
};

/// Every default is false, empty or 0. Add further queries here.
class FeatureQueries {
 public:
  virtual ~FeatureQueries() = default;

  virtual std::int64_t getGodShipAllFight() const { return 0; }
  virtual bool getIsHaveOneCanOperate() const { return false; }  // a god-hood upgrade is available
  virtual bool isGalaxyNeedInit() const { return false; }
  virtual bool isStarOpen() const { return false; }
  /// In the buy window's order; it preselects the last.
  virtual std::vector<DiscountCard> getDiscountCards() const { return {}; }
  virtual std::int64_t getGuildContribution() const { return 0; }
  virtual bool isCurUpgrade(std::string_view) const { return false; }  // of an activity, by its key
  virtual bool isMarry() const { return false; }
  virtual bool isInWedding() const { return false; }
};

const FeatureQueries& featureQueries();
/// For tests: replaces the answers.
void setFeatureQueries(std::unique_ptr<FeatureQueries> queries);
