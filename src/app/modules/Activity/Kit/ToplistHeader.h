// The head of a toplist's page, and what its first place earns beside the reward.
#pragma once

#include "app/common/HtmlUtil.h"
#include "app/gamebase/pvui/basic/Box.h"
#include "app/modules/Activity/ActivityInfo.h"

/// A line in several art fonts: each run is a text with its font.
pv::Node::Ptr newArtLine(const std::vector<HtmlUtil::BMFData>& runs, pv::Point place = {});

struct ToplistHeaderParams {
  double height = 160;
  std::string src = "desc2";              // the background, of the group of activities
  std::string title = {}, titleSrc = {};  // a text or a picture; default: the activity's name
  int conditionId = 0;                    // the text that tells what the extra reward needs; 0 hides it
  bool hasModel = false;                  // the page shows that reward beside the list
};

/// The name of the toplist, the time left, and what the first place earns in addition: a title that floats
/// over a glow. A tap on it explains the item.
pv::Node::Ptr newToplistHeader(const ActivityInfo& activity, const ToplistHeaderParams& params = {});

/// The look that the first place earns in addition, on a figure. Null without one.
pv::Node::Ptr newToplistModel(const ActivityInfo& activity);

struct ActivityTitleParams {
  double x = 0, y = 0;
  pv::Point anchorPoint = PVUI::POINT_CENTER;
  std::string text = {};
};
/// A yellow text between two ornaments.
class ActivityTitle : public PVUI::Box {
 public:
  explicit ActivityTitle(const ActivityTitleParams& params);
  void build() override;
  void setString(const std::string& text);

 private:
  std::string text_;
};
std::shared_ptr<ActivityTitle> createActivityTitle(const ActivityTitleParams& params);
