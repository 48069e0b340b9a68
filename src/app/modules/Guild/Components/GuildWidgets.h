// What several windows of the guild share.
#pragma once

#include "app/gamebase/mvc/LayoutTabs.h"
#include "app/modules/Guild/GuildCache.h"

namespace GuildWidgets {

inline constexpr LayoutTabs tabs(int count) {
  return {.prefix = "tab",
          .count = count,
          .dimCaption = "text_1",
          .brightCaption = "text_2",
          .dimPicture = "img_normal",
          .brightPicture = "img_selected"};
}

/// The colour of a price that the player can't pay.
inline constexpr pv::Color TOO_EXPENSIVE{0xff, 0x5a, 0x4a};

/// Empty for a post that nobody holds.
std::string postName(int post);
/// Whether the player may change the guild's notice and answer applications.
bool isOfficer(int post);
std::string approvalText(int approveLimit);

/// Each tap turns the arrow over. Upside down, the greatest come first.
void onSortTap(const Layout& ui, std::string_view arrow, std::function<void(SortDirection)> sort);

}  // namespace GuildWidgets
