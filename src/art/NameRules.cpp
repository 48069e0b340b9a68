// What a picture shows and how large it is, as far as its name tells.
#include <charconv>

#include "art/Painter.h"

namespace pv::Painter {
namespace {

struct Rule {
  std::string_view words;  // any of them
  Kind kind;
  double width, height;
};
// The first that fits counts, so what is special comes first. Words with a "/" are sought in the whole path,
// others in the file's name.
constexpr Rule rules[] = {
    {"empty null transparent", Kind::Blank, 4, 4},
    {"Icon/Item/ Icon/buff/ Icon/villa/ Icon/achievechain/", Kind::Icon, 64, 64},
    {"Icon/skill/ Icon/Skill/", Kind::Medal, 64, 64},
    {"Icon/Head/ player_head headicon", Kind::Face, 64, 64},
    {"Icon/Bust/ bust", Kind::Bust, 300, 400},
    {"EntityModel/", Kind::Figure, 120, 180},
    {"Icon/Title/", Kind::Words, 160, 40},
    {"red_point redot tips_redot hongdian", Kind::Dot, 22, 22},
    {"biaoqing emotion emote chat_face", Kind::Emote, 48, 48},
    {"mask shade barrier", Kind::Mask, 16, 16},
    {"light particle effect glow circling flash", Kind::Glow, 64, 64},

    {"close", Kind::Close, 48, 48},
    {"arrow expend drop_down", Kind::Arrow, 36, 36},
    {"checkBox/cross radioButton/cross gou", Kind::Tick, 32, 32},
    {"checkBox/ radioButton/", Kind::Check, 32, 32},
    {"tabBar/ accordion/ tab navbar accord", Kind::Tab, 130, 48},
    {"thumb switch_cover", Kind::Thumb, 32, 32},
    {"switch_bg slider/bg scrollBar/v_bg scrollBar/h_bg prog_bar_bg progress_bar_bg hp_back", Kind::Track,
     200, 20},
    {"slider/progress scrollBar/ prog_bar_item progress_bar bar", Kind::Bar, 190, 12},
    {"btn_help btn_tip btn_back", Kind::Round, 60, 60},
    {"btn Btn button button/", Kind::Button, 140, 48},

    {"sep_line line decoration adorn dec", Kind::Line, 300, 10},
    {"white_frame green_frame blue_frame purple_frame orange_frame red_frame gold_frame selected_frame "
     "box_select",
     Kind::Frame, 64, 64},
    {"bag_frame iconBg icon_bg goods_bg itemBg slot", Kind::Slot, 64, 64},
    {"win_bg bg_no_title win_back window", Kind::Window, 180, 180},
    {"border_frame inner_frame", Kind::Panel, 40, 40},
    {"textInput/ input_back text_input", Kind::Track, 200, 40},
    {"title_bg title_back win_title", Kind::Title, 260, 44},
    {"text_bg name_bg nameBg notice_bg broadcast_bg tips_bg prompt_bg text_act_bg art_label_bg", Kind::Shade,
     300, 40},
    {"letter paper scroll talk_bg", Kind::Paper, 80, 80},
    {"loading_bg login_bg scene_bg background create_role_back", Kind::Ground, 750, 1334},
    {"bg back di frame kuang panel default", Kind::Panel, 64, 64},
    {"text txt title word", Kind::Words, 120, 36},
    {"banner", Kind::Banner, 320, 60},
};
/// `word` begins where a word of the name begins; letters may follow ("btn" in "btn2", "tab" in "tabBar").
bool holds(std::string_view name, std::string_view word) {
  const auto small = [](char c) { return c >= 'a' && c <= 'z'; };
  for (std::size_t at = name.find(word); at != std::string_view::npos; at = name.find(word, at + 1)) {
    if (at == 0 || !small(name[at - 1]) || !small(word.front())) return true;
  }
  return false;
}

bool any(std::string_view path, std::string_view words) {
  const std::string_view name = path.substr(path.rfind('/') + 1);
  while (!words.empty()) {
    const std::size_t end = std::min(words.find(' '), words.size());
    const std::string_view word = words.substr(0, end);
    if (holds(word.find('/') == word.npos ? name : path, word)) return true;
    words.remove_prefix(std::min(end + 1, words.size()));
  }
  return false;
}

/// The usual size of a kind that a line names itself.
Size usual(Kind kind) {
  for (const Rule& rule : rules) {
    if (rule.kind == kind) return {rule.width, rule.height};
  }
  return {64, 64};
}

}  // namespace

Entry read(std::string_view folder, std::string_view line) {
  const auto next = [&line] {
    const std::size_t end = std::min(line.find(' '), line.size());
    const std::string_view word = line.substr(0, end);
    line.remove_prefix(std::min(end + 1, line.size()));
    return word;
  };
  Entry entry;
  const std::string name(next());
  entry.path = std::string(folder) + name + (name.find('.') == name.npos ? ".png" : "");

  std::string_view word = next();
  Size size;
  if (const std::size_t cross = word.find('x');
      cross != std::string_view::npos && word.front() >= '0' && word.front() <= '9') {
    int width = 0, height = 0;
    std::from_chars(word.data(), word.data() + cross, width);
    std::from_chars(word.data() + cross + 1, word.data() + word.size(), height);
    if (width <= 0 || height <= 0) throw Error("\"" + name + "\" has no size \"" + std::string(word) + "\"");
    size = {static_cast<double>(width), static_cast<double>(height)};
    word = next();
  }
  if (!word.empty()) {
    const std::size_t colon = std::min(word.find(':'), word.size());
    entry.picture.kind = kindOf(word.substr(0, colon));
    entry.picture.about = word.substr(std::min(colon + 1, word.size()));
    entry.picture.size = usual(entry.picture.kind);
  } else {
    entry.picture.kind = Kind::Emblem;
    for (const Rule& rule : rules) {
      if (!any(entry.path, rule.words)) continue;
      entry.picture.kind = rule.kind, entry.picture.size = {rule.width, rule.height};
      break;
    }
  }
  if (size.width > 0) entry.picture.size = size;
  entry.picture.caption = line;
  return entry;
}

}  // namespace pv::Painter
