/*
 * Turns a path and a `Picture` into pixels, at once or on demand. `add` and `addAll` hand
 * `GeneratedPictures` a size with a function that calls `paint` later. `paint` looks up the kind,
 * lets its painter draw on a sheet, pales the result if the kind asks for that, and writes the
 * caption on top.
 */
#include "art/Painter.h"

#include <algorithm>
#include <cmath>

#include "art/Catalogue.h"
#include "art/painter/Icons.h"
#include "art/painter/Lettering.h"
#include "engine/draw/GeneratedPictures.h"

namespace pv::Painter {
namespace {

// A length of 0 still gives one pixel, and 5000 gives 4096.
int pixelsOf(double length) { return std::clamp(static_cast<int>(std::lround(length)), 1, 4096); }

/// Colour and state from `about`, else from the path.
art::Look lookOf(const std::string& path, const std::string& about) {
  const art::Look named = art::lookOf(path);
  const art::Look told = art::lookOf(about);
  if (told.hue.empty() && told.state == art::Look::Normal) return named;
  // The seed stays that of the path, even where `about` sets hue and state.
  return {.state = told.state, .hue = told.hue.empty() ? named.hue : told.hue, .seed = named.seed};
}

}  // namespace

// The function holds copies, since it may run after the caller's path and picture are gone.
static GeneratedPictures::Work workOf(const std::string& path, const Picture& picture) {
  return {picture.size, [path, picture] { return paint(path, picture); }};
}

void add(const std::string& path, const Picture& picture) {
  GeneratedPictures::add(path, workOf(path, picture));
}

void addAll(const std::string& prefix, const Picture& picture) {
  GeneratedPictures::provide(prefix, [picture](const std::string& path) { return workOf(path, picture); });
}

Pixels paint(const std::string& path, const Picture& picture) {
  const art::Kind& kind = art::Catalogue::get().kind(picture.kind, path);
  const art::Subject subject{.path = path,
                             .about = picture.about,
                             .caption = picture.caption,
                             .words = picture.about + " " + path,
                             .look = lookOf(path, picture.about)};
  art::Sheet sheet(pixelsOf(picture.size.width), pixelsOf(picture.size.height));
  kind.paint(sheet, subject);
  if (kind.greyWhenDisabled && subject.look.state == art::Look::Disabled) art::pale(sheet);
  if (kind.captionHeight > 0 && !picture.caption.empty()) {
    // Undoes the frame that the kind's painter has set, so the caption is placed in pixels of the
    // sheet.
    sheet.frame({}, 1);
    art::label(sheet, picture.caption, subject.look, kind.captionHeight);
  }
  return sheet.finish();
}

}  // namespace pv::Painter
