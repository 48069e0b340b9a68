// Rows of the test window for the pieces of the login that its own screens do not show.
#pragma once

class Feature;

void addLoginSamples(Feature& feature);
