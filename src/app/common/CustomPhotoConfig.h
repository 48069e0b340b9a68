// Where the photos that players have uploaded are kept on the device, and where they come from.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace CustomPhotoConfig {

inline constexpr int SMALL = 1, BIG = 2;

// Full paths, made of numbers alone. Ids come from the server: for 0 and less there is no path.

struct Path {
  std::string folder, name;  // the folder holds one player's pictures of one size
  std::string file() const { return folder + name; }
};
std::optional<Path> getPhotoPath(std::int64_t actorId, int size, std::int64_t photo);
/// The folder of all pictures of a player.
std::optional<std::string> getRootPhotoPath(std::int64_t actorId);
/// Where the picture that the player has picked waits for its upload.
std::string getTempPhotoPath();

struct Photo {
  std::int64_t actorId = 0;
  int serverId = 0;
  std::string playerName = {};
  std::int64_t photo = 0;
  int size = SMALL;
};
std::string getDownloadURL(const Photo& params);

}  // namespace CustomPhotoConfig
