// Keys, and the text that is typed into the field that has the focus.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/scene/Node.h"

namespace pv {

enum class Key { F1, F2, F3, F4, Left, Right, Up, Down, Escape };

/// Interface of nodes that take typed text.
class TextInput {
 public:
  virtual ~TextInput() = default;
  virtual void insertText(std::string_view utf8) = 0;
  virtual void deleteBackward() = 0;
  /// The next character replaces the whole text, and backspace deletes it.
  virtual void selectAll() {}
  /// Return was pressed. The focus goes after this call.
  virtual void returnPressed() {}
  /// The field gained or lost the focus. Not called when the field leaves the stage.
  virtual void focusChanged(bool focused) = 0;
  /// Whether the field keeps the focus at a touch on this point outside it.
  virtual bool keepsFocus(Point /*onScreen*/) const { return false; }
};

namespace Keyboard {

/// Opens the keyboard for `field`, a node on stage that is a `TextInput`; the previous field loses the focus.
/// Return, a touch elsewhere and `blur` end the focus.
void focus(const Node::Ptr& field);
void blur();
/// The field that has the focus, or null.
Node::Ptr focused();

/// Reports key presses and releases until the game restarts. Wrap the listener in `owned(…)`.
void listen(std::function<void(Key key, bool down)> listener);
bool isDown(Key key);

// Input, from the window or a test.
void key(Key key, bool down);
void type(std::string_view utf8);
void backspace();
void selectAll();
void enter();
/// Tab: the focus goes on to the field below, or from the lowest to the highest.
void tab();
/// A finger came down: a field that does not lie there loses the focus.
void touched(Point onScreen);

}  // namespace Keyboard
}  // namespace pv
