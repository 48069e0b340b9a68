#pragma once

#include <map>

#include "app/gamebase/pvui/basic/TextInput.h"
#include "app/modules/Chat/ChatEvents.h"

/// The text field of the input bar. It shows an inserted item by its name, and remembers which item that is.
class InputBox : public pv::Widget {
 public:
  static constexpr std::size_t MAX_CHARACTERS = 50;

  struct Params {
    double x = 0, y = 0, width = 300, height = 50;
    pv::Point anchorPoint = PVUI::POINT_CENTER;
  };
  struct Content {
    std::string text;
    std::map<std::string, std::string> items;  // from "[name]" to "[posType,uid]"
    std::string special;                       // markup to send after the text
  };

  static std::shared_ptr<InputBox> create(const Params& params) { return PVUI::newControl<InputBox>(params); }
  explicit InputBox(const Params& params) { setContentSize({params.width, params.height}); }
  void build() override;

  /// An item or an emote is refused if the whole text would exceed the limit.
  void inputMessage(const EventType::ChatInputMessage& params);
  void resetInputBox();
  void onReturn(std::function<void()> callback) { field_->onReturn(std::move(callback)); }
  Content getInputBoxContent() const { return {field_->getString(), items_, special_}; }

  void setEditTextColor(pv::Color color) { field_->setColor(color); }
  void setPlaceHoldeColor(pv::Color color) { field_->updatePlaceHolderStyle({.color = color}); }
  void setPlaceHolder(const std::string& text) { field_->setPlaceHolder(text); }

 private:
  void append(const std::string& text) { field_->setString(field_->getString() + text); }
  bool hasRoomFor(const std::string& text) const;
  void insertItem(const ItemData& item);

  std::shared_ptr<PVUI::TextInput> field_;
  std::map<std::string, std::string> items_;
  std::string special_;
};
