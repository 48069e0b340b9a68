// What a picture shows and how large it is, as far as its name tells.
#include <optional>

#include "art/Catalogue.h"
#include "art/Painter.h"
#include "engine/core/Limits.h"

namespace pv::Painter {
namespace {

struct Rule {
  // Separated by single spaces, where `any` splits them. A doubled space would make an empty word,
  // which `holds` finds at the start of a name, so the rule would catch whatever reaches it.
  std::string_view words;  // any of them
  std::string_view kind;
  // Left empty, the catalogue's size counts: "switch_bg" gets the usual "track", "text_input" one
  // of 200 × 40.
  std::optional<Size> size = {};  // where it differs from the default of the kind
};
// The first that fits counts, so what is special comes first. Words with a "/" are sought in the whole path,
// others in the file's name.
constexpr Rule rules[] = {
    {"empty null transparent", "blank"},
    {"Icon/Item/ Icon/buff/ Icon/villa/ Icon/achievechain/", "icon"},
    {"Icon/skill/ Icon/Skill/", "medal"},
    {"Icon/Head/ player_head headicon", "face"},
    {"Icon/Bust/ bust", "bust"},
    {"EntityModel/", "figure"},
    {"Icon/Title/", "words"},
    {"red_point redot tips_redot hongdian", "dot"},
    {"biaoqing emotion emote chat_face", "emote"},
    {"mask shade barrier", "mask"},
    {"light particle effect glow circling flash", "glow"},

    {"close", "close"},
    {"arrow expend drop_down", "arrow"},
    {"checkBox/cross radioButton/cross gou", "tick"},
    {"checkBox/ radioButton/", "check"},
    {"tabBar/ accordion/ tab navbar accord", "tab"},
    {"thumb switch_cover", "thumb"},
    {"switch_bg slider/bg scrollBar/v_bg scrollBar/h_bg prog_bar_bg progress_bar_bg hp_back", "track"},
    {"slider/progress scrollBar/ prog_bar_item progress_bar bar", "bar"},
    {"btn_help btn_tip btn_back", "round"},
    {"btn Btn button button/", "button"},

    {"sep_line line decoration adorn dec", "line"},
    {"white_frame green_frame blue_frame purple_frame orange_frame red_frame gold_frame selected_frame "
     "box_select",
     "frame"},
    {"bag_frame iconBg icon_bg goods_bg itemBg slot", "slot"},
    {"win_bg bg_no_title win_back window", "window"},
    {"border_frame inner_frame", "panel"},
    {"textInput/ input_back text_input", "track", Size{200, 40}},
    {"title_bg title_back win_title", "title"},
    {"text_bg name_bg nameBg notice_bg broadcast_bg tips_bg prompt_bg text_act_bg art_label_bg", "shade"},
    {"letter paper scroll talk_bg", "paper"},
    {"loading_bg login_bg scene_bg background create_role_back", "ground"},
    {"bg back di frame kuang panel default", "panel", Size{64, 64}},
    {"text txt title word", "words", Size{120, 36}},
    {"banner", "banner"},
};
/// `word` begins where a word of the name begins; letters may follow ("btn" in "btn2", "tab" in "tabBar").
bool holds(std::string_view name, std::string_view word) {
  // Digits, signs and capitals are not small, so a word may begin right after them.
  const auto small = [](char c) { return c >= 'a' && c <= 'z'; };
  // A rejected place doesn't end the search: in "embark_bar" the "bar" after "m" fails, but the
  // one after "_" fits.
  for (std::size_t at = name.find(word); at != std::string_view::npos; at = name.find(word, at + 1)) {
    // A word that starts with a capital marks its own beginning: "Btn" fits "okBtn", while "bar"
    // doesn't fit "toolbar".
    if (at == 0 || !small(name[at - 1]) || !small(word.front())) return true;
  }
  return false;
}

bool any(std::string_view path, std::string_view words) {
  // Without a slash `rfind` gives `npos`, and adding 1 wraps around to 0, so the whole path is the
  // name.
  const std::string_view name = path.substr(path.rfind('/') + 1);
  while (!words.empty()) {
    // The last word has no space behind it; here `npos` becomes the length that is left.
    const std::size_t end = std::min(words.find(' '), words.size());
    const std::string_view word = words.substr(0, end);
    if (holds(word.find('/') == word.npos ? name : path, word)) return true;
    // Takes the space away too, but never more than is left, which would be undefined.
    words.remove_prefix(std::min(end + 1, words.size()));
  }
  return false;
}

// The order of the rules decides: "btn_close" fits "close" as well as "btn", and becomes "close"
// because that rule stands higher.
Picture guess(std::string_view path) {
  for (const Rule& rule : rules) {
    // `value_or` works out its argument in either case, so the catalogue is asked for the kind
    // even if the rule has a size.
    if (any(path, rule.words))
      return {.kind = std::string(rule.kind),
              .size = rule.size.value_or(art::Catalogue::get().kind(rule.kind, path).size)};
  }
  return {.kind = "emblem"};
}

/// Removes the first word from the text.
std::string_view takeWord(std::string_view& text) {
  const std::string_view word = text.substr(0, text.find(' '));
  text.remove_prefix(std::min(word.size() + 1, text.size()));
  return word;
}

/// "200x60"
Size readSize(std::string_view path, std::string_view word) {
  const std::size_t cross = word.find('x');
  const std::string name = "\"" + std::string(path) + "\"";
  // A description that begins with a digit must begin with a size, so the name of a kind can't
  // start with one.
  if (cross == word.npos) throw Error(name + " has no size \"" + std::string(word) + "\"");
  return {Limit::pictureSide.parse(word.substr(0, cross), "the width of " + name),
          Limit::pictureSide.parse(word.substr(cross + 1), "the height of " + name)};
}

}  // namespace

Picture describe(std::string_view path, std::string_view description) {
  std::optional<Size> size;
  // `takeWord` shortens `description`, so the kind is now its first word.
  if (description.find_first_of("0123456789") == 0) size = readSize(path, takeWord(description));

  Picture picture;
  if (const std::string_view word = takeWord(description); word.empty()) {
    picture = guess(path);
  } else {
    const std::size_t colon = word.find(':');
    // Without a colon, `npos` takes the whole word as the kind, and `about` stays empty.
    picture.kind = word.substr(0, colon);
    picture.size = art::Catalogue::get().kind(picture.kind, path).size;
    if (colon != word.npos) picture.about = word.substr(colon + 1);
  }
  // Comes last, so that a given size replaces the one from the rules or the catalogue.
  if (size) picture.size = *size;
  picture.caption = description;
  return picture;
}

}  // namespace pv::Painter
