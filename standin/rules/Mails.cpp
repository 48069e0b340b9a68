/*
 * Keeps a saved mailbox for each role, fills it from the game's rules and hands out the
 * attachments. Mail comes in through `sendMail`, which either puts it on top or adds its items to
 * a waiting mail with the same words; `sendNews` and `storeOrMail` end there too. Items go out
 * through `unpack`, which `takeItems` uses for one mail and `takeAll` for the whole box. The order
 * of the vector, newest first, matters for what the client is shown and for which old letters are
 * dropped.
 */
#include "rules/Mails.h"

#include <algorithm>
#include <ranges>

#include "Rules.h"
#include "app/gamedefine/server/RuleDef.h"
#include "config/Consts.h"
#include "rules/guild/Guilds.h"
#include "schema/binary/mail.h"
#include "schema/remote/gamedef.h"

using Proto::Public::EReward;

namespace standin {
namespace {

constexpr std::size_t SHOWN_MAILS = 1000;  // older ones follow once there is room
constexpr int KEPT_NOTES = 100;            // letters without items
constexpr const char* NO_ROOM = "背包放不下了，其余的附件还在信里";

struct Mailbox {
  std::vector<Mail> mails;  // the newest first
  SAVED(Mailbox, mails);
};

std::vector<Mail>& mailboxOf(Role& role) { return role.state<Mailbox>().mails; }

// Refuses if the mail is gone. The reference points into the vector, so it must not be used after
// a mail has been added or removed.
Mail& mailOf(Role& role, std::int64_t id) {
  const auto mail = std::ranges::find(mailboxOf(role), id, &Mail::id);
  require(mail != mailboxOf(role).end(), "这封邮件已经不在了");
  return *mail;
}

std::uint8_t statusOf(const Mail& mail) { return mail.isRead ? MAIL_READ : MAIL_UNREAD; }

void sendList(Role& role) {
  ServerGetMailList list;
  for (const Mail& mail : mailboxOf(role) | std::views::take(SHOWN_MAILS)) {
    list.mail_list.push_back({.id = mail.id,
                              .title = mail.title,
                              .contents = mail.text,
                              .sendName = mail.sender,
                              .status = statusOf(mail)});
    // Only the id of each item is passed on here, not its count.
    for (const MailItem& one : mail.items)
      list.mail_list.back().attach_list.push_back({static_cast<std::uint32_t>(one.id)});
  }
  role.send(list);
  if (mailboxOf(role).size() > SHOWN_MAILS) role.send(ServerMailBoxFull{});
}

/// Whether a mail says the same as one that still waits, such as the reward of another week. Who comes back
/// after months would else find a heap of them. Without items there is nothing to add up: a letter that tells
/// of money would hide the next.
bool canJoin(const Mail& mail, const Mail& waiting) {
  return !mail.items.empty() && !waiting.items.empty() && mail.sender == waiting.sender &&
         mail.title == waiting.title && mail.text == waiting.text;
}

/// Others could fill the world with such letters.
void forgetOldNotes(std::vector<Mail>& mails) {
  int notes = 0;
  // Mails with items fail the first test and are not counted. As the newest come first, the 101st
  // letter without items and those behind it go. The counter is captured by reference, so copies
  // of the predicate share it.
  std::erase_if(mails, [&](const Mail& mail) { return mail.items.empty() && ++notes > KEPT_NOTES; });
}

void add(std::vector<MailItem>& items, const MailItem& added) {
  const auto same = std::ranges::find(items, added.id, &MailItem::id);
  if (same == items.end())
    items.push_back(added);
  else
    same->count += added.count;
}

void remove(Role& role, std::int64_t id) {
  std::erase_if(mailboxOf(role), [=](const Mail& mail) { return mail.id == id; });
}

// Turns attachments back into awards: an item that stands for money becomes that money again, the
// reverse of `toAttachments`. `unpack` matches award and item by index, so there must be one award
// for each item, in the same order.
std::vector<Cost> awardsIn(const Mail& mail) {
  std::vector<Reward> rewards;
  for (const auto& [id, count] : mail.items) {
    const auto& money = consts().moneyItems;
    const auto kind = std::ranges::find(money, id, &std::pair<const int, int>::second);
    rewards.push_back({kind == money.end() ? number(EReward::ERewardItem) : kind->first, id, count});
  }
  return toAwards(rewards);
}

ServerReadMail read(Role& role, const ClientReadMail& request) {
  mailOf(role, request.mailId).isRead = true;
  return {request.mailId, MAIL_READ};
}

ServerDeleteMail discard(Role& role, const ClientDeleteMail& request) {
  // Checked before the removal, since deleting the mail would take its items along.
  require(mailOf(role, request.mailId).items.empty(), "请先收下附件");
  remove(role, request.mailId);
  return {request.mailId};
}

/// Gives as much as the bag has room for. The rest stays in the mail, which may hold more pieces than any
/// bag. Returns whether that was all.
bool unpack(Role& role, std::int64_t id) {
  std::vector<Cost> awards = awardsIn(mailOf(role, id));
  for (std::size_t i = 0; i < awards.size(); ++i) {
    Cost& award = awards[i];
    if (!tryToGive(role, award)) {
      // The whole award did not fit, so it is cut to the number of free places, as if each piece
      // needed its own. With 10 pieces, a capacity of 50 and 46 stacks, 4 are tried and 6 stay in
      // the mail.
      award.count = std::min<std::int64_t>(award.count, capacityOf(role) - std::ssize(bagOf(role).stacks));
      if (!tryToGive(role, award)) award.count = 0;
    }
    // Subtracts what was really given, which is 0 if the second try failed as well. The mail is
    // looked up by id again, so no reference is held while items are given.
    mailOf(role, id).items[i].count -= award.count;
  }
  tellGains(role, awards);
  std::vector<MailItem>& items = mailOf(role, id).items;
  // Used up items are erased only after the loop, because erasing earlier would shift the indexes
  // that tie them to the awards.
  std::erase_if(items, [](const MailItem& one) { return one.count == 0; });
  return items.empty();
}

ServerGetMailItem takeItems(Role& role, const ClientGetMailFile& request) {
  require(!mailOf(role, request.mailId).items.empty(), "这封邮件没有附件");
  if (!unpack(role, request.mailId)) {
    sendList(role);
    // With an answer the window shows the new list.
    refuse(ServerReadMail{request.mailId, statusOf(mailOf(role, request.mailId))}, NO_ROOM);
  }
  remove(role, request.mailId);
  return {request.mailId};
}

/// A mail that was not read stays without its items, but counts as read. The client shows the new list with
/// the answer that follows it.
void takeAll(Role& role, const ClientGetAllMailItem&) {
  std::int64_t lastTaken = 0;
  bool hadRoom = true;
  // A copy, because `remove` changes the mailbox during the loop. Only the id, the read mark and
  // whether there were items are taken from it; `unpack` works on the real mail.
  const std::vector<Mail> mails = mailboxOf(role);
  for (const Mail& mail : mails) {
    if (mail.items.empty()) continue;
    if (!unpack(role, mail.id)) {
      hadRoom = false;
      continue;
    }
    if (mail.isRead)
      remove(role, mail.id);
    else
      mailOf(role, mail.id).isRead = true;
    lastTaken = mail.id;
  }
  sendList(role);
  role.send(ServerGetAllMailItem{lastTaken, MAIL_READ});
  // The list and the answer are sent first, so the client sees what was taken even when a refusal
  // follows. Lack of room is tested first, because it can also be why nothing was taken.
  require(hadRoom, NO_ROOM);
  require(lastTaken != 0, "没有可以领取的附件");
}

void deliverLetter(Role& role, const GuildLetter& letter) {
  sendMail(role, {.sender = letter.sender, .title = letter.title, .text = letter.text});
  role.tip(letter.sender == role.name() ? "邮件已发给全帮" : letter.sender + "给全帮发了一封邮件");
}

void welcome(Role& role, const RoleCreated&) {
  // Any mail in the box, whatever its kind, keeps the welcome from being sent.
  if (role.account.empty() || role.place.firstLogin == 0 || !mailsOf(role).empty()) return;
  sendMail(role, {.sender = "村长杜守田",
                  .title = "初到柳汀村",
                  .text = "欢迎来到柳汀村。渡口风大，先喝碗热茶。一点干粮，路上吃。",
                  .items = {{20301, 1}}});
}

void giveDemoMails(Role& role, const DemoRoleCreated&) {
  // A single mail, such as the one from `welcome`, does not prevent these. Each letter goes on top
  // of the one before, so the last one sent here is shown first.
  if (mailsOf(role).size() > 1) return;
  sendMail(role, {.sender = "石老橹",
                  .title = "船钱",
                  .text = "上回的船钱你给多了，我记着呢。下回过河不收你的。",
                  .isRead = true});
  sendMail(role, {.sender = "账房钱拢",
                  .title = "汀上会的年礼",
                  .text = "帮里分年礼，你那一份在这儿。点清楚了再收，离了柜台概不负责。",
                  .items = {{30000301, 10}, {20123, 2}, {25120, 1}}});
  sendMail(role, {.sender = "孟添香",
                  .title = "庙会",
                  .text = "初一的庙会热闹极了，灯笼从我门前挂到了渡口。你没来，点心我替你吃了。"});
  sendMail(role, {.sender = "葛平川",
                  .title = "落在比武台上的东西",
                  .text = "昨天比试完，你把药落在台上了，我给你收着。下次别走得那么急，赢了也不多说两句。",
                  .items = {{30000401, 3}}});
}

}  // namespace

std::vector<MailItem> toAttachments(const std::vector<Reward>& rewards) {
  std::vector<MailItem> items;
  for (const auto& [type, id, amount] : rewards)
    items.push_back({type == number(EReward::ERewardItem) ? id : consts().moneyItems.at(type), amount});
  // Plain items keep their id. Money is looked up with `at`, so its type must have an entry in
  // `moneyItems`.
  return items;
}

void sendMail(Role& role, Mail mail) {
  auto& mails = mailboxOf(role);
  // The search starts at the newest mail. A letter without items finds no match, as `canJoin` asks
  // for items on both sides.
  const auto waiting = std::ranges::find_if(mails, [&](const Mail& each) { return canJoin(mail, each); });
  if (waiting == mails.end()) {
    mail.id = role.world().newId();
    mails.insert(mails.begin(), std::move(mail));
    // Needed only on this path, since joining adds no letter.
    forgetOldNotes(mails);
  } else {
    for (const MailItem& one : mail.items) add(waiting->items, one);
    // The joined mail keeps its id but counts as unread again, because it holds something new.
    waiting->isRead = false;
    // Moves the mail to the top and keeps the order of the others: A, B, C with C waiting becomes
    // C, A, B.
    std::rotate(mails.begin(), waiting, waiting + 1);
  }
  // For a role that is offline the mail just stays in the saved box.
  if (!role.isOnline()) return;
  sendList(role);
  role.send(ServerAddNewMail{});
}

void sendNews(Role& role, Mail mail) {
  // The title is not compared, so news with the same sender and text replaces the old one even
  // under another title.
  std::erase_if(mailboxOf(role), [&](const Mail& each) {
    return each.items.empty() && each.sender == mail.sender && each.text == mail.text;
  });
  sendMail(role, std::move(mail));
}

void storeOrMail(Role& role, const std::vector<Cost>& awards, Mail mail) {
  for (const Cost& award : awards)
    if (!tryToStore(role, award)) mail.items.push_back({award.id, award.count});
  if (!mail.items.empty()) sendMail(role, std::move(mail));
}

const std::vector<Mail>& mailsOf(Role& role) { return mailboxOf(role); }

void addMailRules(GameServer& server) {
  server.on([](Role& role, const ClientGetMailList&) { sendList(role); });
  server.on(read);
  server.on(discard);
  server.on(takeItems);
  server.on(takeAll);
  server.onEntry(Entry::mail, sendList);
  server.listen(deliverLetter);
  server.listen(welcome);
  server.listen(giveDemoMails);
}

}  // namespace standin
