// All kinds of pictures and all motifs that the painter knows. A feature adds its own in a file of
// art/features, and names that file's function in Catalogue.cpp: see docs/content.md.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "art/painter/Controls.h"
#include "art/painter/Motifs.h"

namespace pv::art {

/// What a kind's function is asked to paint.
struct Subject {
  std::string_view path, about, caption;
  std::string words;  // `about` and the path, for finding a motif or a person
  Look look;
};

struct Kind {
  std::string_view name;
  /// Fills the sheet. It runs on any thread, and the same subject must give the same pixels.
  void (*paint)(Sheet& sheet, const Subject& subject);
  /// The default for descriptions without a size.
  Size size = {64, 64};
  /// The share of the height in which the caption is written afterwards; 0 when `paint` writes it.
  float captionHeight = 0.5f;
  bool greyWhenDisabled = false;
};

class Catalogue {
 public:
  /// Filled at the first call and constant afterwards, so any thread may read it.
  static const Catalogue& get();

  /// Throws `Error` when the name is taken.
  void add(const Kind& kind);
  /// The motifs are not copied: pass a `constexpr` array.
  void add(std::span<const Motif> motifs);

  /// Throws `Error`, which names that picture, for an unknown name.
  const Kind& kind(std::string_view name, std::string_view picture) const;
  const std::vector<Kind>& kinds() const { return kinds_; }
  const std::vector<const Motif*>& motifs() const { return motifs_; }

 private:
  Catalogue();

  std::vector<Kind> kinds_;
  std::vector<const Motif*> motifs_;
};

}  // namespace pv::art
