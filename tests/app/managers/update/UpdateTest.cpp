/*
 * Runs the update client against a back end on the same machine, first alone and then with the
 * scenes from the logos to the login. A test alters the release, lets the back end misbehave for
 * requests that contain a given text, and calls check(), which publishes, sets up the client and
 * runs frames until a code arrives or the game restarts. A restart calls the startup function
 * again, which takes over the given settings and counts the start. The results are read from the
 * update folder, the progress records and the requests that the back end has noted.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "BackEnd.h"
#include "Headless.h"
#include "Release.h"
#include "app/MyApp.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/public/LogoLayer.h"
#include "app/gamedefine/client/EventType.h"
#include "app/globalvar/Settings.h"
#include "app/managers/FlowManager.h"
#include "app/managers/ModuleManager.h"
#include "app/managers/ResUpdateManager.h"
#include "app/managers/update/DownloadedContent.h"
#include "app/managers/update/ResList.h"
#include "app/modules/Loading/SceneLogo.h"
#include "app/modules/Loading/SceneUpdate.h"
#include "app/modules/Loading/UpdateDescription.h"
#include "app/modules/PackageDownload/PackageDownloadCache.h"
#include "app/modules/PackageDownload/PackageDownloadUtils.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/Digest.h"
#include "engine/files/EngineUtil.h"
#include "engine/files/Json.h"
#include "engine/scene/Scene.h"

using namespace pv;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;
using Fault = BackEnd::Fault;

namespace {

/// What is there before the client is.
struct World {
  BackEnd backEnd;
  Release release;
  // Copied into the settings at every startup, so that a change made here holds from the next
  // restart on.
  Settings given;
  // Chooses between the whole startup with its scenes and just opening what has been downloaded.
  bool withScene = false;
  // Counts restarts too, which is how check() notices one.
  int starts = 0;
};

/// A client that knows the back end of this machine, over a real connection.
struct Update : testing::Test, World, Headless {
  // Bases are built in the order they are listed: World is there before Headless gets a lambda
  // that uses its members, and it is destroyed after Headless.
  Update()
      : Headless({.startup = [this] {
          settings() = given;
          ++starts;
          if (withScene)
            MyApp::startup();
          else
            DownloadedContent::open();
        }}) {
    given.platform = Device::Platform::Android;
    given.IGNORE_UPDATE = given.DEBUG = given.KVT_DEBUG = given.USE_TEST_URL = false;
    given.agent.centerURL = given.agent.testCenterURL = backEnd.address() + "center";
    // A backup host takes the place of %s.
    given.agent.backupURLFormat = "http://%s/public/";
    release.version = Json::Record{{"resListVer", "7"}};
    // After the content comes the package, then the kind. check() fetches packages 0 and 1, while
    // higher ones wait for downloadRes() or for a picture that is missed. New scripts make the
    // game restart.
    release.files["KestrowS"] = {zipped({{"version.txt", "7\n"}}), 0, 1};
    release.files["res/a.txt"] = {"a, the new one", 0, 0};
    release.files["res/ui/b.txt"] = {std::string(50'000, 'b'), 1, 4};
    release.files["res/later.txt"] = {"for later", 2, 0};
  }
  // Holds for each test of this fixture: an error that was logged on the way fails it at its end.
  ~Update() override { EXPECT_THAT(errors(), ElementsAre()); }

  void start() { App::current().start(); }

  /// Runs frames until `done()`; the answers of real servers take real time.
  template <class Done>
  void runUntil(const Done& done) {
    for (int i = 0; i < 4000 && !done(); ++i) {
      settle();
      step();
    }
    // An ASSERT in a helper leaves just the helper. The test goes on after a timeout and may
    // report further failures that follow from it.
    ASSERT_TRUE(done());
  }

  // The comparison covers all three fields, so End{5} also demands an empty info and no new
  // scripts.
  struct End {
    int code = 0;
    std::string info;
    bool scripts = false;
    bool operator==(const End&) const = default;
  };
  // The latest report, whether from comparing or from downloading; tests clear it when they must
  // not see an older one.
  ResUpdateManager::Progress last;

  // The digest is that of the list as it is handed in, so that a broken list gets past the digest
  // check and is judged by its content. The backup is the same server under another name, which
  // lets a test tell from the address which host was asked.
  ResUpdateManager::Params params(const std::string& list) {
    return {.latCodeVersion = release.version["resListVer"].toText(),
            .resURL = backEnd.address() + "public/",
            .md5 = PVMD5(list),
            .backupDomains = {"localhost:" + std::to_string(backEnd.port())},
            .latResVersion = 3};
  }
  // The handlers keep a reference to end, so it has to live for as long as the run may still
  // report.
  ResUpdateManager::Handlers handlers(std::optional<End>& end) {
    return {.end =
                [&](int code, const std::string& info, bool scripts) {
                  end = End{code, info, scripts};
                },
            .comparing = [this](const auto& dict) { last = dict; },
            .downloading = [this](const auto& dict) { last = dict; }};
  }
  /// A check from its start to its code; none when it restarts the game.
  std::optional<End> check(const std::string& list) {
    release.publish(backEnd, list);
    ResUpdateManager::init(params(list));
    std::optional<End> end;
    // The end handler isn't called when the game restarts, so a higher count of starts is the
    // other way out of the wait.
    const int before = starts;
    ResUpdateManager::checkRes(handlers(end));
    runUntil([&] { return end || starts > before; });
    return end;
  }
  std::optional<End> check() { return check(release.list()); }

  std::string installed(const std::string& path) {
    return EngineUtil::read(EngineUtil::updateFolder() + path);
  }
  // The reports travel on their own, so call settle() before this, or the last ones may not have
  // arrived yet.
  std::vector<std::string> bugs() {
    std::vector<std::string> texts;
    for (const auto& question : backEnd.questions())
      if (question.name == "report_bug") texts.push_back(question.field("text"));
    return texts;
  }
};

// Lets GoogleTest print a readable result when a comparison fails.
std::ostream& operator<<(std::ostream& out, const Update::End& end) {
  return out << end.code << " (" << end.info << ") " << end.scripts;
}

}  // namespace

TEST(ResourceList, ReadsDataAndNothingElse) {
  const ResList two{{"a.png", {"1f", 0, 0, 5}}, {"ui/b", {"2e", 3, 4, 0}}};
  const struct {
    // Entries may be parted by commas or semicolons, quoted either way and followed by comments.
    // Of two entries for the same path the later one counts, a negative size becomes 0, and a last
    // entry that is cut off is dropped.
    const char* text;
    // None means that the list is refused: it has no entry, lacks a field, holds a call instead of
    // a value, or names a path that climbs up, is absolute, contains a backslash or a colon, or is
    // nested too deeply.
    std::optional<ResList> list;
  } cases[] = {
      {"[\"a.png\"]={\"1f\",0,0,5}; -- a\n['ui/b'] = {'2e';3;4;-7;},-- the end\n", two},
      {"[\"a.png\"]={\"1f\",0,0,5},[\"ui/b\"]={\"2e\",3,4,0},} -- rest", two},
      {"[\"a.png\"]={\"0\",0,0,5},[\"a.png\"]={\"1f\",0,0,5},[\"ui/"
       "b\"]={\"2e\",3,4,0},[\"cut\"]={\"3d\",0,0,1}",
       two},
      {"", std::nullopt},
      {"<html>", std::nullopt},
      {"[\"a.png\"]={\"1f\",0,0},", std::nullopt},
      {"[\"a.png\"]={\"1f\",os.exit(),0,5},", std::nullopt},
      {"[\"../a.png\"]={\"1f\",0,0,5},", std::nullopt},
      {"[\"/etc/a\"]={\"1f\",0,0,5},", std::nullopt},
      {"[\"a\\\\b\"]={\"1f\",0,0,5},", std::nullopt},
      {"[\"a/a/a/a/a/a/a/a/a/a/a/a/a/a/a/a/a/a\"]={\"1f\",0,0,5},", std::nullopt},
      {"[\"c:a\"]={\"1f\",0,0,5},", std::nullopt},
  };
  for (const auto& [text, list] : cases) EXPECT_EQ(readResList(text), list) << text;
}

TEST(ResourceList, NamesFollowFromPaths) {
  // The letters after each dot are replaced, in folder names as well. Digits stay, which turns
  // ".mp3" into ".zip3".
  EXPECT_EQ(ResNames::zip("a.b/c.png"), "a.zip/c.zip");
  EXPECT_EQ(ResNames::zip("a.mp3"), "a.zip3");
  // A zipped file is saved in a folder of its own, marked by "$"; a plain one carries "@" behind
  // its name until it is complete.
  EXPECT_EQ(ResNames::saveFolder("ui/a.png", 4) + ResNames::saveName("ui/a.png", 4), "ui/$a/a.zip");
  EXPECT_EQ(ResNames::saveFolder("ui/a.png", 0) + ResNames::saveName("ui/a.png", 0), "ui/a.png@");
  EXPECT_EQ(ResNames::saveFolder("a", 4), "$a/");
}

TEST_F(Update, InstallsRestartsOnceAndIsDone) {
  start();
  EXPECT_FALSE(check()) << "new scripts restart the game";
  EXPECT_EQ(Settings::SCRIPT_VERSION(), "7");
  EXPECT_EQ(installed("res/a.txt"), "a, the new one");
  EXPECT_EQ(installed("res/ui/b.txt"), release.files["res/ui/b.txt"].content);
  EXPECT_EQ(installed("res/later.txt"), "");
  // The three are the scripts, a.txt and b.txt, so neither an archive nor a half-finished file is
  // left over.
  EXPECT_THAT(EngineUtil::filesBelow(EngineUtil::updateFolder()), testing::SizeIs(3)) << "nothing lies about";
  // The saved parameters serve one start: the first call uses them up and the second finds none.
  EXPECT_TRUE(ResUpdateManager::initWithSaveParams());
  EXPECT_FALSE(ResUpdateManager::initWithSaveParams());

  EXPECT_EQ(check(), (End{5})) << "compares";
  EXPECT_EQ(last.cRecord.comparedNum, 3);
  // Cleared, so that the figures of the check before can't pass for those of the next one.
  last = {};
  EXPECT_EQ(check(), (End{5})) << "knows it already";
  EXPECT_EQ(last.cRecord.totalNum, 0);

  release.files["res/a.txt"].content = "newer";
  EXPECT_EQ(check(), (End{1}));
  // The game finds the file without "res/" in front, so the update folder is among the places it
  // searches.
  EXPECT_EQ(EngineUtil::read("a.txt"), "newer");
  // "newer" has five bytes, so nothing else was fetched.
  EXPECT_EQ(last.dRecord.successByte, 5);
}

TEST_F(Update, EndsWithTheCodeOfEachFailure) {
  start();
  std::optional<End> end;
  // Without init() before it, checkRes() reports 108 before it returns; no frame is needed.
  ResUpdateManager::checkRes(handlers(end));
  EXPECT_EQ(end, (End{108})) << "at once";

  const Json forced = release.version;
  // With the version that is installed already and no script package, nothing here forces an
  // update or restarts the game by itself.
  release.version = Json::Record{{"resListVer", Settings::SCRIPT_VERSION()}};
  release.files.erase("KestrowS");
  release.files["res/key.txt"] = {"key", 0, 5};
  const std::string good = release.list();
  const struct {
    // Any request whose address contains this text gets the fault; "nothing" fits none of them.
    const char* part;
    Fault fault;
    std::string list;
    // The info tells more about the code. 104 gives the status of the list, or -1 for a broken
    // connection. 107 gives the space needed: 70368744177664 and 1024 bytes make 68719476737KB.
    // 109 names the key file and its status, which is 200 when it arrived with the wrong content.
    End end;
  } cases[] = {
      {"server_res_list.zip", {.status = 404}, good, {104, "404"}},
      {"server_res_list.zip", {.cutAfter = 10}, good, {104, "-1"}},
      {"nothing", {}, "[\"broken\"]={},", {106}},
      {"nothing", {}, "[\"../../evil\"]={\"1f\",0,0,1},", {106}},
      {"nothing",
       {},
       "[\"big\"]={\"1f\",0,0,70368744177664},[\"bigger\"]={\"1f\",0,0,1024},",
       {107, "68719476737KB"}},
      {"key.txt", {.status = 403}, good, {109, "key.txt-403"}},
      {"key.txt", {.spoilt = true}, good, {109, "key.txt-200"}},
      {"a.txt", {.status = 500}, good, {2}},
  };
  for (const auto& [part, fault, list, expected] : cases) {
    backEnd.misbehave(part, fault);
    const auto got = check(list);
    // Key resources are at work only after a restart.
    if (expected.code == 2)
      EXPECT_FALSE(got);
    else
      EXPECT_EQ(got, expected);
    backEnd.misbehave("", {});
  }
  // A failed download leaves no half-finished file behind.
  EXPECT_FALSE(EngineUtil::exists(EngineUtil::updateFolder() + "res/a.txt@"));

  ResUpdateManager::Params wrong = params(good);
  wrong.md5 = PVMD5("another");
  ResUpdateManager::init(wrong);
  // It still holds the 108 from the beginning, which would end the wait below at once.
  end.reset();
  ResUpdateManager::checkRes(handlers(end));
  runUntil([&] { return end.has_value(); });
  EXPECT_EQ(end, (End{105}));
  settle();
  EXPECT_THAT(bugs(), testing::Contains(HasSubstr("md5验证失败")));
}

TEST_F(Update, TriesThreeTimesTheLastAtABackupHost) {
  // Without new scripts there is no restart, so check() returns a code.
  release.files.erase("KestrowS");
  start();
  // The fault names the host too, so the file can arrive from "localhost" alone.
  backEnd.misbehave("127.0.0.1/public/res/a.txt", {.status = 500});
  // This one fails a single time, in the middle of the transfer, and a later attempt succeeds.
  backEnd.misbehave("ui/b.zip", {.times = 1, .cutAfter = 20});
  EXPECT_EQ(check(), (End{1}));
  EXPECT_EQ(installed("res/a.txt"), "a, the new one");

  release.files["res/a.txt"].content = "lost";
  // Now the host isn't named, so the backup delivers spoilt content as well and all three attempts
  // fail. The report gives that number and the host asked last.
  backEnd.misbehave("a.txt", {.spoilt = true});
  EXPECT_EQ(check(), (End{2}));
  EXPECT_EQ(installed("res/a.txt"), "a, the new one") << "the old one stays";
  settle();
  ASSERT_THAT(bugs(), testing::SizeIs(1));
  EXPECT_THAT(bugs()[0], HasSubstr("部分资源更新失败,失败次数：3"));
  EXPECT_THAT(bugs()[0], HasSubstr("localhost"));

  backEnd.misbehave("", {});
  EXPECT_EQ(check(), (End{1})) << "the next start fetches what is missing";
}

TEST_F(Update, MovesToABackupHostAfterIncompleteRuns) {
  start();
  auto known = params(release.list());
  known.repeatToBackup = 3;
  // It takes both: three incomplete runs and a percent that lets this client move. Two runs at 100
  // percent, or three at 0, stay with the first host.
  for (const auto& [repeats, percent, host] :
       {std::tuple{2, 100, "127.0.0.1"}, std::tuple{3, 0, "127.0.0.1"}, std::tuple{3, 100, "localhost"}}) {
    ResUpdateManager::setUpdateInfo("dRepeat", repeats);
    known.percent = percent;
    ResUpdateManager::init(known);
    EXPECT_THAT(ResUpdateManager::getResDownloadURL(), HasSubstr(host));
  }
  // The move sets the count back, so the backup host starts afresh.
  EXPECT_EQ(ResUpdateManager::getUpdateInfo("dRepeat", 0), Json(0));
}

TEST_F(Update, PutsScriptsInPlaceTogetherOrNotAtAll) {
  release.files["KestrowU"] = {zipped({{"patch.txt", "new"}}), 0, 1};
  start();
  backEnd.misbehave("KestrowU", {.status = 500});
  EXPECT_EQ(check(), (End{109, "KestrowU-500"}));
  // KestrowS was delivered without fault but isn't put in place while its companion is missing.
  EXPECT_FALSE(EngineUtil::exists("KestrowS"));
  backEnd.misbehave("KestrowU", {});
  // The request for KestrowS would fail now, so success proves that the copy from the first check
  // is used.
  backEnd.misbehave("KestrowS", {.status = 500});
  EXPECT_FALSE(check()) << "what has arrived isn't fetched again";
  EXPECT_EQ(EngineUtil::read("patch.txt"), "new");
  EXPECT_EQ(Settings::SCRIPT_VERSION(), "7");
}

TEST_F(Update, FilesAndFoldersTakeEachOthersPlace) {
  // A folder stands where the script package is to go, and it isn't even empty.
  EngineUtil::makeFolder(EngineUtil::updateFolder() + "KestrowS/old");
  start();
  EXPECT_FALSE(check()) << "new scripts restart the game";
  // First the file a.txt has to make room for a folder of that name, then the folder and all it
  // holds for the file.
  for (const std::string name : {"res/a.txt/deep/c.txt", "res/a.txt"}) {
    release.files.erase(name == "res/a.txt" ? "res/a.txt/deep/c.txt" : "res/a.txt");
    release.files[name] = {name, 0, 0};
    EXPECT_EQ(check(), (End{1}));
    EXPECT_EQ(installed(name), name);
  }
}

TEST_F(Update, AListWithoutADigestLeavesTheScriptsAlone) {
  start();
  EXPECT_FALSE(check());
  const std::string scripts = installed("KestrowS");
  // Scripts are offered here as ordinary files, once as the package and below as loose files that
  // would take the place of packed ones. Without a digest for the list neither may be installed.
  release.files["KestrowS"] = {zipped({{"version.txt", "8\n"}}), 0, ResEntry::Ordinary};
  const auto looseScripts = {"version.txt", "res/tables/startup.json", "res/0_UIEdit/login_login.layout"};
  for (const char* path : looseScripts) release.files[path] = {"8", 0, ResEntry::Ordinary};
  release.files["res/a.txt"].content = "newer";
  release.files.erase("res/ui/b.txt");
  release.publish(backEnd);

  // A version that differs from the installed one is refused with 105 when there is no digest. The
  // installed version still gets its ordinary files, here the newer a.txt; the run without a
  // version then finds nothing left to do.
  for (const auto& [version, code] : {std::pair{"8", 105}, {"7", 1}, {"", 5}}) {
    auto unchecked = params(release.list());
    unchecked.md5.clear();
    unchecked.latCodeVersion = version;
    ResUpdateManager::init(unchecked);
    std::optional<End> end;
    ResUpdateManager::checkRes(handlers(end));
    runUntil([&] { return end.has_value(); });
    ResUpdateManager::cleanupUnusedRes();
    settle();
    EXPECT_EQ(end, (End{code}));
    EXPECT_EQ(installed("KestrowS"), scripts);
    for (const char* path : looseScripts) EXPECT_EQ(installed(path), "") << path;
    // The list no longer names this file, yet the cleanup must not delete on the word of an
    // unchecked list.
    EXPECT_NE(installed("res/ui/b.txt"), "");
  }
  EXPECT_EQ(installed("res/a.txt"), "newer");
}

TEST_F(Update, TakesNoMoreBytesThanTheListSays) {
  release.files = {{"res/plain.txt", {std::string(100'000, 'a'), 0, ResEntry::Ordinary}},
                   {"res/zipped.txt", {std::string(100'000, 'b'), 0, ResEntry::Zipped}}};
  std::string list = release.list();
  // The list now claims 10 bytes instead of 100000 while the digests still fit, so the size alone
  // can stop these files. The loop ends since the new text doesn't match the search.
  for (std::size_t at; (at = list.find(",100000}")) != list.npos;) list.replace(at, 8, ",10}");
  start();
  EXPECT_EQ(check(list), (End{2})) << "although the digests are right";
  // Neither a partial download nor an archive remains.
  EXPECT_THAT(EngineUtil::filesBelow(EngineUtil::updateFolder()), ElementsAre());
}

TEST_F(Update, AMissingPictureWaitsForTheRunThatIsFetchingIt) {
  release.files = {{"res/face.png", {encodePng(Pixels(3, 3)), 2, 0}}};
  start();
  ResUpdateManager::missingResAutoDownload();
  // The picture is in package 2, which a check leaves out, so there is nothing to fetch.
  EXPECT_EQ(check(), (End{5}));
  const auto requests = [this] {
    return std::ranges::count_if(journal(),
                                 [](const auto& entry) { return entry.text.ends_with("/face.png"); });
  };

  // The delay keeps the request open long enough for the picture to be asked for in the meantime.
  backEnd.misbehave("face.png", {.times = 1, .delay = 0.3});
  std::optional<End> end;
  ResUpdateManager::downloadRes(2, 2, 2, 2, handlers(end));
  // Waits until the request is really on its way; asked for any earlier, the picture might start a
  // download of its own.
  for (int i = 0; i < 5000 && requests() == 0; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    step(0);
  }
  const auto face = TextureManager::load("face.png");
  step(0);
  runUntil([&] { return end.has_value(); });
  // The one download serves both the run and the picture, which fills the texture that was handed
  // out before.
  EXPECT_EQ(requests(), 1);
  EXPECT_FALSE(face->missing());
}

TEST_F(Update, AMissingPictureComesOnceThereIsALineAgain) {
  release.files = {{"res/face.png", {encodePng(Pixels(3, 3)), 3, 0}}};
  start();
  ResUpdateManager::missingResAutoDownload();
  EXPECT_EQ(check(), (End{5}));
  // Only the first transfer is cut off. The picture is asked for a single time below, so the
  // second attempt has to come from the update manager.
  backEnd.misbehave("face.png", {.times = 1, .cutAfter = 5});
  const auto face = TextureManager::load("face.png");
  runUntil([&] { return !face->missing(); });
}

TEST_F(Update, MissingPicturesThatWaitOutlastAStop) {
  release.files.clear();
  for (const char* path : {"res/a.png", "res/b.png", "res/c.png"})
    release.files[path] = {encodePng(Pixels(3, 3)), 3, 0};
  start();
  ResUpdateManager::missingResAutoDownload();
  EXPECT_EQ(check(), (End{5}));
  backEnd.misbehave(".png", {.times = 1, .delay = 0.3});
  const auto a = TextureManager::load("a.png"), b = TextureManager::load("b.png");
  step();
  // Both requests are still held back by the delay at this moment.
  ResUpdateManager::stopDownload();
  run(1);
  EXPECT_TRUE(a->missing() && b->missing());
  // Asking for a third picture starts the downloads again, and the two that were waiting are there
  // by the time it is.
  const auto c = TextureManager::load("c.png");
  runUntil([&] { return !c->missing(); });
  EXPECT_FALSE(a->missing() || b->missing());
}

TEST_F(Update, WhoStopsInAHandlerHearsNothingMore) {
  release.files = {{"res/a.txt", {std::string(100'000, 'a'), 2, 0}}};
  start();
  EXPECT_EQ(check(), (End{5}));
  std::optional<End> end;
  auto stopping = handlers(end);
  // Shared, because the handler is copied into two places and both copies must count together.
  const auto stops = std::make_shared<int>();
  const auto stop = [stops](const ResUpdateManager::Progress& dict) {
    // Reports before the first compared file are passed over, so that the stop falls into work
    // that has begun.
    if (dict.cRecord.comparedNum == 0) return;
    ResUpdateManager::stopDownload();
    ++*stops;
  };
  // At this speed the file takes two seconds. The loop below runs for at least one, so the stop
  // comes in the middle of the transfer.
  backEnd.misbehave("a.txt", {.speed = 50'000});
  stopping.downloading = stop;
  ResUpdateManager::downloadRes(2, 2, 2, 2, stopping);
  for (int i = 0; i < 200; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    step();
  }
  settle();
  EXPECT_FALSE(end);

  backEnd.misbehave("", {});
  // A full run in between shows that a stop doesn't block the next download.
  ResUpdateManager::downloadRes(2, 2, 2, 2, handlers(end));
  runUntil([&] { return end.has_value(); });
  end.reset();
  stopping.comparing = stop;
  ResUpdateManager::downloadRes(2, 2, 2, 2, stopping);
  settle();
  run(1);
  EXPECT_FALSE(end);
  // One stop for each of the two runs; a report after a stop would have raised the count.
  EXPECT_EQ(*stops, 2);
}

TEST_F(Update, FetchesPackagesAndMissingPicturesWhilePlaying) {
  release.files.erase("KestrowS");
  release.files["res/face.png"] = {"no real picture", 3, 0};
  start();
  ResUpdateManager::missingResAutoDownload();
  EXPECT_EQ(check(), (End{1}));
  std::optional<End> end;
  EXPECT_TRUE(ResUpdateManager::downloadRes(2, 2, 2, 2, handlers(end)));
  // Refused while another run is going on.
  EXPECT_FALSE(ResUpdateManager::downloadRes(3, 3, 2, 2, {}));
  runUntil([&] { return end.has_value(); });
  EXPECT_EQ(end, (End{1}));
  EXPECT_EQ(installed("res/later.txt"), "for later");
  // Package 3 isn't part of this run, so the picture is still missing.
  EXPECT_EQ(installed("res/face.png"), "");

  // A missing texture that the list knows is fetched in the background. The unknown one must cause
  // no error, or the fixture would fail the test.
  TextureManager::load("face.png");
  TextureManager::load("unknown.png");
  runUntil([&] { return !installed("res/face.png").empty(); });

  end.reset();
  // Slow enough that the run is still going when it is stopped after one step.
  backEnd.misbehave("face.png", {.delay = 0.1});
  release.files["res/face.png"].content = "another";
  release.publish(backEnd);
  ResUpdateManager::init(params(release.list()));
  EXPECT_TRUE(ResUpdateManager::downloadRes(3, 3, 2, 2, handlers(end)));
  step();
  ResUpdateManager::stopDownload();
  settle();
  run(1);
  EXPECT_FALSE(end) << "who stops hears nothing more";
  EXPECT_TRUE(ResUpdateManager::downloadRes(3, 3, 2, 2, handlers(end)));
  runUntil([&] { return end.has_value(); });
  EXPECT_EQ(installed("res/face.png"), "another");
}

namespace {

/// The whole start, from the first scene to the login.
struct UpdateScene : Update {
  // Early enough, as the startup function reads the flag when start() is called and not while the
  // fixture is built.
  UpdateScene() { withScene = true; }

  /// Frames as the player sees them: downloads go on meanwhile.
  template <class Done>
  void watch(const Done& done) {
    // The short sleep gives the real connection time. There is no settle() here, so frames pass
    // while a download is still under way, as they do for a player.
    for (int i = 0; i < 3000 && !done(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      step();
    }
    ASSERT_TRUE(done());
  }
  void watchFor(std::string_view caption) {
    for (int i = 0; i < 3000 && !has(caption); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      step();
    }
    find(caption);  // tells what is there instead
  }
  // The steps that the client has reported; call settle() before, as for bugs().
  std::vector<std::string> steps() {
    std::vector<std::string> steps;
    for (const auto& question : backEnd.questions())
      if (question.name == "report_step") steps.push_back(question.field("step"));
    return steps;
  }
  void answerVersion(const Json& reply) {
    // The reply is turned into text at once and kept in the lambda, since it is asked for later.
    backEnd.answer("get_version", [text = reply.print()](const BackEnd::Question&) { return text; });
  }
};

}  // namespace

TEST_F(UpdateScene, UpdatesOnceAndLeadsToTheLogin) {
  release.publish(backEnd);
  starts = 0;
  start();
  watch([&] { return has("login"); });
  // The first start and the one after the new scripts.
  EXPECT_EQ(starts, 2);
  settle();
  // Sent one after the other, they may overtake each other on the way.
  EXPECT_THAT(steps(), testing::UnorderedElementsAre("1", "2", "3", "1", "2", "4", "5"));
  EXPECT_EQ(EngineUtil::read("a.txt"), "a, the new one");

  // The game is restarted by hand, and the update scene shows the text for code 5 on its way to
  // the login.
  PVEngine::purgeGame();
  step();
  watchFor(UpdateDescription(5));
  watch([&] { return has("login"); });
  EXPECT_EQ(starts, 3) << "nothing was left to do";
}

TEST_F(UpdateScene, ABadReleaseIsSetAsideUntilAMendedOneComes) {
  // Readable JSON, but with a field that the table doesn't know, which is enough to reject the
  // release.
  const std::string badTable = R"({"tips": ["a"], "newField": 1})";
  const auto publish = [this](const std::string& version, const std::string& package) {
    release.version.set("resListVer", version);
    release.files["KestrowS"].content = package;
    release.publish(backEnd);
    PVEngine::purgeGame();
    step();
  };
  // Each release gets one restart; each failure one more, with the app's own files. Before the first of them
  // the packages are unpacked anew. The main interface alone reads the texts of the last one.
  for (const auto& [package, expectedStarts] :
       {std::pair{zipped({{"version.txt", "7\n"}, {"tables/startup.json", badTable}}), 4},
        {"no archive", 4},
        {zipped({{"version.txt", "7\n"}, {"lang/client/mainUI.json", "{"}}), 4}}) {
    // Set before publish(), which itself causes the first of the counted starts.
    starts = 0;
    publish("7", package);
    watchFor("必要资源更新出错");
    // Two more seconds, so that a further restart would show in the count.
    run(2);
    EXPECT_EQ(starts, expectedStarts);
    EXPECT_FALSE(has("login")) << "a forced update has failed";
    EXPECT_TRUE(has("加载资源失败，请尝试以下操作")) << "the alert does not call it done";
  }
  settle();
  EXPECT_THAT(bugs(), testing::Contains(HasSubstr("newField")));

  // A new version with an intact package isn't held back by the failures before it.
  publish("8", zipped({{"version.txt", "8\n"}}));
  watch([&] { return has("login"); });
  EXPECT_EQ(Settings::SCRIPT_VERSION(), "8");
}

TEST_F(UpdateScene, AnUnpackedFileThatWasDamagedIsUnpackedAnew) {
  const std::string name = "tables/startup.json";
  release.version.set("resListVer", "7");
  // The package contains a copy of the table, so that the game reads its unpacked file rather than
  // the one it ships with.
  release.files["KestrowS"].content = zipped({{"version.txt", "7\n"}, {name, EngineUtil::read(name)}});
  release.publish(backEnd);
  start();
  watch([&] { return has("login") && Settings::SCRIPT_VERSION() == "7"; });

  const std::string unpacked = EngineUtil::fullPath(name);
  // Makes sure that the next line empties the unpacked copy and not a file of the game itself.
  ASSERT_THAT(unpacked, HasSubstr("/packages/"));
  ASSERT_TRUE(EngineUtil::write(unpacked, ""));
  PVEngine::purgeGame();
  step();
  watch([&] { return has("login"); });
  // Still the downloaded version: the package was unpacked again instead of being set aside.
  EXPECT_EQ(Settings::SCRIPT_VERSION(), "7");
  EXPECT_FALSE(EngineUtil::read(name).empty());
}

TEST_F(UpdateScene, ABadFileThatIsNotForcedLeavesTheGamePlayable) {
  const auto restart = [this] {
    release.publish(backEnd);
    PVEngine::purgeGame();
    step();
    watch([&] { return has("login"); });
  };
  // The same version as installed, so the update isn't forced and the game may go on without it.
  release.version.set("resListVer", Settings::SCRIPT_VERSION());
  release.files.erase("KestrowS");
  release.files["res/tables/startup.json"] = {"{", 0, ResEntry::Key};
  restart();
  // The file itself was intact and comes from the same release, but one broken key file puts the
  // whole download out of use.
  EXPECT_FALSE(EngineUtil::exists("a.txt")) << "all downloads are set aside";

  release.files.erase("res/tables/startup.json");
  restart();
  EXPECT_EQ(EngineUtil::read("a.txt"), "a, the new one");
}

TEST_F(UpdateScene, TellsWhatKeepsTheGameFromStarting) {
  const std::string url = backEnd.address() + "public/";
  const Json current(Settings::SCRIPT_VERSION());
  const struct {
    Json reply;
    std::string result;
    // The game may go on when the reply names no version or the installed one. It may not with
    // another version, a forced app, the given "resForVer" or an error code; a button then stays
    // on the screen.
    bool goesOn;
  } cases[] = {
      {Json::Record{{"force", "1"}, {"app", "9.9"}}, "更新APP失败", false},
      {Json::Record{{"force", 1}, {"app", "9.9"}, {"ipaPlist", "http://example.com/app"}}, "更新APP失败",
       false},
      {Json::Record{{"resListVer", current}}, "初始化更新失败", true},
      {Json::Record{{"resListVer", "9"}}, "初始化更新失败", false},
      {Json::Record{{"resUrl", url}}, "资源列表获取失败(404)", true},
      {Json::Record{{"resListVer", current}, {"resUrl", url}}, "资源列表获取失败(404)", true},
      {Json::Record{{"resListVer", current}, {"resUrl", url}, {"resForVer", "4"}}, "资源列表获取失败(404)",
       false},
      {Json::Record{{"resListVer", current}, {"verifyApp", 1}}, "未开启资源更新", true},
      {Json::Record{{"code", 13}}, "获取版本信息失败2(13)", false},
  };
  start();
  for (const auto& [reply, result, goesOn] : cases) {
    answerVersion(reply);
    // withScene serves as a signal here: the callback clears it when the scene lets the game go
    // on. It is set again once the result is on the screen, so that a value from the case before
    // can't count.
    SceneUpdate::run([this](bool) { withScene = false; });
    watchFor(result);
    withScene = true;
    EXPECT_EQ(has("我知道了"), !goesOn) << result;
    run(2);
    EXPECT_EQ(withScene, !goesOn) << result;
  }
  run(1);
  EXPECT_TRUE(has("获取版本信息失败2(13)")) << "also after the notice has faded";
  tap("我知道了");
  EXPECT_TRUE(App::current().quitting());
}

TEST_F(UpdateScene, FetchesFurtherPackagesWhileOnePlays) {
  namespace Utils = PackageDownloadUtils;
  release.publish(backEnd);
  start();
  watch([&] { return has("login"); });
  // The check has installed package 1 already, whereas 3 is still to come and the player is told
  // to wait.
  EXPECT_TRUE(Utils::checkPass(1));
  EXPECT_FALSE(Utils::checkPass(3));
  EXPECT_TRUE(has("前方的风景还在下载，请稍候再来"));

  Device::answers().network = Device::Network::Mobile;
  EventDispatcher::dispatchEvent(EventType::LOGIN_LOGIN_GAME_SERVER_SUCCESS);
  run(2);
  settle();
  run(2);
  EXPECT_EQ(Cache::packageDownloadCache().getDownloadState(), PackageDownloadCache::Idle)
      << "not without Wi-Fi";
  Device::answers().network = Device::Network::WiFi;
  // With the four seconds above this makes 62 since the login, enough for the next look at the
  // network.
  run(58);
  // No file belongs to package 3, so it counts as loaded once its turn has come.
  watch([&] { return Utils::getLoadedRes() == 3; });
  EXPECT_EQ(installed("res/later.txt"), "for later");
  EXPECT_TRUE(Utils::checkPass(3));

  settle();
  std::vector<std::string> logs;
  for (const auto& question : backEnd.questions())
    if (question.name == "package_log")
      logs.push_back(question.field("ptype") + ":" + question.field("dtype"));
  // Requests may overtake one another.
  EXPECT_THAT(logs, UnorderedElementsAre("2:11", "2:11", "2:12", "3:1", "3:2"))
      << "the player had to wait for the first";
}

TEST_F(UpdateScene, APackageIsNotCompleteBecauseTheLineWasLost) {
  release.publish(backEnd);
  start();
  watch([&] { return has("login"); });
  // Three faults use up the three attempts of one run, so that the run fails and the next one
  // succeeds.
  backEnd.misbehave("later.txt", {.times = 3, .cutAfter = 1});
  EventDispatcher::dispatchEvent(EventType::LOGIN_LOGIN_GAME_SERVER_SUCCESS);
  run(2);
  watch([&] { return Cache::packageDownloadCache().getDownloadState() == PackageDownloadCache::Idle; });
  // The run is over, but package 2 must not count as loaded while its file is missing.
  EXPECT_EQ(PackageDownloadUtils::getLoadedRes(), 1);
  run(60);
  watch([&] { return PackageDownloadUtils::getLoadedRes() == 3; });
  EXPECT_EQ(installed("res/later.txt"), "for later");
}

TEST_F(UpdateScene, FetchesNoPackageBehindTheLoginForm) {
  release.publish(backEnd);
  start();
  watch([&] { return has("login"); });
  for (const double secondsPlayed : {0.5, 2.0}) {  // before and after the first check
    Device::answers().network = Device::Network::Mobile;
    EventDispatcher::dispatchEvent(EventType::LOGIN_LOGIN_GAME_SERVER_SUCCESS);
    run(secondsPlayed);
    // Going back to the login has to call off the check that the login on the server started.
    // Wi-Fi comes only afterwards, and 62 seconds leave time for a check that was forgotten.
    FlowManager::backToLogin();
    Device::answers().network = Device::Network::WiFi;
    run(62);
    settle();
    for (const auto& question : backEnd.questions()) ASSERT_NE(question.name, "package_log") << secondsPlayed;
  }
}

TEST(PackageDownload, TellsProgressInTenthsRoundedUp) {
  Headless app;
  for (const auto& [bytes, text] :
       {std::pair{12'345, "12.4%"}, {37'500, "37.5%"}, {100'000, "100%"}, {0, "0%"}}) {
    Cache::packageDownloadCache().setTotalRes(100'000);
    Cache::packageDownloadCache().setCurrentRes(bytes);
    EXPECT_EQ(PackageDownloadUtils::getProgressText(), text);
  }
}

TEST_F(UpdateScene, LogosLeadToTheLogin) {
  // Without an update the start leads straight to the login, which is closed next so that its
  // return can mark the end of the logos.
  given.IGNORE_UPDATE = true;
  start();
  ModuleManager::close(ModuleType::LOGIN);
  Scene::running()->addChild(LogoLayer::createLogoLayer());
  // The two runs enclose the moment: the login opens between 3.3 and 3.5 seconds.
  run(3.3);
  EXPECT_FALSE(has("login"));
  run(0.2);
  EXPECT_TRUE(has("login"));

  int ends = 0;
  SceneLogo::run([&] { ++ends; });
  run(5.9);
  EXPECT_EQ(ends, 0);
  run(0.2);
  // Also proves that the callback comes once, between 5.9 and 6.1 seconds.
  EXPECT_EQ(ends, 1);

  release.publish(backEnd);
  Scene::run(SceneUpdate::createLogoScene());
  run(0.9);
  EXPECT_FALSE(has("抵制不良游戏　拒绝盗版游戏　注意自我保护　谨防受骗上当"));
  run(0.2);
  EXPECT_EQ(Scene::running()->getChildren().size(), 1u);
}

// TEST_F would name the suite after this fixture. Overriding TestBody() and calling it from a
// plain test puts it into the suite "Screens" instead; the destructor still checks for errors.
struct UpdateShots : UpdateScene {
  void TestBody() override;
};
TEST(Screens, Update) { UpdateShots().TestBody(); }

void UpdateShots::TestBody() {
  // Checks the screen for problems before it saves the picture, and the name tells which one
  // failed.
  const auto show = [this](const std::string& name) {
    EXPECT_THAT(problems(), ElementsAre()) << name;
    picture("update-" + name + ".png");
  };
  const auto startAgain = [] {
    PVEngine::purgeGame();
    App::current().step(0);
  };
  release.files["res/a.txt"].content = std::string(4'000'000, 'a');
  release.publish(backEnd);
  // Four million bytes at this speed take over two and a half seconds, so the download is still
  // running when its picture is taken about one second in.
  backEnd.misbehave("a.txt", {.speed = 1'500'000});
  Device::answers().network = Device::Network::Mobile;
  start();
  show("notice");
  // The delay holds the version request back, so that its caption stays long enough to be seen.
  backEnd.misbehave("center", {.times = 3, .delay = 1});
  watchFor("正在获取版本信息...");
  show("version");
  watchFor("速度：");
  for (int i = 0; i < 100; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    step();
  }
  show("download");

  answerVersion(Json::Record{{"force", 1}, {"app", "2"}, {"ipaPlist", "https://example.com/app"}});
  startAgain();
  watchFor("取消");
  show("mobile");
  answerVersion(Json::Record{{"resListVer", "9"}});
  startAgain();
  watchFor("我知道了");
  show("restart");
  backEnd.misbehave("center", {.status = 500});
  startAgain();
  watchFor("我知道了");
  show("failure");
  startAgain();
  step();
  // One byte less than 24 MiB is shown as 24M, so the size is rounded up.
  SceneUpdate::onAlertHandler({}, {}, (24 << 20) - 1);
  EXPECT_TRUE(has("游戏需要加载24M的资源包!点击\"确定\"后可以进行下载"));
  show("size");

  backEnd.misbehave("center", {});
  // No callback is needed: the pictures are taken within four seconds, and another scene takes
  // over before the logos end.
  SceneLogo::run({});
  run(1);
  show("logos");
  run(3);
  show("partners");
  const auto scene = make<Scene>();
  scene->addChild(LogoLayer::createLogoLayer());
  Scene::run(scene);
  run(0.8);
  show("publisher");
  run(1.7);
  show("health");
}
