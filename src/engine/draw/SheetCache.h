// Sprite sheets. A sheet is a folder of pictures, which share atlas pages like all others.
#pragma once

#include <string>
#include <string_view>

#include "engine/draw/TextureManager.h"

namespace pv::SheetCache {

/// Takes the folder, or a ".plist" name: "Frame/skill.plist" stands for "Frame/skill/".
void load(const std::string& path);
void remove(const std::string& path);
/// Finds a frame by short name or path, newest sheet first. Null unless its sheet is loaded.
TexturePtr frame(const std::string& name);

}  // namespace pv::SheetCache

namespace SheetCache = pv::SheetCache;
