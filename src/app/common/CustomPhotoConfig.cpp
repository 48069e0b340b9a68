/*
 * Builds the local paths and the server addresses of player photos. Each player has a folder below
 * a common root, with one subfolder for each size, and the addresses carry a signed query. Nothing
 * here touches the disk or the network.
 */
#include "app/common/CustomPhotoConfig.h"

#include "app/common/HttpUtil.h"
#include "app/globalvar/AgentConfig.h"
#include "engine/files/EngineUtil.h"

namespace CustomPhotoConfig {

// The update's clean-up spares this folder by its name.
static std::string root() { return EngineUtil::updateFolder() + "CustomPhoto/"; }

std::optional<std::string> getRootPhotoPath(std::int64_t actorId) {
  if (actorId <= 0) return std::nullopt;
  return root() + std::to_string(actorId) + "/";
}

// Player 42, size `SMALL` and photo 7 give the folder "42/1/" below the root and the name "7.png".
// Sizes other than the two constants give no path.
std::optional<Path> getPhotoPath(std::int64_t actorId, int size, std::int64_t photo) {
  const auto player = getRootPhotoPath(actorId);
  if (!player || photo <= 0 || (size != SMALL && size != BIG)) return std::nullopt;
  return Path{*player + std::to_string(size) + "/", std::to_string(photo) + ".png"};
}

// Lies beside the players' folders, whose names are numbers, so it can't clash with them.
std::string getTempPhotoPath() { return root() + "picked.png"; }

std::string getDownloadURL(const Photo& params) {
  return agentConfig().photoURL + "?" +
         HttpUtil::signedQuery({{"actorId", params.actorId},
                                {"serverId", params.serverId},
                                {"playerName", params.playerName},
                                {"photo", params.photo},
                                {"size", params.size}});
}

std::string getUploadURL(std::int64_t actorId, int serverId) {
  // Same address as for downloads; the `action` tells the server that a picture is coming.
  return agentConfig().photoURL + "?" +
         HttpUtil::signedQuery({{"action", "upload_photo"}, {"actorId", actorId}, {"serverId", serverId}});
}

}  // namespace CustomPhotoConfig
