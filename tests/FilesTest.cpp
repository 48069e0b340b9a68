/*
 * Checks file access and the key-value store on real files: which folder is searched first, which
 * paths are refused, and what remains after a failed write, a killed process or a broken store.
 * Each test creates its Headless before it asks for a folder or touches the store. Some files are
 * set up with plain streams, so that a test does not depend on the code it checks.
 */
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "engine/files/EngineUtil.h"
#include "engine/files/KeyValueStore.h"
#include "engine/test/Headless.h"

using namespace pv;

namespace {

void put(const std::string& path, const std::string& content) {
  // An output stream creates a file but no folders, so these come first.
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  std::ofstream(path, std::ios::binary) << content;
}

/// As if the disk were full: no file of this process grows beyond `bytes`.
struct FullDisk {
  rlimit before{};
  explicit FullDisk(rlim_t bytes) {
    // By default this signal ends the process at the first write beyond the limit. Ignored, it
    // lets the write fail with an error that the caller can report.
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit drops. The hard one stays, since an ordinary process could not raise it
    // again in the destructor.
    const rlimit low{bytes, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &low);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
};

}  // namespace

TEST(Files, UpdatedFilesComeBeforeInstalledOnesWithOrWithoutRes) {
  Headless app;
  const std::string& update = EngineUtil::updateFolder();
  EXPECT_EQ(EngineUtil::fullPath("ui/new.png"), "");
  put(update + "ui/new.png", "1");
  EXPECT_EQ(EngineUtil::read("ui/new.png"), "1");
  // The prefix is optional both ways: here the request has it and the file does not, below it is
  // the other way round.
  EXPECT_EQ(EngineUtil::fullPath("res/ui/new.png"), update + "ui/new.png");
  put(update + "res/ui/other.png", "2");
  EXPECT_EQ(EngineUtil::fullPath("ui/other.png"), update + "res/ui/other.png");
  EXPECT_TRUE(EngineUtil::remove(update + "ui/new.png"));
  // The path was found a moment ago, so a lookup that remembered it would fail here.
  EXPECT_FALSE(EngineUtil::exists("ui/new.png"));
  EXPECT_EQ(EngineUtil::read("../store.db"), "");
}

TEST(Files, WritingStaysInTheWritableFolder) {
  Headless app;
  const std::string root = EngineUtil::writableFolder();
  // The name link/x looks harmless, as it has no dots and no leading slash. Only following the
  // link shows that it ends outside.
  std::filesystem::create_directory_symlink("/tmp", root + "link");
  for (const char* name : {"", "/tmp/x", "../x", "a/../../x", "a\\x", "c:x", "link/x", "."})
    EXPECT_FALSE(EngineUtil::write(name, "x")) << name;
  // The folder itself must not be removed, whether named relatively or in full.
  EXPECT_FALSE(EngineUtil::remove("."));
  EXPECT_FALSE(EngineUtil::remove(root));

  EXPECT_TRUE(EngineUtil::write("a/b.txt", "one"));
  EXPECT_TRUE(EngineUtil::append(root + "a/b.txt", " two"));
  EXPECT_TRUE(EngineUtil::copy(root + "a/b.txt", "c/d.txt"));
  EXPECT_EQ(EngineUtil::read(root + "c/d.txt"), "one two");
  EXPECT_FALSE(EngineUtil::copy("missing", "c/d.txt"));
  // The failed copy above must leave its target in place, so the one file is still listed.
  EXPECT_EQ(EngineUtil::filesBelow(root + "c"), std::vector<std::string>{root + "c/d.txt"});
}

TEST(Files, AFullDiskLeavesTheOldContent) {
  Headless app;
  const std::string path = EngineUtil::writableFolder() + "info";
  KeyValueStore::setText("name", "old");
  ASSERT_TRUE(KeyValueStore::flush());
  ASSERT_TRUE(EngineUtil::write("info", "old"));
  {
    // Limits files to 1000 bytes until the end of the block, far less than the 100,000 written
    // below. The old values had to be saved before it.
    const FullDisk disk(1000);
    EXPECT_FALSE(EngineUtil::write("info", std::string(100'000, 'x')));
    KeyValueStore::setText("name", std::string(100'000, 'x'));
    EXPECT_FALSE(KeyValueStore::flush());
  }
  EXPECT_EQ(EngineUtil::read(path), "old");
  EXPECT_EQ(EngineUtil::filesBelow(EngineUtil::writableFolder()).size(), 4u);  // nothing half written
  EXPECT_TRUE(KeyValueStore::flush());
}

TEST(Files, AKilledProgramFindsItsLastFlushedValues) {
  Headless app;
  const pid_t child = fork();
  if (child == 0) {
    // Opens the store of the same folder, as an earlier run would.
    KeyValueStore::setInteger("0_seconds", 1'577'865'600'123);
    KeyValueStore::setBool("silence", true);
    KeyValueStore::setText("words", "你好");
    KeyValueStore::flush();
    KeyValueStore::setText("words", "lost");
    // This signal can't be caught, so no destructor or exit handler gets to save the last value.
    // It also keeps the child from running the parent's checks below.
    kill(getpid(), SIGKILL);
  }
  int status = 0;
  waitpid(child, &status, 0);
  ASSERT_TRUE(WIFSIGNALED(status));
  // The test's own process has not used the store until now, so it reads what the child left on
  // disk.
  EXPECT_EQ(KeyValueStore::getText("words", ""), "你好");
  EXPECT_EQ(KeyValueStore::getInteger("0_seconds", 0), 1'577'865'600'123);
  EXPECT_TRUE(KeyValueStore::getBool("silence", false));
  EXPECT_EQ(KeyValueStore::getInteger("words", 7), 7);  // another kind
  KeyValueStore::remove("words");
  EXPECT_EQ(KeyValueStore::getText("words", "gone"), "gone");
}

TEST(Files, ABrokenStoreStartsAnew) {
  Headless app;
  // Must be in place before the store is first used. The content is no valid store.
  put(EngineUtil::writableFolder() + "store.db", std::string(5000, '?'));
  KeyValueStore::setDouble("volume", 0.5);
  EXPECT_TRUE(KeyValueStore::flush());
  EXPECT_EQ(KeyValueStore::getDouble("volume", 0), 0.5);
}
