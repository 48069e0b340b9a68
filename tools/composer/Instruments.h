// Each instrument gives the samples of one note or stroke, about as loud as the others.
#pragma once

#include "composer/Sound.h"

namespace instruments {

/// A plucked string. `softness` from 0, a bright steel string, to 1, a dull one of silk.
Samples string(double frequency, double seconds, double softness);
/// A bamboo flute, with breath and a slow vibrato.
Samples flute(double frequency, double seconds);
/// A skin drum, whose pitch falls after the stroke.
Samples drum(double frequency, double seconds);
Samples woodBlock(double frequency);
Samples gong(double frequency, double seconds);
/// A puff of noise, such as a step on gravel or a page that is turned.
Samples rustle(double seconds, double brightness);

}  // namespace instruments
