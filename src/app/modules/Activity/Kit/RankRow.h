// The rows of toplists.
//
//   newRankRow({rankCell(80, 3), textCell(190, name), textCell(240, target), rewardCell(200, reward)});
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "config/GiftBags.h"
#include "engine/scene/Node.h"

namespace Proto::Public {
struct SPublicMiniPlayer;
}

struct RankCell {
  double width = 0;
  pv::Node::Ptr node;  // lies in the middle; null for an empty cell
};

/// The first three places have a badge.
RankCell rankCell(double width, int rank);
/// With a `note` there is a second, smaller line. Both are shown literally.
RankCell textCell(double width, const std::string& text, const std::string& note = {});
/// A player's photo, name and level. A record that holds only a name shows only that.
RankCell playerCell(double width, const Proto::Public::SPublicMiniPlayer& player);
/// Rewards, shrunk to fit. A `condition` that is not reached yet stands beside them. Give "" once it is, and
/// all rows begin below each other.
RankCell rewardCell(double width, const std::vector<Reward>& reward,
                    const std::optional<std::string>& condition = {});

/// As high as its cells need, above a thin line.
pv::Node::Ptr newRankRow(const std::vector<RankCell>& cells);
