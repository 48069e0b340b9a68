// The base of the pages of the activity window. Each registers itself in its own file:
//
//   class GoldHandLayer : public ActivityPage {
//    public:
//     using ActivityPage::ActivityPage;
//
//    private:
//     void setUp() override;    // builds the nodes
//     void refresh() override;  // shows the progress
//   };
//
//   ACTIVITY_PAGE(GoldHandLayer, {.activeTemplate = EActiveTemplate::EActiveTemplateGoldHand});
//
// docs/activities.md shows a whole page.
#pragma once

#include "app/gamebase/mvc/Component.h"
#include "app/modules/Activity/ActivityComs.h"
#include "app/modules/Activity/ActivityEvents.h"

class ActivityPage : public Component {
 public:
  explicit ActivityPage(ActivityPtr activity) : activity_(std::move(activity)) {}

 protected:
  ActivityPage(ActivityPtr activity, const char* layoutPath)
      : Component(layoutPath), activity_(std::move(activity)) {}

  /// Called at each showing. What it registers (listeners, timers) ends when another tab is selected.
  virtual void shown() {}
  /// Called when another tab is selected, when the window closes, and when the activity ends. May be called
  /// more than once.
  virtual void left() {}
  /// Called after `shown`, and whenever the progress of this activity has changed.
  virtual void refresh() {}

  const ActivityInfo& activity() const { return *activity_; }
  /// The activity for nodes that may outlive the next list of activities, such as rows.
  const ActivityPtr& shareActivity() const { return activity_; }
  const pv::Json& viewData() const { return activity_->viewData(); }
  const pv::Json& progress() const { return activity_->msg; }

  /// Claims a reward. `what` is the record that this kind of activity needs; null for none. The answer is a
  /// new progress, or a tip with the reason.
  void claim(const pv::Json& what = {}, const pv::OwnedCallback<>& onSuccess = {}) const;

  /// Like `owned`, for the answer to a draw: it also comes after the page was left or closed, so that the
  /// player hears what he has won. The waiting request keeps the page.
  template <class Function>
  auto lasting(Function function) {
    return answers_.owned(
        [this, page = shared_from_this(), function = std::move(function)](const auto&... answer) -> void {
          findActivity();
          function(answer...);
        });
  }

 private:
  void enterFinished() final;
  void exited() final;
  void onProgress(const Proto::Public::SActiveMsg& message);
  void update();
  bool findActivity();
  void showEnd();

  ActivityPtr activity_;
  pv::Owner answers_;
  bool wasShown_ = false;
  bool isTooLate_ = false;  // the activity had ended before it was first shown
};

/// Claims a reward for rows that are no page; see `ActivityPage::claim`.
void claimReward(EActiveType code, const pv::Json& what, const pv::OwnedCallback<>& onSuccess = {});
// Both leave the activities open.
/// Opens the recharge window, or the web page in its place.
void openRecharge();
/// Opens the shop, where players spend their diamonds.
void openShop();

/// For a window without pages: closes the module, and says so, when the activity ends.
void closeAtEnd(pv::Node& window, std::int64_t activityId);

/// Which activities a page is for.
struct ActivityPageKind {
  EActiveTemplate activeTemplate = {};
  std::vector<EActiveType> codes = {};             // default: all that have no page of their own
  bool (*accepts)(const ActivityInfo&) = nullptr;  // a further condition
  double height = ActivityComs::viewHeight;        // `listHeight` for a page with a long list
  bool asksProgress = true;                        // whenever its tab is selected
  std::vector<EActiveType> alsoAsks = {};          // further activities whose progress it shows
};

/// The window of activities that don't share one. It is chosen by the type, or by the template of one of its
/// activities.
struct ActivityWindowKind {
  std::string activityType = {};
  EActiveTemplate activeTemplate = {};
};

namespace ActivityPages {

struct Page {
  ActivityPageKind kind;
  std::shared_ptr<pv::Node> (*create)(const ActivityPtr& activity);
};
using CreateWindow = std::shared_ptr<pv::Node> (*)(const ActivityOpening& opening);

/// Null for an activity without a page.
const Page* find(const ActivityInfo& activity);
CreateWindow findWindow(const std::string& activityType, const std::vector<ActivityPtr>& activities);

struct Registration {
  explicit Registration(Page page);
  Registration(ActivityWindowKind kind, CreateWindow create);
};

template <class T>
std::shared_ptr<pv::Node> create(const ActivityPtr& activity) {
  return pv::make<T>(activity);
}

}  // namespace ActivityPages

#define ACTIVITY_PAGE(Name, ...)                         \
  static const ActivityPages::Registration pageOf##Name( \
      {ActivityPageKind __VA_ARGS__, ActivityPages::create<Name>})
/// `function` takes an `ActivityOpening` and returns the whole window. It closes the module itself.
#define ACTIVITY_WINDOW(function, ...) \
  static const ActivityPages::Registration windowOf##function(ActivityWindowKind __VA_ARGS__, function)
