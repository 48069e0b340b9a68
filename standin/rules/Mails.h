// The mailboxes of the roles.
#pragma once

#include <string>
#include <vector>

#include "Role.h"
#include "config/Cost.h"
#include "config/GiftBags.h"

namespace standin {

struct MailItem {
  int id = 0;
  std::int64_t count = 1;
  SAVED(MailItem, id, count);
};

struct Mail {
  std::int64_t id = 0;  // `sendMail` sets it
  std::string sender, title, text;
  std::vector<MailItem> items;  // once all are taken, the mail is gone
  bool isRead = false;
  SAVED(Mail, id, sender, title, text, items, isRead);
};

/// A mail carries money as the item that stands for it.
std::vector<MailItem> toAttachments(const std::vector<Reward>& rewards);
/// Puts a mail on top of the role's mailbox, whether it is online or not. If one that says the same still
/// holds items there, those of the new one are added to it. Of the letters without items the last hundred
/// are kept.
void sendMail(Role& role, Mail mail);
/// The same for news without items that somebody can repeat at will: they take the place of those that say
/// the same, and push out no other letter.
void sendNews(Role& role, Mail mail);
/// Puts awards into the role's bags, and the items that find no room there into this mail.
void storeOrMail(Role& role, const std::vector<Cost>& awards, Mail mail);
const std::vector<Mail>& mailsOf(Role& role);

}  // namespace standin
