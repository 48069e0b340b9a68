// Plays every screen with late answers, as impatient players do: they tap on, correct an amount, look at
// another tab and come back. Each tap costs what the screen showed at it, nothing is paid before the answer
// to the last order, and nothing is saved that the same taps wouldn't save on a fast line.
#include <charconv>
#include <deque>
#include <ranges>
#include <regex>

#include "FeatureTest.h"
#include "ScreenCheck.h"
#include "Strain.h"
#include "Tampering.h"
#include "Windows.h"
#include "app/managers/FlowManager.h"
#include "engine/core/Clock.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/TextField.h"

using namespace standin;
using Define::PropActor;

namespace {

constexpr double DELAY = 3;  // seconds until an answer comes

struct Button {
  std::string kind, name;
  pv::Point place;
  bool isOnTop;  // in a question or on the card of an item

  bool operator==(const Button& other) const {
    return kind == other.kind && pv::Point::distance(place, other.place) < 1;
  }
};
/// From the open screen: each button brings the next into view.
using Way = std::vector<Button>;
using Numbers = std::set<std::int64_t>;
using Facts = std::map<std::string, std::string>;

/// Adds those in a text, also small ones in words.
void collectNumbers(const std::string& text, Numbers& numbers) {
  static constexpr std::array WORDS = {"零", "一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};
  for (std::size_t i = 0; i < WORDS.size(); ++i)
    if (text.find(WORDS[i]) != text.npos) numbers.insert(static_cast<std::int64_t>(i));
  for (const char *at = text.data(), *const end = at + text.size(); at < end; ++at) {
    std::int64_t number = 0;
    if (*at < '0' || *at > '9') continue;
    at = std::from_chars(at, end, number).ptr;
    numbers.insert(number);
  }
}

void collectShown(const pv::Node& node, Numbers& numbers) {
  if (!node.isVisible()) return;
  collectNumbers(node.caption(), numbers);
  for (const auto& child : node.branch()) collectShown(*child, numbers);
}

/// Both texts around the place where they part.
std::string difference(const std::string& quick, const std::string& late) {
  const auto part = std::ranges::mismatch(quick, late).in1 - quick.begin();
  const auto from = static_cast<std::size_t>(std::max<std::ptrdiff_t>(part - 60, 0));
  return ":\n" + quick.substr(from, 120) + "\nbut on a slow line:\n" + late.substr(from, 120);
}

struct LateAnswers : FeatureTest {
  LateAnswers() {
    server().transient<Tampering>().delayOf = [this](pv::RecordRef) { return delay_; };
    server().listen([this](Role& role, const PropertiesChanged&) { countMoney(role); });
    server().listen([this](Role& role, const ItemLost& lost) {
      if (role.isOnline()) taken_["item " + std::to_string(lost.itemId)] += lost.count;
    });
    give(demoRole(), {coins(1'000'000), ingots(100'000)});
    world_ = server().world.save();
  }
  ~LateAnswers() override {
    server().transient<Tampering>() = {};
    expectMissingPictures();
  }

  /// The ways to all buttons whose press does what is wanted. That is asked after each press.
  std::vector<Way> find(const Features::TestRow& screen, std::size_t deepest,
                        const std::function<bool()>& isWanted) {
    std::vector<Way> found;
    for (std::deque<Way> due{{}}; !due.empty(); due.pop_front()) {
      const Way& way = due.front();
      open(screen);
      isWanted();
      bool isFound = false;
      for (const Button& button : way) {
        press(button, 0.4);
        isFound = isWanted();
      }
      // On the gold hand each tap counts.
      if (isFound && way.back().name != "点一点") found.push_back(way);
      if (way.size() == deepest || !ModuleManager::isOpened(ModuleType::MAIN_UI)) continue;
      for (const Button& button : buttons()) {
        // Questions look alike, so what counts is what asks.
        const std::string door = button.isOnTop && !way.empty() ? way.back().kind : "";
        if (!known_.insert(door + button.kind).second) continue;
        due.push_back(way);
        due.back().push_back(button);
      }
    }
    return found;
  }

  /// To those that cost what the screen shows.
  std::vector<Way> findPrices(const Features::TestRow& screen) {
    return find(screen, strain() > 0 ? 6 : 3, [this] { return !taken_.empty() && isPriceShown(); });
  }
  /// To those that change what the server keeps of the player.
  std::vector<Way> findSaves(const Features::TestRow& screen) {
    return find(screen, strain() > 0 ? 4 : 2, [this] {
      if (server().received.empty()) return false;
      const pv::Json now = kept();
      return now != std::exchange(kept_, now);
    });
  }

  /// Presses the last button of the way, and others in between, until an answer comes. Returns whether there
  /// are more of these; `others` counts on.
  bool playLate(const Features::TestRow& screen, const Way& way, std::size_t& others) {
    beginAnew();
    open(screen);
    for (const Button& button : way | std::views::take(way.size() - 1)) press(button, 0.4);
    delay_ = DELAY;
    // News on the way, which may be taken for an answer.
    give(demoRole(), {coins(1), item(30000301)});
    pass(DELAY / 2);
    paidAt_ = -DELAY;
    bool isMore = true;
    for (const double end = now() + DELAY; now() < end;) {
      goOn(screen, way);
      std::vector<Button> rest = buttons();
      std::erase_if(rest, [&](const Button& button) { return std::ranges::count(way, button) > 0; });
      isMore = others + 1 < rest.size();
      if (rest.empty())
        pass(0.3);
      else
        press(rest[others++ % rest.size()], 0.1);
    }
    delay_ = 0;
    pass(DELAY);
    return isMore;
  }

  /// Presses the last button of the way and another one in turn. That may leave less than on a fast line,
  /// since a repeated tap doesn't count, but nothing else, and what is ticked stays true. Returns whether
  /// there are more others.
  bool compareWithAFastLine(const Features::TestRow& screen, const Way& way, std::size_t other) {
    constexpr int ALL = 5;
    bool isMore = false;
    const auto play = [&](double delay, int from, int to) {
      start();  // so that nothing remembers the play before
      pv::Clock::setByHand("2020-01-01 08:00:00", "UTC");
      beginAnew();
      open(screen);
      for (const Button& button : way | std::views::take(way.size() - 1)) press(button, 0.4);
      const std::vector<Button> all = buttons();
      isMore = other + 1 < all.size();
      delay_ = delay;
      for (int tap = 0; tap < ALL; ++tap) {
        const bool isOther = tap % 2 == 1 && !all.empty();
        const auto button = findAgain(isOther ? all[other % all.size()] : way.back());
        if (button && tap >= from && tap < to)
          press(*button, 0.4);
        else
          pass(0.4);
      }
      pass(2 * DELAY);
      delay_ = 0;
      pass(DELAY);
      return left();
    };
    const Facts late = play(DELAY, 0, ALL);
    const std::string story = story_;
    std::string differences;
    for (const auto& [from, to] : {std::pair(0, 1), {0, ALL}, {0, 3}, {0, 2}, {1, 3}}) {
      Facts quick = play(0, from, to);
      if (quick == late) return isMore;
      for (const auto& [name, state] : late)
        if (state != quick[name])
          differences += "\n" + name + " after taps " + std::to_string(from + 1) + " to " +
                         std::to_string(to) + difference(quick[name], state);
    }
    ADD_FAILURE() << story << differences;
    return isMore;
  }

 private:
  static double now() { return pv::steadyMilliseconds() / 1000; }

  /// In few frames.
  void pass(double seconds) {
    for (int frame = 0; frame < 2; ++frame) {
      settle();
      step(seconds / 2);
    }
    settle();
  }

  /// Each play finds the same world, and the same luck.
  void beginAnew() {
    FlowManager::backToLogin();
    settle();
    server().world.restore(world_);
    server().dice.seed(1);
    texts_ = 0;
    enterGame(demoRole());
    countMoney(demoRole());
  }

  /// What the server has stored of the player, by the names of the states, without his place.
  pv::Json kept() {
    const pv::Json world = server().world.save();
    for (const pv::Json& role : world["roles"].list()) {
      pv::Json actor = role["data"]["actor"];
      if (actor["actorId"].toInteger() != demoId_) continue;
      for (const char* place : {"posx", "posy", "face"}) actor.set(place, 0);
      pv::Json states = role["states"];
      states.set("actor", actor);
      return states;
    }
    return {};
  }

  /// What is ticked on the screen, and what the server has stored once the player has left. A few seconds
  /// more or less don't count.
  Facts left() {
    static const std::regex TIMES("((3155|15778)[0-9]{3})[0-9]{2}");
    Facts facts{{"ticks", ticks()}};
    FlowManager::backToLogin();
    settle();
    const pv::Json states = kept();
    for (const auto& [name, state] : states.record())
      facts[name] = std::regex_replace(state.print(), TIMES, "$1");
    return facts;
  }

  void open(const Features::TestRow& screen) {
    story_ = screen.caption;
    if (!ModuleManager::isOpened(ModuleType::MAIN_UI) || has("combat"))
      enterGame(*server().world.findRole(demoId_));
    closeWindows();
    pass(0.2);
    input(screen.open);
    pass(UNTIL_TOUCHABLE);
  }

  static std::vector<Button> buttons() {
    std::vector<Button> found;
    for (const pv::Node::Ptr& node : pv::ScreenCheck::widgets())
      if (pv::ScreenCheck::obstacle(*node).empty()) found.push_back(describe(*node));
    return found;
  }
  static Button describe(const pv::Node& node) {
    const pv::Rect place = node.screenRect();
    const pv::Node* above = &node;
    while (above && above != LayerManager::layers().topLayer.get()) above = above->getParent();
    return {.kind = pv::ScreenCheck::kind(node),
            .name = node.getName() + pv::ScreenCheck::words(node),
            .place = {place.x + place.width / 2, place.y + place.height / 2},
            .isOnTop = above != nullptr};
  }
  static bool isThere(const Button& button) {
    return std::ranges::any_of(pv::ScreenCheck::widgets(), [&](const pv::Node::Ptr& node) {
      return describe(*node) == button && pv::ScreenCheck::obstacle(*node).empty();
    });
  }

  static std::string ticks() {
    std::string found;
    for (const pv::Node::Ptr& node : pv::ScreenCheck::widgets())
      if (const auto box = std::dynamic_pointer_cast<pv::CheckBox>(node))
        found += box->isSelected() ? "x" : "-";
    return found;
  }

  /// Its list may have moved.
  static std::optional<Button> findAgain(const Button& button) {
    std::vector<Button> all = buttons();
    std::erase_if(all,
                  [&](const Button& each) { return each.kind != button.kind || each.name != button.name; });
    if (all.empty()) return std::nullopt;
    return std::ranges::min(
        all, {}, [&](const Button& each) { return pv::Point::distance(each.place, button.place); });
  }

  /// From the last step that is in view. If the screen has closed, it is opened again.
  void goOn(const Features::TestRow& screen, const Way& way) {
    std::size_t next = way.size();
    while (next > 0 && !isThere(way[next - 1])) --next;
    if (next == 0) {
      closeWindows();
      input(screen.open);
      pass(UNTIL_TOUCHABLE);
      next = 1;
    }
    for (--next; next < way.size() && isThere(way[next]); ++next) press(way[next], 0.1);
  }

  void press(const Button& button, double seconds) {
    fillIn();
    shown_.clear();
    const auto& layers = LayerManager::layers();
    for (const auto& layer : {layers.windowLayer, layers.fullScreenLayer, layers.topLayer})
      collectShown(*layer, shown_);
    taken_.clear();
    server().received.clear();
    const double at = now();
    tap(button.place);
    pass(seconds);
    named_.clear();
    std::string sent;
    for (const pv::AnyRecord& request : server().received) sent += pv::Record::text(*request) + " ";
    collectNumbers(sent, named_);
    story_ += "\n" + std::to_string(now()) + "  " + button.name;
    for (const auto& [what, amount] : taken_) story_ += ", takes " + std::to_string(amount) + " " + what;
    if (delay_ == 0 || taken_.empty()) return;
    EXPECT_TRUE(isPriceShown()) << story_ << "\nbut shows " << testing::PrintToString(shown_);
    EXPECT_GE(at, std::exchange(paidAt_, at) + delay_) << story_;
  }

  /// Forms get a new text each time.
  void fillIn() {
    for (const pv::Node::Ptr& node : pv::ScreenCheck::widgets()) {
      const auto field = std::dynamic_pointer_cast<pv::TextField>(node);
      if (!field || !(field->getString().empty() || field->getString() == typed_)) continue;
      if (!pv::ScreenCheck::obstacle(*node).empty()) continue;
      tap(describe(*node).place);
      field->setString("");
      typed_ = "试" + std::to_string(++texts_);
      if (pv::Keyboard::focused()) type(typed_ + "\n");
    }
  }

  /// It may be that of one piece, if the amount is shown, too.
  bool isPriceShown() const {
    return std::ranges::all_of(taken_, [this](const auto& taken) {
      const std::int64_t price = taken.second;
      return price == 1 || shown_.contains(price) || std::ranges::any_of(named_, [&](std::int64_t count) {
               return count > 0 && price % count == 0 && shown_.contains(count) &&
                      shown_.contains(price / count);
             });
    });
  }

  void countMoney(Role& role) {
    if (!role.isOnline()) return;
    static constexpr std::array MONEY = {PropActor::P_COIN,   PropActor::P_YB,     PropActor::P_BIND_YB,
                                         PropActor::P_RENOWN, PropActor::P_LILIAN, PropActor::P_ROOT_EXP,
                                         PropActor::P_HONOR};
    for (const PropActor kind : MONEY) {
      const std::int64_t left = getProperty(role, kind), had = std::exchange(money_[kind], left);
      if (left < had) taken_["money " + std::to_string(number(kind))] += had - left;
    }
  }

  double delay_ = 0;  // of the server's messages, in seconds
  pv::Json world_, kept_;
  const std::int64_t demoId_ = demoRole().id();  // a screen may change his name
  std::set<std::string> known_;
  std::string story_, typed_;
  int texts_ = 0;
  std::map<PropActor, std::int64_t> money_;
  // Of the last press.
  std::map<std::string, std::int64_t> taken_;
  Numbers shown_, named_;
  double paidAt_ = 0;
};

}  // namespace

TEST_P(LateAnswers, CostWhatWasShown) {
  enterGame(demoRole());
  forSomeOf(screensAndViews(), [this](const auto& screen) {
    for (const Way& way : findPrices(screen))
      for (std::size_t others = 0; playLate(screen, way, others) && strain() > 0;) continue;
  });
  expectTapsToArrive();
}

TEST_P(LateAnswers, SaveWhatTheSameTapsSaveOnAFastLine) {
  enterGame(demoRole());
  forSomeOf(screensAndViews(), [this](const auto& screen) {
    std::size_t other = 0;
    for (const Way& way : findSaves(screen)) {
      if (strain() > 0) other = 0;
      while (compareWithAFastLine(screen, way, other++) && strain() > 0) continue;
    }
  });
  expectTapsToArrive();
}

INSTANTIATE_TEST_SUITE_P(Every, LateAnswers, testing::ValuesIn(featureCases()), FeatureCase::nameOf);
