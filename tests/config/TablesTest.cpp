/*
 * Drives the readers of the game's JSON tables inside a headless app and checks either the exact
 * error they throw or the value they give. Tests of errors write a faulty, clashing or oversized
 * file below the update folder and then call a reader that has to load it. Tests of values ask the
 * tables that come with the game, so a change of that data can need a change here. Files have to
 * lie in place before the reader's first call, and a table read earlier in the same test must be
 * forgotten.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Headless.h"
#include "Release.h"
#include "app/common/GameDefConfig.h"
#include "app/common/Lang.h"
#include "app/common/LanguageReader.h"
#include "app/common/langReader.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/gamedefine/client/NameList.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/gamedefine/client/ResType.h"
#include "app/gamedefine/client/clientDefine.h"
#include "app/gamedefine/server/PropertyIdDef.h"
#include "app/gamedefine/server/SystemParamDef.h"
#include "app/globalvar/Settings.h"
#include "app/managers/ResManager.h"
#include "config/Attrs.h"
#include "config/BorderFrames.h"
#include "config/Careers.h"
#include "config/Consts.h"
#include "config/Items.h"
#include "config/Levels.h"
#include "config/Scenes.h"
#include "config/SkillEffects.h"
#include "config/Sounds.h"
#include "config/Startup.h"
#include "engine/files/EngineUtil.h"

namespace {

class Tables : public testing::Test {
 protected:
  // GoogleTest builds a new fixture for each test, so files written, packages mounted and tables
  // loaded by one test go through a different app object than those of the next.
  pv::Headless app;

  /// What is wrong with `tables/careers.json` when it holds this.
  std::string mistakeIn(const std::string& careers) {
    EngineUtil::write(EngineUtil::updateFolder() + "tables/careers.json", careers);
    // The cases replace the same file within one app, so the table read for the case before has to
    // be dropped. It is forgotten under its relative name, not under the path it was written to.
    EngineUtil::forget("tables/careers.json");
    try {
      // Which row is asked for doesn't matter, as the call is only there to make the table load.
      // The list with id 2 twice has no row 1 and still has to give its own message.
      t_career::find(1);
    } catch (const pv::Error& error) {
      return error.what();
    }
    // An empty text stands for a table that was read without an error.
    return {};
  }
};

}  // namespace

TEST_F(Tables, AMistakeTellsFileRowAndField) {
  // Each case holds one mistake, and the message has to lead to it: the file, then the row, then
  // the field where there is one. In the case with "sekt" the first row has no id, yet the message
  // expected is about the second.
  const struct {
    const char *careers, *mistake;
  } cases[] = {
      {R"([{"id": 1, "actorName": 7}])", "tables/careers.json, 1, actorName: no text"},
      {R"([{"id": 1}, {"id": 2, "male": 1}])", "tables/careers.json, 2, male: neither true nor false"},
      {R"([{"id": 1, "attackDistance": 1.5}])", "tables/careers.json, 1, attackDistance: no whole number"},
      {R"([{"sect": "x"}, {"id": 2, "sekt": "x"}])", "tables/careers.json, 2: nobody knows \"sekt\""},
      {R"([{"id": 2}, {"id": 2}])", "tables/careers.json has 2 twice"},
      {R"({"id": 1})", "tables/careers.json: no list"},
      {R"([{"id": 1, "sect": "x", "sect": "y"}])", "tables/careers.json: \"sect\" stands there twice"},
  };
  for (const auto& table : cases) EXPECT_EQ(mistakeIn(table.careers), table.mistake);
  // Only the start is compared, as what follows the file name describes the broken JSON itself.
  EXPECT_TRUE(mistakeIn("[{").starts_with("tables/careers.json: "));
  // A row with nothing but its id is enough, so fields that are left out are no mistake.
  EXPECT_EQ(mistakeIn(R"([{"id": 1}])"), "");
}

TEST_F(Tables, AKeyMayStandInOnlyOneFile) {
  // Each added file repeats something the game's own files already hold. The first case repeats
  // text 100000 but asks for 100001, so the clash must be found while loading and not when the key
  // is looked up. Both resource cases come to the same path, once from a short name under "public"
  // and once written out under "files", so it is the finished paths that are compared.
  const struct {
    const char *file, *content;
    void (*read)();
    const char* mistake;
  } cases[] = {
      {"lang/texts/x.json", R"({"100000": "好"})", [] { langReader::text(100001); },
       "lang/texts/x.json, 100000: stands in lang/texts/common.json too"},
      {"lang/client/x.json", R"({"ClientTexts": {"a": "好", "common_yes": "好"}})", [] { Lang::ActorMgr(1); },
       "lang/client/x.json, ClientTexts, common_yes: stands in lang/client/common.json too"},
      {"tables/consts/x.json", R"({"minGridCnt": [1]})", [] { consts(); },
       "tables/consts/x.json, minGridCnt: stands in tables/consts.json too"},
      {"tables/careers/x.json", R"([{"id": 1}])", [] { t_career::find(1); },
       "tables/careers.json has 1 twice"},
      {"tables/resources/x.json", R"({"public": ["empty"]})", ResManager::init,
       "tables/resources/x.json, public, row 1: \"UI/public/empty.png\" stands there twice"},
      {"tables/resources/x.json", R"({"files": ["UI/public/empty.png"]})", ResManager::init,
       "tables/resources/x.json, files, row 1: \"UI/public/empty.png\" stands there twice"},
  };
  for (const auto& test : cases) {
    EngineUtil::write(EngineUtil::updateFolder() + test.file, test.content);
    // The function itself is handed over, not its result, because the matcher has to make the call
    // to catch what it throws. StrEq compares the whole message.
    EXPECT_THAT(test.read, testing::ThrowsMessage<pv::Error>(testing::StrEq(test.mistake)));
  }
}

TEST_F(Tables, UpdatesAndPackagesReplaceFilesAndAddOthers) {
  // One entry starts with res/ and the other doesn't, and both have to be found under the same
  // kind of name.
  EngineUtil::write("patch.zip", zipped({{"res/lang/texts/login.json", R"({"101001": "换服"})"},
                                         {"lang/texts/new.json", R"({"7": "旧"})"}}));
  // Without the package the checks below would fail for the wrong reason, so the test ends here if
  // it can't be mounted.
  ASSERT_TRUE(EngineUtil::mount(EngineUtil::writablePath("patch.zip")));
  // The same file is in the package with another text for 7, which decides below who wins: the
  // update folder does.
  EngineUtil::write(EngineUtil::updateFolder() + "res/lang/texts/new.json", R"({"7": "新"})");
  // This is no complete JSON, so the readings below would throw if a file ending in .tmp were
  // taken for a table.
  EngineUtil::write(EngineUtil::updateFolder() + "res/lang/texts/half.json.tmp", "{");

  // Text 101001 comes from the package, 7 from the update folder, and 100000 is still there from a
  // file that neither of them replaced.
  EXPECT_EQ(langReader::text(101001), "换服");
  EXPECT_EQ(langReader::text(7), "新");
  EXPECT_EQ(langReader::text(100000), "确定");
}

TEST_F(Tables, CountsAndSizesHaveLimits) {
  // Small tables can ask for huge amounts of work. In the second case each counter is modest, but
  // 900 times 900 makes 810000 names, so the product needs a limit as well as each range.
  const struct {
    const char *file, *content;
    void (*read)();
    const char* mistake;
  } cases[] = {
      {"resources", R"({"a": ["a{0..2000000000}.png"]})", ResManager::init, "a counter must be from 0"},
      {"resources", R"({"a": ["a{1..900}_{1..900}"]})", ResManager::init, "the number of names must be"},
      {"resources", R"({"a": ["a 99999x1"]})", ResManager::init, "the width of \"UI/a/a.png\" must be"},
      {"effects", R"([{"id": 1, "repeatCount": 2000000000}])", [] { skillEffectsReader::all(); },
       "tables/effects.json, 1: repeatCount must be from 0 to 100, not 2000000000"},
  };
  for (const auto& [file, content, read, mistake] : cases) {
    // A relative path is enough for writing, as it counts from the writable folder.
    EngineUtil::write(std::string("update/tables/") + file + ".json", content);
    EXPECT_THAT(read, testing::ThrowsMessage<pv::Error>(testing::HasSubstr(mistake)));
  }

  // With no tips to choose from, the call has to give an empty text instead of reaching into an
  // empty list.
  EngineUtil::write("update/tables/startup.json", R"({"tips": []})");
  EXPECT_EQ(GameTipsConfig::getNextTip(), "");
  // The sign of a code is dropped for display, but 2147483648 doesn't fit into 32 bits, so the
  // negation has to happen in a wider type.
  EXPECT_THAT(Lang::ActorMgr(INT32_MIN), testing::HasSubstr("2147483648"));
}

TEST_F(Tables, OurOwnCanBeRead) {
  EXPECT_EQ(Define::MARTITLLAYER(6), "赤烛堂");
  EXPECT_EQ(Define::PLAYER_PROPERTY_NAME(9), "气血上限");
  EXPECT_EQ(Define::enplayerName(Define::PropCreature::P_TALENT), "根骨");
  // A property without a name of its own gives an empty text, not an error, and so does a quest
  // type beyond the list.
  EXPECT_EQ(Define::enplayerName(Define::PropCreature::P_LEVEL), "");
  EXPECT_EQ(Define::QUEST_TYPE_NAME[Define::EQuestType::qtJiXiong], "缉凶");
  EXPECT_EQ(Define::QUEST_TYPE_NAME[99], "");
  EXPECT_EQ(GameDefConfig::getFightAttrName("hurtRelief"), "伤害减免");
  EXPECT_EQ(GameDefConfig::getColor(2), "#3ecb5a");
  EXPECT_EQ(GameDefConfig::getColor(7, GameDefConfig::ColorForm::Name), "金色");
  EXPECT_GT(levelupexps::get(2), 0);
  // One level past the last has no entry and counts as 0, so callers needn't check for the highest
  // level first.
  EXPECT_EQ(levelupexps::get(levelupexps::size() + 1), 0);
  EXPECT_EQ(WorldLevelConfig::getExpByLevelDistance(12), 40);
  EXPECT_EQ(consts().minGridCnt.size(), 5U);
  EXPECT_EQ(BorderFrames::get(1001).size(), 1U);
  EXPECT_TRUE(EngineUtil::exists(Sounds::get("button")));
  // Each call moves on to another tip, so the first has to be kept for the comparison.
  const std::string tip = GameTipsConfig::getNextTip();
  EXPECT_NE(tip, GameTipsConfig::getNextTip());
  EXPECT_EQ(t_download_reward::itemCode(1), 28181);
}

TEST_F(Tables, TextsFillTheirPlaces) {
  EXPECT_EQ(langReader::getString(119703, "灰獾", 3), "灰獾（3级）");
  // Without arguments the places stay as they are in the table.
  EXPECT_EQ(langReader::getString(119703), "%s（%s级）");
  EXPECT_EQ(Lang::ActorMgr(-2), Lang::ActorMgr(2));
  // A code without a text of its own gets the general one, with the code filled in.
  EXPECT_EQ(Lang::ActorMgr(77), "操作失败，请稍后再试（77）");
  // The cases cover the irregular places. 10 is a bare 十, but within 110 the ten takes its 一. 105
  // needs a 零 for the missing tens, and 2008 has only one 零 for two empty places. 10012 skips
  // thousands and hundreds and so gets both, 零 and 一十.
  const struct {
    int number;
    const char* text;
  } numerals[] = {{0, "零"},         {10, "十"},        {12, "十二"},       {20, "二十"},
                  {105, "一百零五"}, {110, "一百一十"}, {2008, "二千零八"}, {10012, "一万零一十二"}};
  for (const auto& n : numerals) EXPECT_EQ(langReader::getChineseNumString(n.number), n.text);
}

TEST_F(Tables, NPCsSpeakToThePlayer) {
  using namespace LanguageReader;
  // The text has two kinds of braces. {他|她} is a choice, of which 1 takes the left side, while the
  // braces around the style belong to the markup and must come through untouched.
  pv::EngineUtil::write(pv::EngineUtil::updateFolder() + "lang/talk/test.json",
                        R"({"9": {"text": "<font style={color='#ff0000'}>{他|她}</font>"}})");
  EXPECT_EQ(getNPCDialogParam(9, "阿舟", 1).text, "<font style={color='#ff0000'}>他</font>");
  EXPECT_EQ(getTaskNameLanguage(7).targets.size(), 3U);
  // A player may have angle brackets in the name. The name goes through literal() so that it is
  // shown as written and not read as markup.
  EXPECT_EQ(getNPCDialogParam(1, "<阿谷>", 1).text,
            "外乡人？不对，我认得这双鞋。你是渡口新来的" + literal("<阿谷>") + "。");
  EXPECT_EQ(getNPCDialogParam(6121, "", 2).text, "花车今天就发，竹帘的只收五百银币，谁家的姑娘不来瞧瞧？");
  EXPECT_FALSE(getNPCDialogParam(1, "", 1).isPlayer);
  EXPECT_TRUE(getNPCDialogParam(2, "", 1).isPlayer);
}

TEST_F(Tables, NPCsOpenWindowsThatExist) {
  settings().REMOTE_CALLS = true;  // as shipped
  for (const SceneRow* scene : scenesReader::getScenes())
    for (const NpcRow* npc : scenesReader::getNpcs(scene->id)) {
      // Two types of NPC open windows. The check below works both ways: an NPC of these types must
      // name a window, and one of another type must not.
      const bool opens = npc->hasType(Define::NPC_TYPE_OPENUI) || npc->hasType(Define::NPC_TYPE_NPCOPENUI);
      // Calling front() on an empty list is undefined, so the list is tested first.
      const std::string name = npc->openUI.empty() ? "" : npc->openUI.front();
      EXPECT_EQ(opens, !name.empty()) << npc->name;
      const auto view = findView(name);
      // Knowing the name isn't enough, as a feature has to have registered the view too. The view
      // is dereferenced only after it was found.
      EXPECT_TRUE(name.empty() || (view && Features::all().views.contains(*view)))
          << npc->name << " names the view " << name;
    }
}

TEST_F(Tables, PicturesAreFoundByName) {
  // The names have to be registered before any of the lookups below.
  ResManager::init();
  EXPECT_EQ(ResManager::getMoneyIcon(2), "UI/public/icon_money_2.png");
  EXPECT_EQ(ResManager::getResSub(ResType::FONT, FontType::FNT, "arial"), "font/arial.fnt");
  // An unknown picture of a known type is a gap in the data and gives an empty path. An unknown
  // type or subtype is a mistake in the code and throws.
  EXPECT_EQ(ResManager::getRes(ResType::PUBLIC, "no such"), "");
  EXPECT_THROW(ResManager::getRes("no such", "empty"), pv::Error);
  EXPECT_THROW(ResManager::getResSub(ResType::UI, "no such", "empty"), pv::Error);

  EXPECT_EQ(ResManager::getBufferIcon(0), "");
  EXPECT_EQ(ResManager::getTitleIcon(""), "");
  EXPECT_EQ(ResManager::getHolisonLevelIcon(2, 5), "Copy/HeroExpedition/level_2_5.png");
  // The icon's name and the text's are looked up apart, so an unknown icon doesn't cost the text.
  EXPECT_EQ(ResManager::getFunctionIcon("no such", "bag").text, "Icon/Function/Text/bag.png");

  // A bound item has the id of the plain one plus an offset, which has to be taken off again to
  // find the shared picture.
  EXPECT_EQ(ResDefine::getItemPath(20049 + ItemRow::BOUND_OFFSET), "Icon/Item/20049.png");

  // Icons of unknown things have a fallback that is there.
  EXPECT_EQ(ResDefine::getHeadPath(99, 2), "Icon/Head/1108.png");
  // Only the existence of the pictures is checked. Another fallback may be chosen freely, but its
  // file has to be there.
  for (const auto& icon :
       {ResDefine::getHeadPath(0), ResDefine::getItemPath(99), ResDefine::getSkillPath(99),
        ResDefine::getAchievePath(0), ResDefine::getBuffIconPath(99), ResDefine::getModelPath(99),
        ResDefine::getMinMapPath("no such"), ResDefine::getItemImgFrame(7), ResDefine::getCoinPath(3),
        AgentResConfig::getLogo(), AgentResConfig::getLoadingBackground().src})
    EXPECT_TRUE(TextureManager::exists(icon)) << icon;
}
