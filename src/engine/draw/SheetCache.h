// Sheets of pictures. A sheet is a folder; its pictures share pages like all others.
#pragma once

#include <string>
#include <string_view>

#include "engine/draw/TextureManager.h"

namespace pv::SheetCache {

/// Takes the folder, or a ".plist" name: "Frame/skill.plist" stands for "Frame/skill/".
void load(const std::string& path);
void remove(const std::string& path);
/// By its short name or with its path; null until its sheet is loaded. The youngest sheet comes first.
TexturePtr frame(const std::string& name);

}  // namespace pv::SheetCache

namespace SheetCache = pv::SheetCache;
