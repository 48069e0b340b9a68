/*
 * Wraps a text field and keeps beside it what the field cannot show: the references of inserted
 * items and a trailing piece of markup. `inputMessage` adds text by its kind, `getInputBoxContent`
 * hands out all three parts, and `resetInputBox` clears them together so that no reference
 * outlives its text.
 */
#include "app/modules/Chat/InputPanel/InputBox.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemData.h"
#include "app/gamedefine/client/UIType.h"

void InputBox::build() {
  const pv::Size size = getContentSize();
  field_ = PVUI::newTextInput(
      {.width = size.width,
       .height = size.height,
       .placeHolder = langReader::getString(103313),  // tap to type
       .maxLength = MAX_CHARACTERS,
       .style = {.label = {.size = 20},
                 .placeHolder = {.size = 20, .color = PVUI::getColorType("text_normal4")},
                 .bgSkin = PVUI::uiSkin(UIType::TEXT_INPUT, "text_input_bg2", {10, 10, 10, 10})}});
  field_->setName("chat_field");
  addChild(field_);
}

void InputBox::inputMessage(const EventType::ChatInputMessage& params) {
  using Kind = EventType::ChatInputMessage::Kind;
  switch (params.kind) {
    case Kind::normal:
      return append(params.content);
    case Kind::special: {
      // Splits the content at the markup: the part before it is shown, the rest is held for
      // sending. Without markup `npos` makes the whole content visible text.
      const std::size_t markup = params.content.find("<MsgObj>");
      if (markup != std::string::npos) special_ = params.content.substr(markup);
      return append(params.content.substr(0, markup));
    }
    case Kind::item:
      if (params.item) insertItem(*params.item);
      return;
    case Kind::emotion:
      if (hasRoomFor(params.content)) append(params.content);
      return;
  }
}

void InputBox::insertItem(const ItemData& item) {
  const std::string& name = item.getItemInfo().name;
  const std::string shown = "[" + (name.empty() ? "无名" : name) + "]";
  if (!hasRoomFor(shown)) return;
  append(shown);
  // The key is the exact text shown, brackets included, because the input bar looks items up by
  // it.
  items_[shown] = formatText("[%s,%s]", item.getPosType(), item.getUid());
}

bool InputBox::hasRoomFor(const std::string& text) const {
  return StringUtil::getLength(field_->getString() + text) <= MAX_CHARACTERS;
}

void InputBox::resetInputBox() {
  field_->setString("");
  items_.clear();
  special_.clear();
}
