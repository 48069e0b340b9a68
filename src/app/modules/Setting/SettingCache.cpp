/*
 * Describes each setting once in a table, and lets encoding, decoding, comparing and storing walk
 * that table. A row whose `s` is 0 stays on the device, filed under its name `c`; the others
 * travel as JSON under their number `s`. The cache holds two copies: `native` takes the edits, and
 * `server` is what they are compared with. `load` and `store` handle the device's rows only.
 */
#include "app/modules/Setting/SettingCache.h"

#include <algorithm>

#include "app/managers/FileCacheManager.h"
#include "engine/core/Runtime.h"
#include "engine/files/Json.h"

namespace {

using SettingConfig::Kind;
using SettingConfig::Row;
using Data = SettingData;

// A new setting needs a row here to be saved or compared. Changing a number or a device row's name
// cuts it off from values already saved. The last two figures of an integer row are its bounds.
constexpr Row ROWS[] = {
    {"silence", 0, Kind::Base, &Data::silence},
    {"musicVolume", 0, Kind::Base, &Data::musicVolume, 0, 100},
    {"soundVolume", 0, Kind::Base, &Data::soundVolume, 0, 100},
    {"savePower", 0, Kind::Base, &Data::savePower},
    {"downloadPlaying", 0, Kind::Base, &Data::downloadPlaying},
    {"downloadWithoutWifi", 0, Kind::Base, &Data::downloadWithoutWifi},
    {"hidePlayerInfo", 1, Kind::Shield, &Data::hidePlayerInfo},
    {"hidePlayerTitle", 2, Kind::Shield, &Data::hidePlayerTitle},
    {"hideFriendPlayerPet", 3, Kind::Shield, &Data::hideFriendPlayerPet},
    {"hideEnemyPlayerPet", 4, Kind::Shield, &Data::hideEnemyPlayerPet},
    {"hideSkillEffect", 5, Kind::Shield, &Data::hideSkillEffect},
    {"hideFlowerEffect", 6, Kind::Shield, &Data::hideFlowerEffect},
    {"hideWing", 7, Kind::Shield, &Data::hideWing},
    {"showPlayerNum", 8, Kind::Shield, &Data::showPlayerNum, 0, SettingConfig::MAX_PLAYER_DISPLAY},
    {"hideTrack", 9, Kind::Shield, &Data::hideTrack},
    {"hideHalo", 10, Kind::Shield, &Data::hideHalo},
    {"hideLight", 11, Kind::Shield, &Data::hideLight},
    {"hangRange", 20, Kind::HangUp, &Data::hangRange, 1, 2},
    {"hangUseSkills", 21, Kind::HangUp, &Data::hangUseSkills, 0, 15},
    {"autoUseXPSKill", 22, Kind::HangUp, &Data::autoUseXPSKill},
    {"autoAcceptTeam", 23, Kind::HangUp, &Data::autoAcceptTeam},
    {"autoRevival", 24, Kind::HangUp, &Data::autoRevival},
    {"receiveZazenApply", 30, Kind::Other, &Data::receiveZazenApply},
    {"autoAcceptZazenApply", 31, Kind::Other, &Data::autoAcceptZazenApply},
    {"autoAcceptSunApply", 32, Kind::Other, &Data::autoAcceptSunApply},
    {"autoDrugApply", 40, Kind::Medicine, &Data::autoDrugApply, 1, 4},
};

// Compares each row with those before it, which covers every pair once.
constexpr bool hasTwice(auto isSame) {
  for (const Row& row : ROWS)
    for (const Row* earlier = ROWS; earlier != &row; ++earlier)
      if (isSame(row, *earlier)) return true;
  return false;
}
// Names serve as file keys and for lookups, so a repeated one would mix up two settings.
static_assert(!hasTwice([](const Row& a, const Row& b) { return std::string_view(a.c) == b.c; }),
              "KEY_LIST配置中'c'字段存在同名项:");
// Rows with 0 are exempt, because 0 marks a device setting and is not used as a JSON key.
static_assert(!hasTwice([](const Row& a, const Row& b) { return a.s != 0 && a.s == b.s; }),
              "KEY_LIST配置中's'字段存在同名项:");

bool differs(const Row& row, const Data& one, const Data& other) {
  // The row holds a pointer to a `bool` or an `int` member; the generic lambda compares either.
  return std::visit([&](auto value) { return one.*value != other.*value; }, row.value);
}

int within(const Row& row, std::int64_t number) {
  // Clamps in 64 bits before narrowing, so that a huge number ends at the bound: 5000000000 for
  // `hangRange` becomes 2.
  return static_cast<int>(std::clamp<std::int64_t>(number, row.least, row.most));
}

}  // namespace

