// A page with every kind of node at work.
#pragma once

#include <memory>

namespace pv {
class Scene;
}

std::shared_ptr<pv::Scene> makeShowcase();
