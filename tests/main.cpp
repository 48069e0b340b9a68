#include <gtest/gtest.h>

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}

// Where there is a desktop, SDL greets its message bus, which never gives that memory back.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus-1"; }
