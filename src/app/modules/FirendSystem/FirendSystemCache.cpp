/*
 * Holds friends, applications, blocked and recommended players and private conversations in
 * vectors searched by actorId. Server lists of friends and applications are merged into what is
 * stored, and the windows are told after the data has changed, so they can read the new state at
 * once. New chat lines pass through `addLine`, and read marks through `changeRead`, which also
 * works out the notification. Pointers and references to entries hold only until their vector
 * grows or loses an entry.
 */
#include "app/modules/FirendSystem/FirendSystemCache.h"

#include <algorithm>
#include <ranges>
#include <unordered_map>

#include "app/gamebase/map/EntityUtil.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/managers/Cache.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/MainUI/MainUIEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"

using Cache::serverTimeCache;
using EventDispatcher::dispatchEvent;

namespace {

// The value lets the window tell a tick of the count-down from a change to the lists.
void announceList(FirendSystemCache::ListUpdate what = FirendSystemCache::ListUpdate::all) {
  refreshView(UIMap::FIREND_LIST, what);
}

// Applications and chat lines received or said now are stamped with this server clock, not with
// that of the device.
std::uint32_t shortNow() {
  return static_cast<std::uint32_t>(ServerTimeCache::timeToSecondTime(serverTimeCache().getServerTime()));
}

// Updates known records in place and appends new ones, so the stored order is kept. With 7 and 9
// stored and 9, 4, 4 coming in, 9 is replaced at index 1, the first 4 is appended at index 2 and
// the second 4 overwrites it.
template <class Record>
void merge(std::vector<Record>& stored, const std::vector<Record>& incoming) {
  // Indexes are kept rather than pointers, because `push_back` may move the records.
  std::unordered_map<std::int64_t, std::size_t> places;
  for (std::size_t i = 0; i < stored.size(); ++i) places.try_emplace(stored[i].actorId, i);
  for (const Record& record : incoming) {
    // The size is the index a new record is about to get; for a known id the entry in the map
    // stays as it is.
    const auto [place, isNew] = places.try_emplace(record.actorId, stored.size());
    if (isNew)
      stored.push_back(record);
    else
      stored[place->second] = record;
  }
}

template <class Record>
void removeById(std::vector<Record>& records, std::int64_t actorId) {
  std::erase_if(records, [=](const Record& record) { return record.actorId == actorId; });
}

// The result points into the vector itself, and is const when the vector is.
auto* findById(auto& records, std::int64_t actorId) {
  const auto found = std::ranges::find(records, actorId, [](const auto& record) { return record.actorId; });
  return found == records.end() ? nullptr : &*found;
}

/// What the partner said last.
std::string lastAnswerIn(const Protos::CommPassiveChatInfo& conversation) {
  // Searching from the end passes over lines of the player's own that follow the partner's last
  // one.
  for (const auto& line : std::views::reverse(conversation.content_list))
    if (line.actorId == conversation.actorId) return line.content;
  return "";
}

/// The card of a friend, or of the partner in a conversation.
FirendSystemCache::Card cardOf(const auto& player) {
  // The level has to fit a signed byte: 150 is held at 127 instead of wrapping round to -106.
  return {.entityId = {.type = static_cast<std::int8_t>(Define::EEntityType::enActor),
                       .id = static_cast<int>(player.actorId)},
          .name = player.name,
          .sex = static_cast<std::int8_t>(player.sex),
          .career = static_cast<std::int8_t>(player.job),
          .level = static_cast<std::int8_t>(std::min<int>(player.level, INT8_MAX)),
          .online = player.isOnline == 1,
          .avatarId = MapDefines::EntityUtil::toAvatarId(player.icon),
          .actorId = player.actorId};
}

}  // namespace

FirendSystemCache& Cache::firendSystemCache() { return ofRole<FirendSystemCache>(); }

// Friends

void FirendSystemCache::setFirendList(const std::vector<Friend>& list) {
  merge(firendList_, list);
  announceList();
}

void FirendSystemCache::delFirendInfo(std::int64_t actorId) {
  removeById(firendList_, actorId);
  announceList();
}

const FirendSystemCache::Friend* FirendSystemCache::getFriendInfoById(std::int64_t actorId) const {
  return findById(firendList_, actorId);
}

bool FirendSystemCache::isFriend(const Card& player) const {
  return getFriendInfoById(MapDefines::EntityUtil::getActorId(player)) != nullptr;
}

std::vector<FirendSystemCache::Card> FirendSystemCache::getFriendList() const {
  std::vector<Card> cards;
  for (const Friend& one : firendList_) cards.push_back(cardOf(one));
  return cards;
}

// Applications

void FirendSystemCache::setApplyList(const std::vector<Applicant>& list) {
  merge(applyList_, list);
  refreshView(UIMap::ADDFIREND_VIEW);
}

