#include "app/modules/FirendSystem/FirendSystemCache.h"

#include <algorithm>
#include <unordered_map>

#include "app/gamedefine/server/SystemParamDef.h"
#include "app/modules/FirendSystem/FirendSystemEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "app/modules/Public/ViewEvents.h"

using Cache::serverTimeCache;
using EventDispatcher::dispatchEvent;

namespace {

void announce(UIMap window, const std::any& value = {}) {
  dispatchEvent(EventType::PUBLIC_VIEW_UPDATE, {window, value});
}

void announceList(FirendSystemCache::ListUpdate what = FirendSystemCache::ListUpdate::all) {
  announce(UIMap::FIREND_LIST, what);
}

std::uint32_t shortNow() {
  return static_cast<std::uint32_t>(ServerTimeCache::timeToSecondTime(serverTimeCache().getServerTime()));
}

template <class Record>
void merge(std::vector<Record>& stored, const std::vector<Record>& incoming) {
  std::unordered_map<std::int64_t, std::size_t> places;
  for (std::size_t i = 0; i < stored.size(); ++i) places.try_emplace(stored[i].actorId, i);
  for (const Record& record : incoming) {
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

template <class Record>
const Record* findById(const std::vector<Record>& records, std::int64_t actorId) {
  const auto found = std::ranges::find(records, actorId, &Record::actorId);
  return found == records.end() ? nullptr : &*found;
}

}  // namespace

FirendSystemCache& Cache::firendSystemCache() { return pv::moduleState<FirendSystemCache>(); }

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

std::vector<FirendSystemCache::Card> FirendSystemCache::getFriendList() const {
  std::vector<Card> cards;
  for (const Friend& one : firendList_)
    cards.push_back({.entityId = {.type = static_cast<std::int8_t>(Define::EEntityType::enActor),
                                  .id = static_cast<int>(one.actorId)},
                     .name = one.name,
                     .sex = static_cast<std::int8_t>(one.sex),
                     .career = static_cast<std::int8_t>(one.job),
                     .level = static_cast<std::int8_t>(std::min<int>(one.level, INT8_MAX)),
                     .online = one.isOnline == 1});
  return cards;
}

// Applications

void FirendSystemCache::setApplyList(const std::vector<Applicant>& list) {
  merge(applyList_, list);
  announce(UIMap::ADDFIREND_VIEW);
}

void FirendSystemCache::setOtherApplyList(const Protos::ServerSendReq& request) {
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
  announce(UIMap::ADDFIREND_VIEW);
}

void FirendSystemCache::sortApplyList() {
  std::ranges::stable_sort(applyList_, std::greater(), &Applicant::addTime);
}

// The black list

void FirendSystemCache::addBlackInfo(const Blocked& player) {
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
  refreshes_ = {count, serverTimeCache().getIntervalTime(readyAt)};
  if (refreshes_->time > 0 && !coolDown_.isRunning()) coolDown_ = schedule([this] { tick(); }, 1);
}

void FirendSystemCache::tick() {
  if (refreshes_->time <= 0) return coolDown_.stop();
  --refreshes_->time;
  announceList(ListUpdate::countDown);
}

void FirendSystemCache::setSearchData(const Protos::ServerSearch& result) {
  searchData_ = result;
  announce(UIMap::ADDFIRENDNAME);
}

// Private conversations

const FirendSystemCache::Conversation* FirendSystemCache::findConversation(std::int64_t partnerId) const {
  return findById(chatInfo_, partnerId);
}

FirendSystemCache::Conversation& FirendSystemCache::conversationWith(std::int64_t partnerId) {
  const auto found = std::ranges::find(chatInfo_, partnerId, &Conversation::actorId);
  return found == chatInfo_.end() ? chatInfo_.emplace_back(Conversation{.actorId = partnerId}) : *found;
}

void FirendSystemCache::setChatWithData(std::vector<Conversation> list) {
  chatInfo_ = std::move(list);
  dispatchEvent(EventType::FIREND_CHAT_LINE, {});
}

void FirendSystemCache::setOnlyFirendData(const Conversation& partner) {
  if (!findConversation(partner.actorId)) chatInfo_.push_back(partner);
}

void FirendSystemCache::setChatWithOnlyData(const Protos::ServerPrivateChat& line) {
  setOnlyFirendData({.actorId = line.actorId, .name = line.name, .icon = line.icon, .sex = line.sex});
  addLine(conversationWith(line.actorId),
          {.actorId = line.actorId, .isVoice = line.isVoice, .content = line.content, .time = shortNow()});
}

void FirendSystemCache::setUsChatData(std::int64_t partnerId, const std::string& content, bool isVoice) {
  addLine(conversationWith(partnerId), {.actorId = Cache::playerCache().getActorId(),
                                        .isVoice = isVoice,
                                        .content = content,
                                        .time = shortNow()});
}

void FirendSystemCache::addLine(Conversation& conversation, Line line) {
  const std::int64_t partnerId = conversation.actorId;
  conversation.content_list.push_back(line);
  announce(UIMap::FIREND_CHAT);
  dispatchEvent(EventType::FIREND_CHAT_LINE, {partnerId, std::move(line)});
}

void FirendSystemCache::deleteChatInfo(std::int64_t partnerId) {
  removeById(chatInfo_, partnerId);
  announce(UIMap::FIREND_CHAT);
}

void FirendSystemCache::sortLines(std::int64_t partnerId) {
  const auto found = std::ranges::find(chatInfo_, partnerId, &Conversation::actorId);
  if (found != chatInfo_.end()) std::ranges::stable_sort(found->content_list, {}, &Line::time);
}

void FirendSystemCache::clear() {
  firendList_.clear();
  applyList_.clear();
  blackList_.clear();
  recommendData_.clear();
  refreshes_.reset();
  coolDown_.stop();
  searchData_ = {};
  friendData_ = {};
  chatInfo_.clear();
}
