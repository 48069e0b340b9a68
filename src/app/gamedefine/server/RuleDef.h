// What the rules of the server and the screens of the client must agree on: codes, prices and measures.
#pragma once

#include <cstddef>
#include <cstdint>

namespace Define {

/// The server's "short time" is counted from here: the start of 2010 in Beijing.
inline constexpr std::int64_t START_OF_2010 = 1262275200;

// The map
inline constexpr double JUMP_SPEED = 100;  // pixels a second

// Chat
inline constexpr std::size_t MAX_CHAT_CHARACTERS = 512;
inline constexpr int TRUMPET_ITEM = 30130001;  // a loud line takes one

// Mails and quests
inline constexpr std::uint8_t MAIL_UNREAD = 0, MAIL_READ = 1;
inline constexpr std::uint8_t GIVEN_UP = 0, NOT_GIVEN_UP = 1;

// Fights and dungeons
/// The dungeon in which the server runs turn-based fights. The client offers no way out of this one.
inline constexpr int TURNBASE_FUBEN_ID = 1;
enum class ReviveKind { free = 1, coins, ingots };
inline constexpr int REVIVAL_COINS = 1000, REVIVAL_INGOTS = 100;
inline constexpr int GOLD_COPY_VIP = 4, GOLD_COPY_INGOTS = 50;  // to buy another visit

// Guilds
enum class GuildLogType : std::uint8_t { founded, joined, left, postChanged, levelUp, expelled, impeached };
enum class GuildSearch : std::uint8_t { byId, byName };
/// What `ServerUpdateGuildInfo` tells the client to ask for again.
enum class GuildPart : std::uint8_t { info = 1, members, applications };
enum class GuildRenaming : std::uint8_t { taken = 2, tooPoor, changed };

// Meditation
inline constexpr int VIP_ZAZEN_BONUS = 20;  // in percent, from the first level on

// Life skills
enum class TackleMove : std::uint8_t { putOn = 1, takeOff };

// The love date
inline constexpr int NEARBY_PAUSE = 600;  // seconds between two searches for players nearby

// Activities
inline constexpr int DRAW_PRIZES = 1699, EGG_PRIZES = 1704;  // the update codes of the bag
inline constexpr int MOST_EGGS = 20, MOST_DIGS = 20;         // at once
inline constexpr std::size_t WHEEL_CABINS = 8, WHEEL_PRIZES = 8, COIN_DIGITS = 7;
inline constexpr int STAR_STAGES = 3;
/// The day of the lucky bags, from 1. Theirs begin at midnight in Beijing, whatever the time zone.
constexpr std::int64_t luckyBagDay(std::int64_t start, std::int64_t now) {
  const auto calendarDay = [](std::int64_t time) { return (time + 8 * 3600) / 86400; };
  return calendarDay(now) - calendarDay(start) + 1;
}

// The back end's answers to a photo
inline constexpr int PHOTO_SAVED = 1, PHOTO_BAD_DATA = -1, PHOTO_INCOMPLETE = -2, PHOTO_MISSING = -3,
                     PHOTO_TOO_LARGE = -4, PHOTO_NOT_SAVED = -5, PHOTO_TOO_OFTEN = -6;

}  // namespace Define