void FirendSystemCache::setOtherApplyList(const Protos::ServerSendReq& request) {
  // A live request takes the form of a list entry and goes through the same merge. If the player
  // has applied before, the entry is replaced and gets a new time, but keeps its place until
  // `sortApplyList` runs.
  setApplyList({{.actorId = request.actorId,
                 .applyName = request.name,
                 .level = request.level,
                 .job = request.vocation,
                 .icon = request.icon,
                 .fight = request.fight,
                 .sex = request.sex,
                 .vip = request.vipLvl,
                 .addTime = shortNow()}});
}

void FirendSystemCache::deleteApplyInfo(std::int64_t actorId) {
  removeById(applyList_, actorId);
  refreshView(UIMap::ADDFIREND_VIEW);
  // The last application takes the notice with it. The event is also sent if the list was empty
  // already, as when somebody who never applied is removed.
  if (applyList_.empty()) dispatchEvent(EventType::SHOW_ADDFRIEND, {.shown = false});
}

void FirendSystemCache::sortApplyList() {
  // Applications of the same second keep their order. No window is told, so the caller has to
  // redraw by itself.
  std::ranges::stable_sort(applyList_, std::greater(), &Applicant::addTime);
}

// The black list

void FirendSystemCache::addBlackInfo(const Blocked& player) {
  // A player blocked already keeps the entry and the name it has.
  if (!findById(blackList_, player.actorId)) blackList_.push_back(player);
}

void FirendSystemCache::delBlackInfo(std::int64_t actorId) { removeById(blackList_, actorId); }

// Recommended players

void FirendSystemCache::setRecommendList(std::vector<Applicant> list) {
  recommendData_ = std::move(list);
  announceList();
}

void FirendSystemCache::setRecommendCount(int count, std::int64_t nextTime) {
  const std::int64_t readyAt = ServerTimeCache::secondTimeToTime(nextTime);
  // This has to be filled before the count-down starts: both the call below and its callback go
  // through `refreshes_`, which may still be absent.
  refreshes_ = {count, serverTimeCache().getIntervalTime(readyAt)};
  // Each tick stores the seconds left and then announces the count-down alone, without asking for
  // the lists to be shown again.
  coolDown_ = countDown(refreshes_->time, [this](std::int64_t left) {
    refreshes_->time = left;
    announceList(ListUpdate::countDown);
  });
}

void FirendSystemCache::setSearchData(const Protos::ServerSearch& result) {
  searchData_ = result;
  refreshView(UIMap::ADDFIRENDNAME);
}

// Private conversations

const FirendSystemCache::Conversation* FirendSystemCache::findConversation(std::int64_t partnerId) const {
  return findById(chatInfo_, partnerId);
}

FirendSystemCache::Conversation& FirendSystemCache::conversationWith(std::int64_t partnerId) {
  if (Conversation* known = findById(chatInfo_, partnerId)) return *known;
  // The new conversation has nothing but its id, and counts as read and listed by default. Adding
  // it may move the others, so references taken earlier must not be used afterwards.
  return chatInfo_.emplace_back(Conversation{{.actorId = partnerId}});
}

FirendSystemCache::Card FirendSystemCache::partnerOf(const Conversation& conversation) const {
  // The friend's record goes first, since a conversation begun by `conversationWith` may know no
  // more than the partner's id.
  if (const Friend* one = getFriendInfoById(conversation.actorId)) return cardOf(*one);
  return cardOf(conversation);
}

void FirendSystemCache::setChatWithData(const std::vector<Protos::CommPassiveChatInfo>& list) {
  for (const Protos::CommPassiveChatInfo& told : list) {
    Conversation& known = conversationWith(told.actorId);
    // This must be worked out before the lines are replaced. If the stored lines end with the
    // partner's "hi" and the history with "are you there?", something was missed and the
    // conversation becomes unread. One without stored lines keeps its read mark.
    const bool hasLostLine = !known.content_list.empty() && lastAnswerIn(told) != lastAnswerIn(known);
    // Only the server's part is assigned, so `isRead` and `isListed` survive.
    static_cast<Protos::CommPassiveChatInfo&>(known) = told;
    if (hasLostLine) changeRead(told.actorId, false);
  }
  refreshView(UIMap::FIREND_CHAT);
  // No partner is named, as several conversations may have changed.
  dispatchEvent(EventType::FIREND_CHAT_LINE, {});
}

void FirendSystemCache::setOnlyFirendData(const Protos::CommPassiveChatInfo& partner) {
  // A known conversation keeps its lines and details; it is merely listed again.
  if (!findConversation(partner.actorId)) chatInfo_.push_back({partner});
  conversationWith(partner.actorId).isListed = true;
}

