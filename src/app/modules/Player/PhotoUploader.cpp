/*
 * Sends a picked picture to the photo back end, keeps a local copy under the number that comes
 * back, and tells the player how it went. `upload` passes that number to its `report` callback,
 * while a failed transfer or a refusal goes out as an event. `finish` takes the final result: it
 * stores the photo number and deletes the picture files that are no longer needed. Until then the
 * old number and the old files stay.
 */
#include "app/modules/Player/PhotoUploader.h"

#include <climits>

#include "app/common/CustomPhotoConfig.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamedefine/server/RuleDef.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/PlayerCache.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"
#include "engine/net/Transfer.h"

namespace {

constexpr int DEFAULT_PHOTO = 0;

int reasonTextOf(std::int64_t code) {
  switch (code) {
    case Define::PHOTO_BAD_DATA:
      return 102114;
    case Define::PHOTO_INCOMPLETE:
      return 102122;
    case Define::PHOTO_MISSING:
      return 102115;
    case Define::PHOTO_TOO_LARGE:
      return 102118;
    case Define::PHOTO_NOT_SAVED:
      return 102119;
    case Define::PHOTO_TOO_OFTEN:
      return 102120;
    default:
      return 102113;  // network failure
  }
}

void fail(std::int64_t code) {
  EventDispatcher::dispatchEvent(EventType::CUSTOM_PHOTO_UPLOAD_RES, {.isSuccess = false, .data = code});
}

/// The back end sends it as a number or as a text.
int photoNumberOf(const pv::Json& value) {
  // Text that is no number, zero, negative numbers and numbers above `INT_MAX` all become the
  // default head. "1500" gives 1500, but 3000000000 gives 0, because the record keeps the photo as
  // an int.
  const std::int64_t number =
      value.isText() ? StringUtil::toNumber(value.toText()).value_or(0) : value.toInteger();
  return number > 0 && number <= INT_MAX ? static_cast<int>(number) : DEFAULT_PHOTO;
}

std::optional<CustomPhotoConfig::Path> pathOf(int photo) {
  return CustomPhotoConfig::getPhotoPath(Cache::playerCache().getActorId(), CustomPhotoConfig::BIG, photo);
}

void removeAllBut(int photo) {
  const auto kept = pathOf(photo);
  // Without a path there is no folder to search, so nothing is deleted.
  if (!kept) return;
  for (const std::string& file : EngineUtil::filesBelow(kept->folder))
    if (file != kept->file()) EngineUtil::remove(file);
}

}  // namespace

void PhotoUploader::upload(const std::string& path, pv::OwnedCallback<int> report) {
  // This comes before the check for an empty path, so that choosing the default head also drops an
  // upload under way, whose late answer would otherwise replace that choice.
  cancelAll();
  if (path.empty()) return report(DEFAULT_PHOTO);
  // The next picture may be picked into the same file before the answer comes.
  const auto onAnswer = [report, picture = EngineUtil::read(path)](const pv::Transfer::Result& result) {
    if (result.dlstatus != 0 || result.data.empty()) return fail(result.dlstatus);
    // An answer that can't be decoded becomes an empty value, and its missing code then counts as
    // `PHOTO_BAD_DATA`.
    const pv::Json answer = jsonDecode(result.data).value_or(pv::Json());
    const std::int64_t code = answer["code"].toInteger(Define::PHOTO_BAD_DATA);
    if (code != Define::PHOTO_SAVED) return fail(code);
    const int photo = photoNumberOf(answer["lastSavedTime"]);
    // The copy is written before `report` runs, so the file is already there when `finish` keeps
    // it and removes the others.
    if (const auto stored = pathOf(photo)) EngineUtil::write(stored->file(), picture);
    report(photo);
  };
  const PlayerCache& player = Cache::playerCache();
  const std::string url = CustomPhotoConfig::getUploadURL(player.getActorId(), player.getServerId());
  pv::Transfer::start({.method = "POST", .url = url, .upload = path}, owned(onAnswer));
  MsgManager::showGainGodsRollTipsMsg(langReader::getString(102109));  // uploading
}

void PhotoUploader::finish(const EventType::CustomPhotoUploadRes& result) {
  if (!result.isSuccess) {
    const std::string reason = langReader::getString(reasonTextOf(result.data));
    return MsgManager::showRollTipsMsg(langReader::getString(102116, reason, result.data));  // upload failed
  }
  PlayerCache& player = Cache::playerCache();
  player.setPhoto(static_cast<int>(result.data));
  if (player.getPhoto() == DEFAULT_PHOTO) {
    MsgManager::showGainGodsRollTipsMsg(langReader::getString(102111));  // back to the default head
    if (const auto folder = CustomPhotoConfig::getRootPhotoPath(player.getActorId()))
      EngineUtil::remove(*folder);
  } else {
    MsgManager::showGainGodsRollTipsMsg(langReader::getString(102110));  // photo changed
    removeAllBut(player.getPhoto());
  }
}
