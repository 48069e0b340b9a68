#pragma once

namespace standin {

/// A role has begun a leg of a walk.
struct WalkBegan {};

}  // namespace standin
