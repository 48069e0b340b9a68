/*
 * Runs the file layer against real files: path lookup, writing, the key-value store, packages,
 * archives, digests and JSON. Small helpers prepare the ground: one writes files directly, one
 * builds archives with libzip, and one makes writes fail for the length of a scope. A test that
 * needs folders or the store creates a Headless before it touches them, because the paths come
 * from the running app. Where a program has to die or leave data behind, a forked child does the
 * writing, and the parent reads the result from the same folder.
 */
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <zip.h>

#include <csignal>
#include <filesystem>
#include <fstream>

#include "Headless.h"
#include "engine/core/MainQueue.h"
#include "engine/files/Digest.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"
#include "engine/files/KeyValueStore.h"
#include "engine/files/Package.h"

using namespace pv;

namespace {

// Writes past EngineUtil, so none of its path rules apply here. The unnamed stream closes at the
// end of its statement, so the file is complete when this returns, and earlier content is
// replaced.
void put(const std::string& path, const std::string& content) {
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  std::ofstream(path, std::ios::binary) << content;
}

struct Member {
  std::string name, content;
  bool link = false;
};

void makeZip(const std::string& path, const std::vector<Member>& members) {
  zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (const auto& [name, content, link] : members) {
    // The last argument 0 leaves the buffer with the caller. libzip reads it only in zip_close, so
    // `members` must stay alive and unchanged until then.
    zip_source_t* source = zip_source_buffer(archive, content.data(), content.size(), 0);
    const auto index = static_cast<zip_uint64_t>(zip_file_add(archive, name.c_str(), source, 0));
    // The upper 16 bits of the attributes hold the Unix mode, and 0120777 marks a symbolic link.
    // The member's content is then the target of the link.
    if (link) zip_file_set_external_attributes(archive, index, 0, ZIP_OPSYS_UNIX, 0120777u << 16);
  }
  // A failed ASSERT leaves only this function; the calling test goes on.
  ASSERT_EQ(zip_close(archive), 0);
}

/// As if the disk were full: no file of this process grows beyond `bytes`.
struct FullDisk {
  rlimit before{};
  explicit FullDisk(rlim_t bytes) {
    // By default this signal ends the process. Ignored, it lets the write beyond the limit fail
    // with an error that the code under test can report. It stays ignored after the scope.
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit drops. The hard limit stays as it was, since an ordinary process could
    // not raise it again in the destructor.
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
  // A leading "res/" makes no difference in either direction: here the request has it and the file
  // does not, below it is the other way round.
  EXPECT_EQ(EngineUtil::fullPath("res/ui/new.png"), update + "ui/new.png");
  put(update + "res/ui/other.png", "2");
  EXPECT_EQ(EngineUtil::fullPath("ui/other.png"), update + "res/ui/other.png");
  EXPECT_TRUE(EngineUtil::remove(update + "ui/new.png"));
  EXPECT_FALSE(EngineUtil::exists("ui/new.png"));
  EXPECT_EQ(EngineUtil::read("../store.db"), "");
}

TEST(Files, WritingStaysInTheWritableFolder) {
  Headless app;
  const std::string root = EngineUtil::writableFolder();
  // Makes "link/x" look like a path inside the folder although it resolves to /tmp/x, so checking
  // the text of a name is not enough.
  std::filesystem::create_directory_symlink("/tmp", root + "link");
  // Refused are the empty name, absolute paths, climbing (a/../../x comes down to ../x),
  // backslashes, a drive colon, the way through the link, and the folder itself.
  for (const char* name : {"", "/tmp/x", "../x", "a/../../x", "a\\x", "c:x", "link/x", "."})
    EXPECT_FALSE(EngineUtil::write(name, "x")) << name;
  EXPECT_FALSE(EngineUtil::remove("."));
  EXPECT_FALSE(EngineUtil::remove(root));

  EXPECT_TRUE(EngineUtil::write("a/b.txt", "one"));
  // Full paths are accepted as well, as long as they lie within the writable folder.
  EXPECT_TRUE(EngineUtil::append(root + "a/b.txt", " two"));
  EXPECT_TRUE(EngineUtil::copy(root + "a/b.txt", "c/d.txt"));
  EXPECT_EQ(EngineUtil::read(root + "c/d.txt"), "one two");
  EXPECT_FALSE(EngineUtil::copy("missing", "c/d.txt"));
  EXPECT_EQ(EngineUtil::filesBelow(root + "c"), std::vector<std::string>{root + "c/d.txt"});
}

TEST(Files, AFullDiskLeavesTheOldContent) {
  Headless app;
  const std::string path = EngineUtil::writableFolder() + "info";
  KeyValueStore::setText("name", "old");
  ASSERT_TRUE(KeyValueStore::flush());
  ASSERT_TRUE(EngineUtil::write("info", "old"));
  {
    // 100,000 bytes cannot fit under 1,000, so both writes below break off. The limit ends with
    // the scope, before the results are read.
    const FullDisk disk(1000);
    EXPECT_FALSE(EngineUtil::write("info", std::string(100'000, 'x')));
    // setText reports nothing; the failure shows in flush().
    KeyValueStore::setText("name", std::string(100'000, 'x'));
    EXPECT_FALSE(KeyValueStore::flush());
  }
  EXPECT_EQ(EngineUtil::read(path), "old");
  EXPECT_EQ(EngineUtil::filesBelow(EngineUtil::writableFolder()).size(), 4u);  // nothing half written
  EXPECT_TRUE(KeyValueStore::flush());
}

TEST(Files, AKilledProgramFindsItsLastFlushedValues) {
  Headless app;
  // This test calls nothing of KeyValueStore before the fork, so the parent's first read comes
  // after the child has died.
  const pid_t child = fork();
  if (child == 0) {
    // Opens the store of the same folder, as an earlier run would.
    KeyValueStore::setInteger("0_seconds", 1'577'865'600'123);
    KeyValueStore::setBool("silence", true);
    KeyValueStore::setText("words", "你好");
    KeyValueStore::flush();
    KeyValueStore::setText("words", "lost");
    // SIGKILL cannot be caught, so no destructor or exit handler gets a chance to save "lost".
    kill(getpid(), SIGKILL);
  }
  int status = 0;
  waitpid(child, &status, 0);
  // Makes sure that the child got as far as the kill and did not end in another way.
  ASSERT_TRUE(WIFSIGNALED(status));
  EXPECT_EQ(KeyValueStore::getText("words", ""), "你好");
  EXPECT_EQ(KeyValueStore::getInteger("0_seconds", 0), 1'577'865'600'123);
  EXPECT_TRUE(KeyValueStore::getBool("silence", false));
  EXPECT_EQ(KeyValueStore::getInteger("words", 7), 7);  // another kind
  KeyValueStore::remove("words");
  EXPECT_EQ(KeyValueStore::getText("words", "gone"), "gone");
}

TEST(Files, AStartOnAFullDiskKeepsTheStoredValues) {
  Headless app;
  const pid_t child = fork();
  if (child == 0) {
    KeyValueStore::setText("name", "old");
    KeyValueStore::setText("sound", "off");
    KeyValueStore::flush();
    // Ends the child without exit handlers and without running the rest of the test, which belongs
    // to the parent.
    _exit(0);
  }
  waitpid(child, nullptr, 0);
  {
    // With a limit of 0 no file can grow at all, so even the first opening of the store has to
    // manage without writing.
    const FullDisk disk(0);
    EXPECT_EQ(KeyValueStore::getText("name", ""), "old");
    KeyValueStore::setText("name", "new");
    EXPECT_FALSE(KeyValueStore::flush());
  }
  EXPECT_TRUE(KeyValueStore::flush());
  EXPECT_EQ(KeyValueStore::getText("name", ""), "new");
  EXPECT_EQ(KeyValueStore::getText("sound", ""), "off");
  // A full disk must not be mistaken for a damaged store.
  EXPECT_FALSE(EngineUtil::exists(EngineUtil::writableFolder() + "store.db.broken"));
}

TEST(Files, ABrokenStoreStartsAnew) {
  Headless app;
  // Must come before the first use of the store, which then meets 5,000 bytes of rubbish.
  put(EngineUtil::writableFolder() + "store.db", std::string(5000, '?'));
  KeyValueStore::setDouble("volume", 0.5);
  EXPECT_TRUE(KeyValueStore::flush());
  EXPECT_EQ(KeyValueStore::getDouble("volume", 0), 0.5);
}

TEST(Files, WhatIsLeftOfADamagedStoreIsKept) {
  // The folder is named here so that two apps in turn can share it; the process id keeps parallel
  // runs apart.
  const std::string folder = testing::TempDir() + "half_lost" + std::to_string(getpid()) + "/";
  {
    Headless app{{.writableFolder = folder}};
    // There is no flush(): the values have to reach the file by the end of the app's scope.
    for (int i = 100; i < 300; ++i) KeyValueStore::setText(std::to_string(i), std::string(200, 'x'));
  }
  const auto size = static_cast<std::streamoff>(std::filesystem::file_size(folder + "store.db"));
  // Opened for reading and writing, the file is not truncated. Of 50,000 bytes, 25,000 to 49,999
  // would become '?', so an early key such as 100 survives and 299 is lost.
  std::fstream(folder + "store.db").seekp(size / 2) << std::string(static_cast<std::size_t>(size / 2), '?');
  Headless app{{.writableFolder = folder}};
  EXPECT_EQ(KeyValueStore::getText("100", ""), std::string(200, 'x'));
  EXPECT_EQ(KeyValueStore::getText("299", ""), "");
  KeyValueStore::setText("299", "new");
  EXPECT_TRUE(KeyValueStore::flush());
  std::filesystem::remove_all(folder);
}

TEST(Files, AnArchiveIsUnpackedWholeOrNotAtAll) {
  Headless app;
  const std::string root = EngineUtil::writableFolder(), zip = root + "a.zip", out = root + "out/";
  makeZip(zip, {{"ui/a.png", "A"}, {"b.txt", std::string(100'000, 'b')}});
  put(out + "b.txt", "old");
  ASSERT_TRUE(unzip(zip, out));
  EXPECT_EQ(EngineUtil::read(out + "ui/a.png"), "A");
  EXPECT_EQ(EngineUtil::size(out + "b.txt"), 100'000u);
  EXPECT_EQ(EngineUtil::filesBelow(out).size(), 2u);

  std::string cut = EngineUtil::read(zip);
  // Flipping one bit keeps the length, so only the content can betray the damage.
  cut[120] ^= 1;  // within the second member
  put(root + "cut.zip", cut);
  EXPECT_FALSE(unzip(root + "cut.zip", root + "bad"));
  EXPECT_FALSE(unzip(root + "missing.zip", root + "bad"));
  // A good member comes first each time, so the empty folder checked below proves that it was not
  // left behind either.
  for (const Member& bad :
       {Member{"../x", "x"}, {"/tmp/x", "x"}, {"a\\..\\x", "x"}, {"c:x", "x"}, {"x", "/etc", true}}) {
    makeZip(zip, {{"good", "x"}, bad});
    EXPECT_FALSE(unzip(zip, root + "bad")) << bad.name;
  }
  {
    makeZip(zip, {{"good", "x"}, {"large", std::string(100'000, 'b')}});
    const FullDisk disk(1000);
    EXPECT_FALSE(unzip(zip, root + "bad"));
  }
  EXPECT_TRUE(EngineUtil::filesBelow(root + "bad").empty());
  // This is where "../x" would have landed.
  EXPECT_FALSE(EngineUtil::exists(root + "x"));
}

TEST(Files, TheNewestPackageIsSearchedFirstUntilARestart) {
  Headless app;
  const std::string update = EngineUtil::updateFolder();
  makeZip(update + "base.zip", {{"tables/a.json", "1"}, {"tables/b.json", "1"}});
  makeZip(update + "patch.zip", {{"res/tables/b.json", "2"}});
  ASSERT_TRUE(EngineUtil::mount("base.zip"));
  ASSERT_TRUE(EngineUtil::mount("patch.zip"));
  // a.json comes from the base package and b.json from the patch, whose "res/" is ignored: "1" +
  // "2".
  EXPECT_EQ(EngineUtil::read("tables/a.json") + EngineUtil::read("tables/b.json"), "12");
  makeZip(update + "patch.zip", {{"tables/a.json", "3"}});
  ASSERT_TRUE(EngineUtil::mount("patch.zip"));
  // Mounting the same name again takes the new content. The patch no longer has b.json, so that
  // falls back to the base: "3" + "1".
  EXPECT_EQ(EngineUtil::read("tables/a.json") + EngineUtil::read("tables/b.json"), "31");
  App::current().restart();
  app.step();
  // Both archives still lie in the update folder, but neither is mounted any more.
  EXPECT_EQ(EngineUtil::read("tables/a.json"), "");
}

TEST(Files, DigestsComeInTheOrderOfTheirFiles) {
  Headless app;
  // The length 3 cuts the input to "abc".
  EXPECT_EQ(PVMD5("abcdef", 3), "900150983cd24fb0d6963f7d28e17f72");
  put(EngineUtil::updateFolder() + "a", "abc");
  put(EngineUtil::updateFolder() + "b", "");
  std::vector<std::string> digests;
  MD5Task({"b", "missing", "a"}, [&](const auto& all) { digests = all; });
  // The callback has not run when MD5Task returns; settle() brings it. `digests` is captured by
  // reference and has to live until then.
  EXPECT_TRUE(digests.empty());
  app.settle();
  // An empty file has the MD5 of no bytes, while a missing one leaves "" in its place, so the
  // positions still match the request.
  EXPECT_EQ(digests, (std::vector<std::string>{"d41d8cd98f00b204e9800998ecf8427e", "", PVMD5("abc")}));
}

TEST(Files, JsonKeepsWhatItRead) {
  // The first number is 2^64 - 1, too large for a signed integer, and the id is -(2^53 + 1), which
  // a double would round. Both must come back digit for digit.
  const std::string text =
      R"({"big":18446744073709551615,"digits":"100","id":-9007199254740993,"list":[1,2.5,null,true,{}],"name":"\u4f60\"\n"})";
  const auto tree = jsonDecode(text);
  ASSERT_TRUE(tree);
  EXPECT_EQ(
      tree->print(),
      R"({"big":18446744073709551615,"digits":"100","id":-9007199254740993,"list":[1,2.5,null,true,{}],"name":"你\"\n"})");
  // A text of digits is not converted, so the fallback is returned. An index beyond the list
  // likewise leads to the fallback, not to an error.
  EXPECT_EQ((*tree)["digits"].toInteger(7), 7);
  EXPECT_EQ((*tree)["list"].at(9).toText("none"), "none");
  EXPECT_EQ(jsonDecode("[100.0, 15.5]")->print(), "[100,15.5]");
  EXPECT_EQ(Json(100), Json(100.0));
  EXPECT_FALSE(Json(100) == Json("100"));

  std::string why;
  // The million open brackets would exhaust the stack of a recursive reader that has no limit on
  // depth.
  for (const std::string& bad :
       {std::string(), std::string("{\"a\":1"), std::string("\xff"), std::string(1'000'000, '[')})
    EXPECT_FALSE(jsonDecode(bad, &why)) << bad.substr(0, 9);
  EXPECT_FALSE(jsonDecode("{\n\"a\" 1}", &why));
  EXPECT_NE(why.find("line 2"), std::string::npos) << why;
}
