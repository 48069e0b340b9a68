// Text that the player types.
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

/// A tap gives it the keyboard; return or a tap elsewhere takes it away. With a size it is a box, in which a
/// long line moves to the left while it is typed; without a height it wraps and grows with its text.
class TextField : public Widget, public TextInput {
 public:
  enum Event { Attach, Detach, Insert, Delete };
  /// What can be typed.
  enum class Mode { Any, Email, Numeric, Phone, Url, Decimal, SingleLine };
  /// How it is shown and changed while it is typed.
  enum class Flag { Password, Sensitive, CapitalWords, CapitalSentences, AllCapitals };
  /// The word on the return key of a device's own keyboard; a desktop has none.
  enum class ReturnType { Default, Done, Send, Search, Go };

  explicit TextField(std::string placeHolder = {}, const TextStyle& style = {});
  void build() override;

  /// Called after the change that it tells of. Text set by code is not told.
  void onEvent(std::function<void(TextField&, Event)> callback) { onEvent_ = std::move(callback); }
  const std::string& getString() const { return text_; }
  void setString(std::string text);
  void setPlaceHolder(const std::string& text);
  /// Characters that can be typed; 0 or less: no limit.
  void setMaxLength(int characters) { maxLength_ = characters; }
  int getMaxLength() const { return maxLength_; }

  void setPasswordEnabled(bool on) { setInputFlag(on ? Flag::Password : Flag::Sensitive); }
  void setInputFlag(Flag flag);
  void setInputMode(Mode mode);
  void setReturnType(ReturnType type) { returnType_ = type; }
  ReturnType getReturnType() const { return returnType_; }

  void updateStyle(const TextStyle& style);
  void updatePlaceHolderStyle(const TextStyle& style);
  Color getColor() const override;
  void setColor(Color color) override { updateStyle({.color = color}); }
  void setContentSize(Size size) override;
  /// A picture as large as the box; its borders keep their width around the part `inner`, counted from its
  /// top left.
  void setBackground(const std::string& picture, const Rect& inner = {});
  /// Room on the left and right between the box and its text.
  void setPadding(double padding);

  void attach();
  void detach();
  bool isAttached() const { return attached_; }
  std::string caption() const override;
  bool reacts() const override { return true; }

  void insertText(std::string_view utf8) override;
  void deleteBackward() override;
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
  std::string text_;
  int maxLength_ = 0;
  Mode mode_ = Mode::Any;
  Flag flag_ = Flag::Sensitive;
  ReturnType returnType_ = ReturnType::Default;
  std::shared_ptr<ClippingRectangleNode> window_;  // around the text and the mark behind it
  std::shared_ptr<Label> label_, placeHolder_;
  std::shared_ptr<Sprite> background_;
  Node::Ptr caret_;
  bool ownPlaceHolderColor_ = false;
  Size box_;
  double padding_ = 0;
  bool attached_ = false;
};

}  // namespace pv
