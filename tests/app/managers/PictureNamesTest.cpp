// Reads the client's sources and layouts for the pictures that they name. A name that no table lists would
// show nothing, and without an error.
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <set>

#include "Headless.h"
#include "app/managers/ResManager.h"
#include "art/Catalogue.h"
#include "art/Painter.h"
#include "config/Resources.h"
#include "engine/draw/TextureManager.h"
#include "engine/files/EngineUtil.h"

namespace {

using Tokens = std::vector<std::string>;

/// Texts with their quotes, names with their "::", and single other characters. Comments are left out.
Tokens tokensOf(std::string_view source) {
  // Takes an unsigned char because isalnum is undefined for negative values, which the bytes of
  // Chinese texts are where char is signed.
  const auto inName = [](unsigned char c) { return std::isalnum(c) || c == '_'; };
  Tokens tokens;
  for (std::size_t at = 0, end; at < source.size(); at = end) {
    const char first = source[at];
    end = at + 1;
    if (source.substr(at, 2) == "//") {
      // On a last line without a newline this is npos, which ends the loop too. Otherwise the
      // newline becomes the next token and is dropped below.
      end = source.find('\n', at);
      continue;
    }
    // A backslash skips two characters, so an escaped quote does not close the text. The ++end
    // after the loop takes in the closing quote.
    if (first == '"' || first == '\'') {
      while (end < source.size() && source[end] != first) end += source[end] == '\\' ? 2 : 1;
      ++end;
    } else if (inName(first)) {
      while (end < source.size()) {
        // Keeps 1'000 one token. Otherwise its quote would open a character literal and swallow
        // the code up to the next quote.
        const bool separator = source[end] == '\'' && std::isdigit(static_cast<unsigned char>(first));
        if (source.substr(end, 2) == "::")
          end += 2;
        else if (inName(source[end]) || separator)
          ++end;
        else
          break;
      }
    }
    if (first != ' ' && first != '\n') tokens.emplace_back(source.substr(at, end - at));
  }
  return tokens;
}

bool isText(const std::string& token) { return token.size() >= 2 && token.front() == '"'; }
std::string textOf(const std::string& token) { return token.substr(1, token.size() - 2); }

class PictureNames : public testing::Test {
 protected:
  PictureNames() {
    ResManager::init();
    readConstants("ResType.h");
    readConstants("UIType.h");
  }

  /// What the source names and nobody lists. It sees whole paths, and the names that follow a constant of
  /// `ResType`, `UIType` or `FontType`. Of `"name" + …` it checks that some name begins that way.
  std::vector<std::string> unlistedIn(std::string_view source) const {
    Tokens tokens = tokensOf(source);
    // Padding, so that the loop may look at neighbours without bounds checks: the last real token
    // stands at size - 6, and the furthest start of an argument, after the skip for getResSub, is
    // four further on. The semicolons also stop checkArgument where a source breaks off within a
    // call.
    tokens.insert(tokens.begin(), ";");
    tokens.insert(tokens.end(), 5, ";");
    std::vector<std::string> unlisted;
    for (std::size_t i = 1; i + 5 < tokens.size(); ++i) {
      // A text after "+" is only the tail of a path and can't be looked up.
      if (isText(tokens[i]) && tokens[i - 1] != "+" && isPath(textOf(tokens[i])) &&
          !exists(textOf(tokens[i])))
        unlisted.push_back(textOf(tokens[i]));
      if (!constants_.contains(tokens[i]) || tokens[i + 1] != ",") continue;

      std::string group = constants_.at(tokens[i]), sub;
      // Here the constant names the sub-group: its value moves to `sub`, and the group becomes
      // "ui", or "font" below.
      if (tokens[i].starts_with("UIType")) sub = std::exchange(group, "ui");
      if (tokens[i].starts_with("FontType")) sub = std::exchange(group, "font");
      if (tokens[i - 1] == "(" && tokens[i - 2].ends_with("getResSub")) {
        // getResSub has the sub-group as its second argument. In getResSub(ResType::FONT,
        // FontType::FNT, "c") the index moves on to FontType::FNT, so "c" is checked as the name,
        // and once only, as the loop goes on behind that constant. A sub-group held in a variable
        // can't be known here and is passed over.
        i += 2;
        if (!isText(tokens[i]) && !constants_.contains(tokens[i])) continue;
        sub = isText(tokens[i]) ? textOf(tokens[i]) : constants_.at(tokens[i]);
      }
      // What follows the group here is a sub-group, not a picture's name.
      if (tokens[i - 1] == "(" && tokens[i - 2].ends_with("getResTable")) continue;
      checkArgument(tokens, i + 2, ResManager::getResTable(group, sub), unlisted);
    }
    return unlisted;
  }

  pv::Headless app;
  const std::string client = EngineUtil::assetFolder() + "../src/app/";

 private:
  void readConstants(const std::string& header) {
    const Tokens tokens = tokensOf(EngineUtil::read(client + "gamedefine/client/" + header));
    std::string space;
    for (std::size_t i = 2; i < tokens.size(); ++i) {
      if (tokens[i - 1] == "namespace") space = tokens[i];
      // In NAME = "value" the name stands two tokens before the text.
      if (isText(tokens[i])) constants_[space + "::" + tokens[i - 2]] = textOf(tokens[i]);
    }
  }

