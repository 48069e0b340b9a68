// Photos that the player chooses or takes.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace pv {

/// The desktop has no album or camera: it returns a photo from the app's `Artist` in the next frame.
class ImagePicker {
 public:
  struct Picked {
    bool capOK = false;  // false: cancelled, or saving failed
    std::string fullpath;
  };

  static ImagePicker& getInstance();
  /// Sets the callback for each picked photo, which is saved as `saveAs` in the writable folder.
  void setImageSaved(std::function<void(const Picked&)> handler) { saved_ = std::move(handler); }
  void openPhoto(const std::string& saveAs) { pick("album", saveAs); }
  void openCamera(const std::string& saveAs) { pick("camera", saveAs); }

  /// For tests: sets the file that is picked from now on; "" simulates cancelling.
  void setChoice(const std::string& file) { choice_ = file; }

 private:
  friend class Runtime;
  ImagePicker();
  void pick(const std::string& source, const std::string& saveAs);

  std::function<void(const Picked&)> saved_;
  std::optional<std::string> choice_;
};

}  // namespace pv
