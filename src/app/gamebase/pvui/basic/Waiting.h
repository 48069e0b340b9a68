// Modal overlays: the spinner shown while waiting for the server, and message boxes.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/scene/Node.h"

namespace PVUI {

/// Blocks all touches, those of fingers that are down too, until `closeWaiting` with the same id, or until
/// the server has not answered for ten seconds. A second call with that id only begins these anew.
void showWaiting(const Key& eventId, const std::string& text = {});
void closeWaiting(const Key& eventId);
/// Closes all spinners, for example after a lost connection.
void closeAllWaiting();

struct TipsWindowParams {
  Text text = "";                     // markup
  int btnNum = 1;                     // 2 adds a cancel button
  pv::OwnedCallback<> callfunc = {};  // called on confirm
  pv::OwnedCallback<> cancelfunc = {};
  bool notClose = false;                      // stays open after confirm
  std::string leftText = {}, rightText = {};  // instead of "cancel" and "confirm"
  bool isNotBlack = false;                    // does not darken the screen
};
/// A modal message box. Removing the node closes it, and so does the end of a callback's owner.
pv::Node::Ptr tipsWindowShow(const TipsWindowParams& msg);

struct HeroRecruitParams {
  std::string text = {};
  std::int64_t moduleId = 0;  // the model; 0: none
  std::string name = {};
};
/// Announces a new companion. Any touch closes it.
pv::Node::Ptr tipHeroRecruit(const HeroRecruitParams& msg);

}  // namespace PVUI
