/*
 * Turns posts and approval settings into texts and gives sort arrows their behaviour, for the
 * guild's windows.
 */
#include "app/modules/Guild/Components/GuildWidgets.h"

#include "app/common/langReader.h"
#include "engine/widgets/Widget.h"

using langReader::getString;

namespace GuildWidgets {

std::string postName(int post) {
  switch (static_cast<GuildPost>(post)) {
    case GuildPost::member:
      return getString(2082108);  // member
    case GuildPost::deputyLeader:
      return getString(2082107);  // deputy
    case GuildPost::leader:
      return getString(2082106);  // leader
  }
  return "";
}

// Relies on posts being numbered by rank.
bool isOfficer(int post) { return post >= static_cast<int>(GuildPost::deputyLeader); }

std::string approvalText(int approveLimit) {
  return getString(approveLimit == 1 ? 2082113 : 2082114);  // by approval, or at once
}

void onSortTap(const Layout& ui, std::string_view arrow, std::function<void(SortDirection)> sort) {
  // The arrow's rotation is the only record of the direction: from 0 a tap turns it to 180 and
  // sorts descending, and the next turns it back and sorts ascending.
  ui.onTap(arrow, [node = ui.get(arrow).get(), sort = std::move(sort)] {
    const bool isUpsideDown = node->getRotation() == 0;
    node->setRotation(isUpsideDown ? 180 : 0);
    sort(isUpsideDown ? SortDirection::descending : SortDirection::ascending);
  });
}

}  // namespace GuildWidgets
