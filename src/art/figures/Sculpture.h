// Beasts are modelled from balls and tubes, so that one description gives their pieces from every side.
#pragma once

#include "art/figures/Space.h"
#include "art/painter/Cutout.h"

namespace pv::figures {

/// Projects "stuff form; …", where a form is one of
///   O x y z radius            a ball; with three radii an egg
///   S width … : x y z …       a tube through these places
///   M x y z …                 a flat sheet with these corners
/// Before the stuff, "|" makes the form on both sides, and then
///   +   grows it onto the last solid, within the same line
///   =   colours the last solid where the form covers it; "=30" with a wash of 30 %
///   *   does so on its surface only: not where that looks away from the camera
art::Cutout sculpt(std::string_view forms, std::span<const art::OwnStuff> stuffs, const Camera& camera);

}  // namespace pv::figures
