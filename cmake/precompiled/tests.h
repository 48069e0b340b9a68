// What every test needs.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "precompiled/client.h"
