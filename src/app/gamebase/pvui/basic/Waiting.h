// What keeps the player from going on: a wheel that turns until an answer comes, and boxes that want one.
#pragma once

#include "app/gamebase/pvui/Style.h"
#include "engine/scene/Node.h"

namespace PVUI {

/// Blocks all touches until `closeWaiting` with the same id. A second call changes nothing.
void showWaiting(const Key& eventId, const std::string& text = {});
void closeWaiting(const Key& eventId);
/// For when no answer can come any more.
void closeAllWaiting();

struct TipsWindowParams {
  Text text = "";                       // markup
  int btnNum = 1;                       // 2: one to cancel, too
  std::function<void()> callfunc = {};  // confirmed
  std::function<void()> cancelfunc = {};
  bool notClose = false;                      // it stays when it is confirmed
  std::string leftText = {}, rightText = {};  // instead of "cancel" and "confirm"
  bool isNotBlack = false;                    // does not darken the screen
};
/// A box that must be answered first. Removing the node closes it.
pv::Node::Ptr tipsWindowShow(const TipsWindowParams& msg);

struct HeroRecruitParams {
  std::string text = {};
  std::int64_t moduleId = 0;  // the model; 0: none
  std::string name = {};
};
/// A companion has joined; any touch closes it.
pv::Node::Ptr tipHeroRecruit(const HeroRecruitParams& msg);

}  // namespace PVUI
