// Keys, and the text that is typed into the field that has the focus.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/scene/Node.h"

namespace pv {

enum class Key { F1, F2, F3, F4, Left, Right, Up, Down, Escape };

/// What can be typed into.
class TextInput {
 public:
  virtual ~TextInput() = default;
  virtual void insertText(std::string_view utf8) = 0;
  virtual void deleteBackward() = 0;
  /// Return was pressed. The focus goes after this call.
  virtual void returnPressed() {}
  /// The focus came or went. Not told when the field leaves the stage.
  virtual void focusChanged(bool focused) = 0;
  /// Whether a touch there, beside the field, leaves it the focus.
  virtual bool keepsFocus(Point onScreen) const { return static_cast<void>(onScreen), false; }
};

namespace Keyboard {

/// Opens the keyboard for `field`, a node on stage that is a `TextInput`; who had the focus loses it. Return,
/// a touch elsewhere and `blur` take it away.
void focus(const Node::Ptr& field);
void blur();
/// Null when nothing is typed into.
Node::Ptr focused();

/// Keys pressed and let go. Listeners belong to no node; they last until the game restarts.
void listen(std::function<void(Key key, bool down)> listener);
bool isDown(Key key);

// What the window and the tests report.
void key(Key key, bool down);
void type(std::string_view utf8);
void backspace();
void enter();
/// A finger came down: a field that does not lie there loses the focus.
void touched(Point onScreen);

}  // namespace Keyboard
}  // namespace pv
