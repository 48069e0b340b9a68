// Figures for skeleton files that do not exist.
#pragma once

#include <string>

#include "engine/nodes/SkeletonData.h"

namespace pv {

/// A person, beast or thing with all the usual animations. The words of the file's name choose its looks,
/// the number at its end the side that it shows: 0 front, 1 back, 2 facing right, 3 and 4 fighting towards
/// the lower right and the upper left.
std::shared_ptr<const SkeletonData> paintedFigure(const std::string& file);

/// Other clothes, hair or weapons for a painted figure; the file's name chooses them. Null for figures that
/// can't change.
std::shared_ptr<const SkeletonSkin> paintedSkin(const SkeletonData& figure, const std::string& file,
                                                int part);

}  // namespace pv