void FirendSystemCache::setOnlyFirendData(const Card& partner) {
  setOnlyFirendData(Protos::CommPassiveChatInfo{.actorId = MapDefines::EntityUtil::getActorId(partner),
                                                .name = partner.name,
                                                .icon = static_cast<std::uint8_t>(partner.avatarId),
                                                .sex = static_cast<std::uint8_t>(partner.sex),
                                                .job = static_cast<std::uint8_t>(partner.career),
                                                .level = static_cast<std::uint16_t>(partner.level),
                                                .isOnline = partner.online == 1});
}

void FirendSystemCache::setChatWithOnlyData(const Protos::ServerPrivateChat& line) {
  const Line said{.actorId = line.actorId,
                  .isVoice = line.isVoice,
                  .content = line.content,
                  .time = shortNow(),
                  .flags = line.flags,
                  .playerItems = line.playerItems};
  // A partnerId names the conversation directly, and the sender's details are not copied into it.
  // Sender 5 with partnerId 7 adds to conversation 7 without making it unread; sender 7 with
  // partnerId 0 adds to the same one, updates its details and marks it unread.
  if (line.partnerId != 0) return addLine(line.partnerId, said);
  Conversation& conversation = conversationWith(line.actorId);
  conversation.name = line.name;
  conversation.icon = line.icon;
  conversation.sex = line.sex;
  conversation.job = line.job;
  conversation.level = line.level;
  conversation.isOnline = line.isOnline;
  addLine(line.actorId, said);
}

void FirendSystemCache::setUsChatData(std::int64_t partnerId, Line line) {
  // Sender and time are set here, whatever the caller has filled in.
  line.actorId = Cache::playerCache().getActorId();
  line.time = shortNow();
  addLine(partnerId, std::move(line));
}

void FirendSystemCache::addLine(std::int64_t partnerId, Line line) {
  Conversation& conversation = conversationWith(partnerId);
  conversation.content_list.push_back(line);
  conversation.isListed = true;
  // The mark is set before the event below, so that a window showing this conversation can answer
  // the event with `setRead`. Lines from anybody but the partner leave it alone.
  if (line.actorId == partnerId) changeRead(partnerId, false);
  refreshView(UIMap::FIREND_CHAT);
  dispatchEvent(EventType::FIREND_CHAT_LINE, {partnerId, std::move(line)});
}

void FirendSystemCache::deleteChatInfo(std::int64_t partnerId) {
  // This comes before the removal: afterwards `changeRead` would not find the conversation, and
  // the notification would stay on for it.
  setRead(partnerId);
  removeById(chatInfo_, partnerId);
  refreshView(UIMap::FIREND_CHAT);
  dispatchEvent(EventType::FIREND_CHAT_LINE, {partnerId});
}

void FirendSystemCache::setPartnerOnline(std::int64_t partnerId, bool isOnline) {
  Conversation* const known = findById(chatInfo_, partnerId);
  // A player without a conversation gets none by merely logging in or out.
  if (!known) return;
  known->isOnline = isOnline;
  announceList();
}

void FirendSystemCache::unlistConversation(std::int64_t partnerId) {
  // An unlisted conversation must not keep the notification on. The next line lists it again
  // through `addLine`.
  setRead(partnerId);
  if (Conversation* known = findById(chatInfo_, partnerId)) known->isListed = false;
}

const FirendSystemCache::Conversation* FirendSystemCache::findUnread() const {
  // The search follows the order in which the conversations were added.
  const auto found = std::ranges::find(chatInfo_, false, &Conversation::isRead);
  return found == chatInfo_.end() ? nullptr : &*found;
}

void FirendSystemCache::changeRead(std::int64_t partnerId, bool isRead) {
  Conversation* known = findById(chatInfo_, partnerId);
  // Without a change no event goes out, so a second unread line from the same partner does not
  // notify again.
  if (!known || known->isRead == isRead) return;
  known->isRead = isRead;
  EventType::ShowNotificationFlag news{.channelType = ChatType::EChatTypePrivate};
  // The flag has to be set by now, because the search covers this conversation too. With A and B
  // unread, reading A still shows the notification, now with B's card; reading B then turns it
  // off.
  if (const Conversation* unread = findUnread()) {
    news.isShow = true;
    news.miniPlayer = partnerOf(*unread);
  }
  dispatchEvent(EventType::SHOW_NOTIFICATION_FLAG, news);
}

void FirendSystemCache::sortLines(std::int64_t partnerId) {
  if (Conversation* known = findById(chatInfo_, partnerId))
    std::ranges::stable_sort(known->content_list, {}, &Line::time);
}

// Needed because lists are merged: a friend who is missing from the next list would otherwise
// remain. Conversations and recommended players are kept, and no window is told.
void FirendSystemCache::forgetPeople() {
  firendList_.clear();
  applyList_.clear();
  blackList_.clear();
}