const std::span<const Row> SettingConfig::KEY_LIST = ROWS;

std::string SettingData::encode() const {
  pv::Json json{pv::Json::Record{}};
  for (const Row& row : ROWS)
    std::visit(
        [&](auto value) {
          // Leaves out values that equal their default, which `receive` fills in again. With
          // nothing changed, the record is empty.
          if (row.s != 0 && this->*value != Data().*value) json.set(std::to_string(row.s), this->*value);
        },
        row.value);
  return json.print();
}

// Lays the text over the present values: a setting it does not mention stays as it is, and
// unreadable text changes nothing.
void SettingData::decode(std::string_view text) {
  const auto json = pv::jsonDecode(text);
  if (!json) return;
  for (const Row& row : ROWS) {
    const pv::Json& value = (*json)[std::to_string(row.s)];
    if (row.s == 0 || value.isNull()) continue;
    // `flag` points to the member pointer inside the variant, hence the two stars. The present
    // value is the fallback.
    if (const auto* flag = std::get_if<bool Data::*>(&row.value))
      this->** flag = value.toBool(this->**flag);
    else if (const auto* number = std::get_if<int Data::*>(&row.value))
      this->** number = within(row, value.toInteger(this->**number));
  }
}

void SettingData::receive(std::string_view text) {
  const auto json = pv::jsonDecode(text);
  // Checked before the reset below, so a malformed answer does not wipe the settings.
  if (!json || !json->isRecord()) return;
  // A missing number means the default, as in `encode`. Without this reset, a setting that went
  // back to its default would keep its old value.
  for (const Row& row : ROWS)
    if (row.s != 0) std::visit([&](auto value) { this->*value = Data().*value; }, row.value);
  decode(text);
}

// Returns 0 if both are equal, else flags for the places whose settings differ; both can be set
// together.
int SettingData::equal(const SettingData& other) const {
  int difference = 0;
  for (const Row& row : ROWS)
    if (differs(row, *this, other)) difference |= row.s == 0 ? DEVICE_KEPT : SERVER_KEPT;
  return difference;
}

std::set<std::string, std::less<>> SettingData::changedShieldKeys(const SettingData& other) const {
  std::set<std::string, std::less<>> keys;
  for (const Row& row : ROWS)
    if (row.kind == Kind::Shield && differs(row, *this, other)) keys.emplace(row.c);
  return keys;
}

bool SettingCache::checkChangedByKey(std::string_view ckey) const {
  // A name that is not in the table counts as unchanged.
  return std::ranges::any_of(ROWS,
                             [&](const Row& row) { return row.c == ckey && differs(row, native, server); });
}

void SettingCache::clear() {
  // An empty record resets the numbered settings to their defaults; the device's settings stay.
  server.receive("{}");
  setNative2Server();
  switchAccount_ = advanceShield = false;
}

void SettingCache::store() {
  for (const Row& row : ROWS) {
    // Skips the numbered rows, and device rows without a change, so only real edits are written.
    if (row.s != 0 || !differs(row, native, server)) continue;
    if (const auto* flag = std::get_if<bool Data::*>(&row.value))
      FileCacheManager::setBoolForKey(row.c, native.**flag, /*useDeviceId=*/true);
    else if (const auto* number = std::get_if<int Data::*>(&row.value))
      FileCacheManager::setIntForKey(row.c, native.**number, /*useDeviceId=*/true);
    // Brings `server` level, so the row no longer counts as changed and the next call skips it.
    std::visit([&](auto value) { server.*value = native.*value; }, row.value);
  }
}

void SettingCache::load() {
  for (const Row& row : ROWS) {
    if (row.s != 0) continue;
    // A value not yet on file takes its default, and integers are clamped in case the file holds
    // one out of range.
    if (const auto* flag = std::get_if<bool Data::*>(&row.value))
      server.** flag = FileCacheManager::getBoolForKey(row.c, Data().**flag, true);
    else if (const auto* number = std::get_if<int Data::*>(&row.value))
      server.** number = within(row, FileCacheManager::getIntForKey(row.c, Data().**number, true));
    // Both copies leave here equal, so unsaved edits to device settings are dropped.
    std::visit([&](auto value) { native.*value = server.*value; }, row.value);
  }
}

SettingCache& Cache::settingCache() { return pv::moduleState<SettingCache>(); }
