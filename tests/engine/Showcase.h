// A page with every kind of node and widget at work.
#pragma once

#include <memory>

namespace pv {
class Scene;
}

std::shared_ptr<pv::Scene> makeShowcase();
