// A text input field.
#pragma once

#include <functional>
#include <string>

#include "engine/draw/TextStyle.h"
#include "engine/scene/Keyboard.h"
#include "engine/widgets/Widget.h"

namespace pv {

class ClippingRectangleNode;
class Label;
class Sprite;

/// A tap gives it keyboard focus; return or a tap elsewhere ends the focus. With a size it is a box in which
/// a long line scrolls left; without a height it wraps and grows with its text.
class TextField : public Widget, public TextInput {
 public:
  enum Event { Attach, Detach, Insert, Delete };
  /// Restricts which characters can be typed.
  enum class Mode { Any, Email, Numeric, Phone, Url, Decimal, SingleLine };
  /// Masking and automatic capitalisation.
  enum class Flag { Password, Sensitive, CapitalWords, CapitalSentences, AllCapitals };
  /// The label of the return key on an on-screen keyboard. Unused on a desktop.
  enum class ReturnType { Default, Done, Send, Search, Go };

  explicit TextField(std::string placeHolder = {}, const TextStyle& style = {});
  void build() override;

  /// Called after each change by the player. `setString` does not call it.
  void onEvent(std::function<void(TextField&, Event)> callback) { onEvent_ = std::move(callback); }
  /// Called when return is pressed, before the focus goes.
  void onReturn(std::function<void()> callback) { onReturn_ = std::move(callback); }
  const std::string& getString() const { return text_; }
  void setString(std::string text);
  void setPlaceHolder(const std::string& text);
  /// The limit for typed text, in characters; 0 or less means no limit.
  void setMaxLength(int characters) { maxLength_ = characters; }
  int getMaxLength() const { return maxLength_; }

  void setPasswordEnabled(bool on) { setInputFlag(on ? Flag::Password : Flag::Sensitive); }
  void setInputFlag(Flag flag);
  void setInputMode(Mode mode);
  void setReturnType(ReturnType type) { returnType_ = type; }

  void updateStyle(const TextStyle& style);
  void updatePlaceHolderStyle(const TextStyle& style);
  Color getColor() const override;
  void setColor(Color color) override { updateStyle({.color = color}); }
  void setContentSize(Size size) override;
  /// A nine-slice background. `inner` is its stretchable middle, measured from the picture's top left.
  void setBackground(const std::string& picture, const Rect& inner = {});
  /// Left and right padding between the box and its text.
  void setPadding(double padding);

  void attach();
  void detach();
  bool isAttached() const { return attached_; }
  std::string caption() const override;
  bool reacts() const override { return true; }

  void insertText(std::string_view utf8) override;
  void deleteBackward() override;
  void selectAll() override;
  void returnPressed() override;
  void focusChanged(bool focused) override;

 protected:
  void touched(TouchPhase phase, Touch& touch) override;
  void exited() override;

 private:
  bool accepts(char32_t character) const;
  void show();
  void arrange();
  void report(Event event);

  std::function<void(TextField&, Event)> onEvent_;
  std::function<void()> onReturn_;
  std::string text_;
  int maxLength_ = 0;
  Mode mode_ = Mode::Any;
  Flag flag_ = Flag::Sensitive;
  ReturnType returnType_ = ReturnType::Default;
  std::shared_ptr<ClippingRectangleNode> window_;  // clips the text and the caret
  std::shared_ptr<Label> label_, placeHolder_;
  std::shared_ptr<Sprite> background_;
  Node::Ptr caret_;
  bool ownPlaceHolderColor_ = false;
  Size box_;
  double padding_ = 0;
  bool attached_ = false, isAllSelected_ = false;
};

}  // namespace pv
