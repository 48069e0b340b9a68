#include "art/Painter.h"

#include <map>

#include "engine/core/Runtime.h"
#include "art/painter/Controls.h"
#include "art/painter/Effects.h"
#include "art/painter/Grounds.h"
#include "art/painter/Honours.h"
#include "art/painter/Icons.h"
#include "art/painter/Lettering.h"
#include "art/painter/Lights.h"
#include "art/painter/People.h"

namespace pv::Painter {
namespace {

struct State {
  std::map<std::string, Picture, std::less<>> pictures;
  std::map<std::string, std::function<std::optional<Work>(const std::string&)>, std::less<>> providers;
};

}  // namespace

void add(const std::string& path, const Picture& picture) { moduleState<State>().pictures[path] = picture; }

void provide(const std::string& prefix, std::function<std::optional<Work>(const std::string& path)> find) {
  moduleState<State>().providers[prefix] = std::move(find);
}

std::optional<Work> find(const std::string& path) {
  const State& state = moduleState<State>();
  if (const auto found = state.pictures.find(path); found != state.pictures.end()) {
    return Work{found->second.size, [path, picture = found->second] { return paint(path, picture); }};
  }
  for (const auto& [prefix, provider] : state.providers) {
    if (!path.starts_with(prefix)) continue;
    if (auto work = provider(path)) return work;
  }
  return {};
}

bool lists(const std::string& path) { return find(path).has_value(); }

Size size(const std::string& path) {
  const auto work = find(path);
  return work ? work->size : Size{};
}

Pixels paint(const std::string& path) {
  const auto work = find(path);
  return work ? work->paint() : Pixels{};
}

Kind kindOf(std::string_view name) {
  static constexpr std::string_view names[] = {
      "panel", "paper", "window", "shade", "lace",   "mask",     "blank",  "slot",   "frame",  "disc",
      "hoop",  "mount", "button", "round", "tab",    "check",    "tick",   "thumb",  "close",  "arrow",
      "dot",   "track", "bar",    "line",  "corner", "flourish", "title",  "banner", "crest",  "words",
      "icon",  "medal", "emblem", "face",  "head",   "bust",     "figure", "ground", "honour", "glow",
      "light", "ring",  "digits", "burst", "mark",   "emote"};
  static_assert(std::size(names) == static_cast<std::size_t>(Kind::Emote) + 1);
  const auto found = std::find(std::begin(names), std::end(names), name);
  if (found == std::end(names)) throw Error("no kind of picture is called \"" + std::string(name) + "\"");
  return static_cast<Kind>(found - std::begin(names));
}

Pixels paint(const std::string& name, const Picture& picture) {
  const int width = std::clamp(static_cast<int>(std::lround(picture.size.width)), 1, 4096);
  const int height = std::clamp(static_cast<int>(std::lround(picture.size.height)), 1, 4096);
  art::Sheet sheet(width, height);
  art::Look look = art::lookOf(name);
  if (const art::Look told = art::lookOf(picture.about);
      !told.hue.empty() || told.state != art::Look::Normal) {
    look = {told.state, told.hue.empty() ? look.hue : told.hue, look.seed};
  }
  const std::string words = picture.about + " " + name;
  switch (picture.kind) {
    case Kind::Panel:
      art::panel(sheet, look);
      break;
    case Kind::Paper:
      art::paperPanel(sheet, look);
      break;
    case Kind::Window:
      art::window(sheet, look);
      break;
    case Kind::Shade:
      art::shade(sheet, look);
      break;
    case Kind::Lace:
      art::lace(sheet);
      break;
    case Kind::Mask:
      art::mask(sheet, look);
      break;
    case Kind::Blank:
      break;
    case Kind::Slot:
      art::slot(sheet, look);
      break;
    case Kind::Frame:
      art::itemFrame(sheet, look);
      if (const auto plus = picture.about.find('+'); plus != std::string::npos) {
        art::Sheet mark(width * 3 / 8 + 1, height * 3 / 8 + 1);
        art::emblem(mark, picture.about.substr(plus + 1));
        sheet.lay(mark, width - mark.width(), 0);
      }
      break;
    case Kind::Disc:
      art::disc(sheet);
      break;
    case Kind::Hoop:
      art::hoop(sheet);
      break;
    case Kind::Mount:
      art::mount(sheet);
      break;
    case Kind::Button:
      art::button(sheet, look);
      break;
    case Kind::Round:
      art::roundButton(sheet, look), art::emblem(sheet, words, 0.6f);
      break;
    case Kind::Tab:
      if (picture.about.starts_with("side"))
        art::sideTab(sheet, look);
      else if (picture.about.starts_with("row"))
        art::rowTab(sheet, look);
      else
        art::tab(sheet, look);
      break;
    case Kind::Check:
      art::checkBox(sheet, look);
      break;
    case Kind::Tick:
      art::emblem(sheet, "tick");
      break;
    case Kind::Thumb:
      art::thumb(sheet, look);
      break;
    case Kind::Close:
      art::closeCross(sheet, look);
      break;
    case Kind::Arrow:
      art::arrow(sheet, look, picture.about.empty() ? name : picture.about);
      break;
    case Kind::Dot:
      art::dot(sheet, look);
      break;
    case Kind::Track:
      art::track(sheet, look);
      break;
    case Kind::Bar:
      art::bar(sheet, look);
      break;
    case Kind::Line:
      art::line(sheet, look);
      break;
    case Kind::Corner:
      art::corner(sheet);
      break;
    case Kind::Flourish:
      art::flourish(sheet);
      break;
    case Kind::Title:
      art::titlePlate(sheet, look);
      break;
    case Kind::Banner:
      art::banner(sheet, look);
      break;
    case Kind::Crest:
      art::crest(sheet);
      break;
    case Kind::Words:
      art::letters(sheet, picture.caption, look);
      break;
    case Kind::Icon:
      art::icon(sheet, words);
      break;
    case Kind::Medal:
      art::medal(sheet, words);
      break;
    case Kind::Emblem:
      art::emblem(sheet, words);
      break;
    case Kind::Face:
      art::face(sheet, words);
      break;
    case Kind::Head:
      art::head(sheet, words);
      break;
    case Kind::Bust:
      art::bust(sheet, words);
      break;
    case Kind::Figure:
      art::figure(sheet, words);
      break;
    case Kind::Ground:
      art::landscape(sheet, words);
      break;
    case Kind::Honour:
      art::honour(sheet, picture.about, name, picture.caption);
      return sheet.finish();
    case Kind::Glow:
      art::glow(sheet, look);
      break;
    case Kind::Light:
      art::light(sheet, look, words);
      break;
    case Kind::Ring:
      art::ring(sheet, look);
      break;
    case Kind::Digits:
      art::cells(sheet, picture.caption, look);
      break;
    case Kind::Burst:
      art::burst(sheet, look, name);
      break;
    case Kind::Mark:
      art::footMark(sheet, look, name);
      break;
    case Kind::Emote:
      art::emote(sheet, name);
      break;
  }
  constexpr Kind shown[] = {Kind::Icon, Kind::Medal, Kind::Emblem, Kind::Face, Kind::Tick};
  if (look.state == art::Look::Disabled && std::count(std::begin(shown), std::end(shown), picture.kind))
    art::pale(sheet);
  if (picture.kind != Kind::Words && picture.kind != Kind::Digits && !picture.caption.empty()) {
    sheet.frame({}, 1);
    art::label(sheet, picture.caption, look, picture.kind == Kind::Shade ? 0.85f : 0.5f);
  }
  return sheet.finish();
}

}  // namespace pv::Painter
