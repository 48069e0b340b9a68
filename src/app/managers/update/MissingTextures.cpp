/*
 * Works through a queue of picture names: `next` looks up the first in the resource list,
 * `download` transfers and verifies it, and `onEnd` removes it and goes on. The name stays at the
 * front until `onEnd`, so a `stop` in between doesn't lose it. `stop` raises `round_`, and answers
 * from the list or the digest check that carry an older number are dropped.
 */
#include "app/managers/update/MissingTextures.h"

#include <algorithm>

#include "app/managers/update/ResRun.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"

namespace {

constexpr double RETRY_SECONDS = 10;

}  // namespace

void MissingTextures::fetch(const std::string& fileName) {
  if (shared_.source.main().empty() || arrived_.contains(fileName)) return;
  if (std::find(queue_.begin(), queue_.end(), fileName) == queue_.end()) queue_.push_back(fileName);
  // `running_` stays true while a retry is waiting, so a new name just joins the queue then.
  if (!running_) next();
}

void MissingTextures::stop() {
  ++round_;
  if (transfer_) transfer_->stop();
  transfer_.reset();
  retry_.cancelAll();
  running_ = false;
}

void MissingTextures::next() {
  running_ = !queue_.empty();
  if (!running_) return;
  // `withList` answers at once when the list is known, so `next` and `onEnd` may call each other
  // directly.
  withList(shared_, [this, round = round_](const auto& list) {
    if (round != round_) return;
    std::string path = TextureManager::imageRemap(queue_.front());
    if (!path.starts_with("res/")) path = "res/" + path;
    // Only pictures in the resource list can be checked, since it has their digests.
    const auto entry = list ? list->find(path) : ResList::const_iterator();
    const bool isListed =
        list && entry != list->end() && !entry->second.isScript() && entry->second.type != ResEntry::Zipped;
    // A picture that the update run is fetching is dropped here, because `ResRun::onVerified`
    // reloads it when it arrives.
    if (isListed && !(shared_.run && shared_.run->isDownloading(path)))
      download(path, entry->second);
    else
      onEnd(false);
  });
}

void MissingTextures::download(const std::string& path, const ResEntry& entry) {
  const std::string folder = EngineUtil::updateFolder() + ResNames::saveFolder(path, ResEntry::Ordinary);
  // A name of its own, since an update run may download the same picture meanwhile.
  const std::string name = ResNames::saveName(path, ResEntry::Ordinary) + "missing";
  const ResArrival arrival{
      .file = folder + name, .target = EngineUtil::updateFolder() + path, .md5 = entry.md5};
  const auto verify = [this, arrival](const pv::Transfer::Result& result) {
    transfer_.reset();
    verifyArrival(arrival, [this, round = round_, result](bool good, const std::string&) {
      if (round != round_) return;
      // Only a lost line leaves the name at the front for another try; a wrong digest or any other
      // error ends it.
      if (good || !result.isLineLost()) return onEnd(good);
      // Nobody would ask for the picture again.
      retry_.scheduleOnce(RETRY_SECONDS, [this] { next(); });
    });
  };
  transfer_ = pv::Transfer::start({.url = shared_.source.url(path, false),
                                   .folder = folder,
                                   .name = name,
                                   .timeout = 60,
                                   .maxSize = entry.maxSize()},
                                  verify);
}

void MissingTextures::onEnd(bool good) {
  const std::string name = std::move(queue_.front());
  queue_.pop_front();
  if (good) {
    arrived_.insert(name);
    EngineUtil::forget(name);
    TextureManager::reload(name);
  }
  next();
}
