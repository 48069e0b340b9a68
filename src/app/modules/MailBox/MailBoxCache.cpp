/*
 * Looks up and changes the stored mails by id. An id that is not in the list is no error: a search
 * gives null, and a change does nothing.
 */
#include "app/modules/MailBox/MailBoxCache.h"

#include <algorithm>

// The pointer leads into `mails_`. It holds only until the list is replaced or a mail is erased,
// so use it at once or copy the mail.
const MailBoxCache::Mail* MailBoxCache::find(std::int64_t mailId) const {
  const auto found = std::ranges::find(mails_, mailId, &Mail::id);
  return found == mails_.end() ? nullptr : &*found;
}

bool MailBoxCache::hasMailUnReadOrAttached() const {
  return std::ranges::any_of(mails_,
                             [](const Mail& mail) { return !isRead(mail) || !mail.attach_list.empty(); });
}

void MailBoxCache::upDeleteMailData(std::int64_t mailId) {
  std::erase_if(mails_, [=](const Mail& mail) { return mail.id == mailId; });
}

// Only the status changes; the attachments stay as they were. It is narrowed to eight bits, so it
// must lie between 0 and 255.
void MailBoxCache::setStatus(std::int64_t mailId, int status) {
  for (Mail& mail : mails_)
    if (mail.id == mailId) mail.status = static_cast<std::uint8_t>(status);
}
