#include <gtest/gtest.h>

#include "Password.h"
#include "TestArtist.h"

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  standin::Password::roundsOfNewHashes = 1;
  TestArtist::paintsGround = std::getenv("PICTURES") != nullptr;
  return RUN_ALL_TESTS();
}

// Where there is a desktop, SDL greets its message bus, which never gives that memory back.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus-1"; }

// Graphics drivers stay loaded: what their globals point to would otherwise count as leaked.
extern "C" int dlclose(void*) { return 0; }
