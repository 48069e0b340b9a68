/*
 * Routes keyboard input to one focused text field and to key listeners. The field is held weakly
 * and looked up through focused(), which drops it once it has left the stage. Text and editing
 * calls go through tell(), which does nothing without a focus; key() reports changes of the held
 * keys to the listeners.
 */
#include "engine/scene/Keyboard.h"

#include <algorithm>
#include <set>
#include <vector>

#include "engine/core/App.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Touch.h"

namespace pv::Keyboard {
namespace {

struct State {
  std::weak_ptr<Node> field;
  std::vector<std::function<void(Key, bool)>> listeners;
  std::set<Key> down;

  State() {
    // The held keys stay recorded through a purge, so their repeats do not count as new presses.
    Phases::add(Phases::Purge, [this](double) {
      field.reset();
      listeners.clear();
    });
  }
};

void tell(void (*call)(TextInput&, std::string_view), std::string_view text = {}) {
  // The cast holds because focus() admits nothing but TextInput nodes.
  if (const auto field = focused()) guard([&] { call(dynamic_cast<TextInput&>(*field), text); });
}

void findFields(const Node::Ptr& node, std::vector<Node::Ptr>& found) {
  // A hidden node takes its whole subtree out of the search.
  if (!node->isVisible()) return;
  const Rect place = node->screenRect();
  const Point middle{place.x + place.width / 2, place.y + place.height / 2};
  if (dynamic_cast<TextInput*>(node.get()) && !TouchDispatch::coverOf(*node, middle)) found.push_back(node);
  for (const auto& child : node->rawChildren()) findFields(child, found);
}

}  // namespace

Node::Ptr focused() {
  auto& field = engineState<State>().field;
  const auto node = field.lock();
  if (node && node->isRunning()) return node;
  field.reset();
  return nullptr;
}

void focus(const Node::Ptr& field) {
  if (!field || !dynamic_cast<TextInput*>(field.get())) throw Error("Keyboard: this node takes no text");
  if (focused() == field) return;
  blur();
  // A field off stage gets no focus, yet the previous one has already lost it.
  if (!field->isRunning()) return;
  engineState<State>().field = field;
  tell([](TextInput& input, std::string_view) { input.focusChanged(true); });
}

void blur() {
  const auto field = focused();
  // Reset before the callback, so that focused() is null inside it and a nested blur() does
  // nothing.
  engineState<State>().field.reset();
  if (field) guard([&] { dynamic_cast<TextInput&>(*field).focusChanged(false); });
}

void listen(std::function<void(Key, bool)> listener) {
  engineState<State>().listeners.push_back(std::move(listener));
}
bool isDown(Key key) { return engineState<State>().down.contains(key); }

void key(Key key, bool down) {
  auto& state = engineState<State>();
  // Ignores a press of a key already down and a release of one that is not.
  if (down ? !state.down.insert(key).second : state.down.erase(key) == 0)
    return;  // a held key repeats itself
  // A copy, since a listener may call listen() and make the vector reallocate.
  const auto listeners = state.listeners;
  for (const auto& listener : listeners) guard([&] { listener(key, down); });
}

void type(std::string_view utf8) {
  tell([](TextInput& input, std::string_view text) { input.insertText(text); }, utf8);
}

void backspace() {
  tell([](TextInput& input, std::string_view) { input.deleteBackward(); });
}

void selectAll() {
  tell([](TextInput& input, std::string_view) { input.selectAll(); });
}

void enter() {
  const auto field = focused();
  tell([](TextInput& input, std::string_view) { input.returnPressed(); });
  // returnPressed() may have moved the focus; then the new field keeps it.
  if (field && focused() == field) blur();
}

void tab() {
  const auto field = focused();
  if (!field) return;
  std::vector<Node::Ptr> fields;
  findFields(Scene::running(), fields);
  // Largest y first, with equal ones in tree order. From y values 300, 200 and 100, tab goes from
  // 200 to 100, and from 100 back to 300.
  std::ranges::stable_sort(fields, std::greater(), [](const auto& each) { return each->screenRect().y; });
  const auto current = std::ranges::find(fields, field);
  // If the focused field is itself hidden or covered, it is not in the list and the focus stays.
  if (current != fields.end()) focus(current + 1 == fields.end() ? fields.front() : *(current + 1));
}

void touched(Point onScreen) {
  const auto field = focused();
  if (field && !field->hitTest(onScreen) && !dynamic_cast<TextInput&>(*field).keepsFocus(onScreen)) blur();
}

}  // namespace pv::Keyboard
