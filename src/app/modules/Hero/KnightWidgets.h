// What the screens that list or train knights have in common.
#pragma once

#include <functional>
#include <string>

#include "app/gamebase/mvc/Layout.h"

struct KnightRow;

struct KnightCellParams {
  pv::Point centre;  // of the head
  bool isKnown = true;
  bool isGreyed = false;  // not recruited
  bool isInFormation = false;
  std::function<void()> onTap;
};
/// A head with its name below, or a question mark. It is named "knight_<id>", and its node "mark" is hidden.
Layout newKnightCell(const KnightRow& knight, const KnightCellParams& params);

/// A knight's model on its feet. It is black for one whom the player has not met.
pv::Node::Ptr newKnightFigure(int modelId, bool isKnown, double scale);

/// Fills the bar and the labels "min_friend" and "max_friend".
void showProgress(const Layout& ui, std::string_view bar, double value, double needed);
