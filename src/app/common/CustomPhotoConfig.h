// Local paths and download URLs of the players' uploaded photos.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace CustomPhotoConfig {

inline constexpr int SMALL = 1, BIG = 2;

// An absolute path built from numbers only. Ids come from the server: 0 or less gives no path.

struct Path {
  std::string folder, name;  // the folder holds one player's pictures of one size
  std::string file() const { return folder + name; }
};
std::optional<Path> getPhotoPath(std::int64_t actorId, int size, std::int64_t photo);
/// The folder of all pictures of a player.
std::optional<std::string> getRootPhotoPath(std::int64_t actorId);
/// The path of the picked photo until it is uploaded.
std::string getTempPhotoPath();

struct Photo {
  std::int64_t actorId = 0;
  int serverId = 0;
  std::string playerName = {};
  std::int64_t photo = 0;
  int size = SMALL;
};
std::string getDownloadURL(const Photo& params);
/// Where a player posts a new picture.
std::string getUploadURL(std::int64_t actorId, int serverId);

}  // namespace CustomPhotoConfig