  static bool isPath(const std::string& text) {
    const bool picture = text.ends_with(".png") || text.ends_with(".fnt");
    return picture && text.find('/') != text.npos && text.find_first_of("% ") == text.npos;
  }

  static bool exists(const std::string& path) {
    return config::record<config::Resources>().paths.contains(path) || TextureManager::exists(path);
  }

  /// Checks the texts that the argument at `first` may begin with: itself, or both sides of a "?:".
  static void checkArgument(const Tokens& tokens, std::size_t first,
                            const std::map<std::string, std::string>& names,
                            std::vector<std::string>& unlisted) {
    int depth = 0;
    for (std::size_t i = first; tokens[i] != ";"; ++i) {
      if (tokens[i] == "(" || tokens[i] == "{") ++depth;
      if (tokens[i] == ")" || tokens[i] == "}") --depth;
      // The bracket that closes the call makes the depth negative; a comma at depth 0 ends the
      // argument. In `on("x") ? "b" : "btn_help"` the "x" lies at depth 1 and is skipped, while
      // the other two follow "?" and ":" and are checked.
      if (depth < 0 || (depth == 0 && tokens[i] == ",")) return;
      const bool begins = i == first || tokens[i - 1] == "?" || tokens[i - 1] == ":";
      if (depth > 0 || !begins || !isText(tokens[i])) continue;
      const std::string name = textOf(tokens[i]);
      // Names are sorted, so if any begins with `name`, the first one not below it does. One
      // lookup thus serves both the exact name and the beginning before a "+".
      const auto next = names.lower_bound(name);
      const bool listed =
          next != names.end() && (tokens[i + 1] == "+" ? next->first.starts_with(name) : next->first == name);
      if (!listed) unlisted.push_back(name);
    }
  }

  std::map<std::string, std::string> constants_;  // "ResType::LOGIN" → "login"
};

}  // namespace

TEST_F(PictureNames, MisspeltOnesAreNoticed) {
  EXPECT_EQ(unlistedIn(R"(
      getRes(ResType::PUBLIC, "empty"); getRes(ResType::PUBLIC, "a");  // getRes(ResType::PUBLIC, "comment")
      uiSkin(UIType::BUTTON, on("x") ? "b" : "btn_help", {1'000, '"'});
      getResSub(ResType::COPY, "copySweep", "win_wing"); getResSub(ResType::FONT, FontType::FNT, "c");
      getRes(ResType::PUBLIC, "icon_money_" + unit); getRes(ResType::PUBLIC, "d_" + unit);
      <image src="UI/public/empty.png" pressed="UI/e.png"/>)"),
            (std::vector<std::string>{"a", "b", "c", "d_", "UI/e.png"}));
}

TEST_F(PictureNames, AllThatAreListedCanBePainted) {
  const std::set<std::string> kindsWithMotif{"icon", "medal", "emblem", "round"};
  std::set<std::pair<std::string, std::string>> seen;
  config::record<config::Resources>().each([&](const config::Resources::Entry& entry) {
    if (!entry.path.ends_with(".png")) return;
    auto picture = pv::Painter::describe(entry.path, entry.description);
    if (!seen.emplace(picture.kind, picture.about).second) return;
    picture.size = {16, 16};
    EXPECT_NO_THROW(pv::Painter::paint(entry.path, picture)) << entry.path;
    const pv::art::Look look = pv::art::lookOf(picture.about);
    // An `about` that gives a hue or a state need not name a motif.
    const bool onlyLook = !look.hue.empty() || look.state != pv::art::Look::Normal;
    if (kindsWithMotif.contains(picture.kind) && !picture.about.empty() && !onlyLook)
      EXPECT_TRUE(pv::art::namesMotif(picture.about)) << entry.path << " shows an unknown " << picture.about;
  });
}

TEST_F(PictureNames, AllInCodeAndLayoutsAreListed) {
  for (const std::string& folder : {client, EngineUtil::assetFolder()}) {
    const auto files = EngineUtil::filesBelow(folder);
    // Without this a wrong folder would pass with nothing read.
    ASSERT_FALSE(files.empty()) << folder;
    for (const std::string& file : files) {
      if (!file.ends_with(".cpp") && !file.ends_with(".h") && !file.ends_with(".layout") &&
          !file.ends_with(".effect"))
        continue;
      EXPECT_EQ(unlistedIn(EngineUtil::read(file)), std::vector<std::string>{})
          << file.substr(folder.size()) << " names pictures that assets/tables/resources/ does not list";
    }
  }
}

TEST_F(PictureNames, AnIconWithoutANameIsThePlaceholder) {
  for (const std::string& path :
       {ResManager::getItemIcon(""), ResManager::getSkillIcon(""), ResManager::getHeadIcon("")})
    EXPECT_TRUE(pv::TextureManager::exists(path)) << path;
}
