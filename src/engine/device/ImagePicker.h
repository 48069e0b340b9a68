// Photos that the player chooses or takes.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace pv {

/// A desktop has neither album nor camera: photos of the app's `Artist` stand in, with the next frame.
class ImagePicker {
 public:
  struct Picked {
    bool capOK = false;  // false: the player chose nothing, or it could not be saved
    std::string fullpath;
  };

  static ImagePicker& getInstance();
  /// Told of every photo, under the name in the writable folder that was asked for.
  void setImageSaved(std::function<void(const Picked&)> handler) { saved_ = std::move(handler); }
  void openPhoto(const std::string& saveAs) { pick("album", saveAs); }
  void openCamera(const std::string& saveAs) { pick("camera", saveAs); }

  /// The picture file that is chosen from now on; "" for a player who turns back.
  void setChoice(const std::string& file) { choice_ = file; }

 private:
  friend class Runtime;
  ImagePicker();
  void pick(const std::string& source, const std::string& saveAs);

  std::function<void(const Picked&)> saved_;
  std::optional<std::string> choice_;
};

}  // namespace pv
