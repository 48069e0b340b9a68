/*
 * Builds the three pages from which a player fills the chat input: emotes, items and stored
 * phrases. A tap on an emote, or a double click on an item or a phrase, dispatches
 * `CHAT_INPUT_MESSAGE` with the matching kind, so the pages know nothing of the input box. Emotes
 * and items share a paged grid that loads its entries when the page enters the stage. Phrases
 * stand in a list whose rows can also be edited; an edit goes out as `UPDATE_COMMONLANGUAGE`, and
 * `updateDataProvider` stores such a change and refills the list.
 */
#include "app/modules/Chat/InputPanel/InputPages.h"

#include "app/common/langReader.h"
#include "app/gamebase/item/ItemCell.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/pvui/basic/Image.h"
#include "app/gamebase/pvui/basic/Label.h"
#include "app/gamebase/pvui/basic/Node.h"
#include "app/gamebase/pvui/basic/PageTileView.h"
#include "app/gamebase/pvui/basic/SpxSprite.h"
#include "app/gamebase/pvui/basic/TextInput.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Chat/ChatEvents.h"
#include "app/modules/Chat/ChatUI/ChatWidgets.h"
#include "app/modules/Player/Pack/PackCache.h"

using ChatConfig::Emotion;
using EventDispatcher::dispatchEvent;
using EventType::CHAT_INPUT_MESSAGE;
using pv::Node;
using Kind = EventType::ChatInputMessage::Kind;

namespace {

constexpr pv::Size EMOTE_CELL{55, 46};
constexpr double ITEM_CELL = 65;
constexpr double PHRASE_HEIGHT = 52;
// `linkableItems` leaves these codes out of the worn items; the bag is not filtered.
constexpr int UNLISTED_WORN_ITEMS[] = {12000000, 12010000, 12020000, 12030000, 12200000,
                                       12300000, 12400000, 12500000, 12500001};

/// A page with the grid in its middle, which is filled each time the page enters the stage.
template <class Item>
Node::Ptr newGridPage(const InputPageParams& params, PVUI::PageTileViewParams<Item> grid,
                      std::vector<Item> (*entries)()) {
  const auto page =
      PVUI::newNode({.x = params.x, .y = params.y, .width = params.width, .height = params.height});
  grid.x = params.width / 2;
  grid.y = params.height / 2;
  grid.anchorPoint = PVUI::POINT_CENTER;
  grid.showPagePoint = false;
  const auto view = PVUI::newPageTileView<Item>(grid);
  view->setName("grid");
  page->addChild(view);
  // Loading at each entry keeps the items in step with the pack. The plain reference to the grid
  // holds because the grid is a child of the page that owns this handler.
  page->on(Node::Enter, [&shown = *view, entries] { shown.setDataProvider(entries()); });
  return page;
}

// A tile whose emote is set after it is built, and may be set again.
class EmotionCell : public Node {
 public:
  void build() override {
    setContentSize(EMOTE_CELL);
    // Reads `code_` at the time of the tap, so one handler serves whichever emote the cell shows
    // then.
    const auto insert = [this] {
      dispatchEvent(CHAT_INPUT_MESSAGE, {.kind = Kind::emotion, .content = code_});
    };
    // The empty picture gives the cell a touch area of its full size, independent of the sprite.
    area_ = PVUI::newImage({.width = EMOTE_CELL.width,
                            .height = EMOTE_CELL.height,
                            .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                            .style = {.src = ResDefine::UNPACK_NULL_EMPTY},
                            .onClick = insert});
    area_->setSwallowTouches(false);
    addChild(area_);
  }

  void setState(const Emotion& emotion) {
    // The sprite can be made only now, as its source comes with the first emotion. Later calls
    // change just the action, so this relies on the emotions that reach one cell sharing the same
    // source.
    if (!sprite_)
      addChild(
          sprite_ = PVUI::newSpxSprite(
              {.x = EMOTE_CELL.width / 2, .y = EMOTE_CELL.height / 2, .src = emotion.src, .scale = 1.2}));
    sprite_->setAction(emotion.actionIndex);
    code_ = emotion.messageStr;
    area_->setName(code_);
  }

 private:
  std::shared_ptr<PVUI::Image> area_;
  std::shared_ptr<PVUI::SpxSprite> sprite_;
  std::string code_;
};

// Lists the worn items first, then those in the bag.
std::vector<ItemCellData::Ptr> linkableItems() {
  std::vector<ItemCellData::Ptr> cells;
  for (const ItemData& item : Cache::packCache().rolePackCache.getItem())
    if (std::ranges::count(UNLISTED_WORN_ITEMS, item.getItemCode()) == 0)
      cells.push_back(newItemCellData({.itemData = item}));
  for (const ItemData& item : Cache::packCache().backPackCache.getItem())
    cells.push_back(newItemCellData({.itemData = item}));
  return cells;
}

PVUI::Tile<ItemCellData::Ptr> newItemTile() {
  // Sends a copy of the item, so the event does not depend on the cell, which may show another
  // item by then. A cell without data sends nothing.
  const auto link = [](const ItemCellData::Ptr& data) {
    if (const ItemData* item = data ? data->getItemData() : nullptr)
      dispatchEvent(CHAT_INPUT_MESSAGE, {.kind = Kind::item, .item = std::make_shared<ItemData>(*item)});
  };
  const auto tile = PVUI::newNode({.width = ITEM_CELL, .height = ITEM_CELL});
  const auto cell = newItemCell(
      {.x = ITEM_CELL / 2, .y = ITEM_CELL / 2, .size = ITEM_CELL, .onDoubleClick = link, .noSwallow = true});
  tile->addChild(cell);
  // The tile is a node together with the function that fills it. The function needs an entry with
  // item data, as `linkableItems` makes them.
  return {tile, [cell](const ItemCellData::Ptr& data) {
            cell->setData(data);
            cell->setName(formatText("item_%s", data->getItemData()->getItemCode()));
          }};
}

// One phrase with a text field that doubles as its edit button. At rest the field is narrow and
// shows only a placeholder; on focus it spreads over the row. An empty phrase makes the row for
// adding one.
class PhraseRow : public Node {
 public:
  explicit PhraseRow(double width) { setContentSize({width, PHRASE_HEIGHT}); }
  void build() override;
  void setState(const std::string& phrase, int pos, bool selected);

 private:
  static constexpr double MARGIN = 8, EDIT_WIDTH = 72, ADD_WIDTH = 260;

  void placeField(double x, double width);
  void showPhrase();
  void beginEditing();
  void endEditing();

  std::shared_ptr<PVUI::Label> label_;
  std::shared_ptr<PVUI::TextInput> field_;
  Ptr highlight_;
  std::string phrase_;
  std::size_t pos_ = 0;
  bool changed_ = false;
};

void PhraseRow::build() {
  const double width = getContentSize().width;
  // The row for adding has no phrase to insert, so a double click there sends nothing.
  const auto insert = [this] {
    if (!phrase_.empty()) dispatchEvent(CHAT_INPUT_MESSAGE, {.kind = Kind::normal, .content = phrase_});
  };
  const auto highlight =
      PVUI::newImage({.width = width,
                      .height = PHRASE_HEIGHT,
                      .anchorPoint = PVUI::POINT_LEFT_BOTTOM,
                      .style = {ChatWidgets::chatPicture("selectedBg"), pv::Insets{12, 12, 12, 12}},
                      .onDoubleClick = insert});
  highlight->setSwallowTouches(false);
  addChild(highlight_ = highlight);
  // The longest phrase takes two lines.
  addChild(label_ = PVUI::newLabel({.x = 2 * MARGIN,
                                    .y = PHRASE_HEIGHT / 2,
                                    .width = width - EDIT_WIDTH - 4 * MARGIN,
                                    .anchorPoint = PVUI::POINT_LEFT_CENTER,
                                    .style = {.size = 20, .color = PVUI::getColorType("text_normal1")}}));
  // Position and width are missing here because `showPhrase` sets them, once `setState` has told
  // whether there is a phrase.
  field_ = PVUI::newTextInput(
      {.y = 6,
       .maxLength = 30,
       .style = {.label = {.size = 20}, .placeHolder = {.size = 20, .color = PVUI::htmlColor2Rgb("#b7b7b7")}},
       .onFocusIn = [this] { beginEditing(); },
       .onFocusOut = [this] { endEditing(); },
       .onChange = [this] { changed_ = true; },
       .onBackSpace = [this] { changed_ = true; }});
  addChild(field_);
  addChild(PVUI::newBorderFrame({{.w = width, .h = 2, .type = BorderFrame::HorizontalLine}}));
}

void PhraseRow::setState(const std::string& phrase, int pos, bool selected) {
  changed_ = false;  // an edit must not reach the phrase that the row shows next
  // Comes after the flag is cleared: should this end an edit, `endEditing` finds no change and
  // dispatches nothing.
  field_->detach();
  phrase_ = phrase;
  pos_ = static_cast<std::size_t>(pos);
  field_->setName(formatText("phrase_%s", pos));
  highlight_->setVisible(selected);
  showPhrase();
}

void PhraseRow::placeField(double x, double width) {
  field_->setPositionX(x);
  // With the field's y of 6, a height of 52 - 12 = 40 leaves 6 free above and below.
  field_->setContentSize({width, PHRASE_HEIGHT - 12});
}

void PhraseRow::showPhrase() {
  label_->setText(phrase_);
  // The field is emptied and not filled with the phrase, so what the player types replaces the
  // phrase as a whole.
  field_->setString("");
  field_->setPlaceHolder(langReader::getString(phrase_.empty() ? 103329 : 103328));  // add a phrase; edit
  // Without a phrase the field stands at the left and is wide enough for its longer invitation;
  // otherwise it is a narrow button at the right end.
  if (phrase_.empty())
    placeField(MARGIN, ADD_WIDTH);
  else
    placeField(getContentSize().width - EDIT_WIDTH - MARGIN, EDIT_WIDTH);
}

void PhraseRow::beginEditing() {
  // The widened field covers the place of the label, whose text would show through it.
  label_->setText("");
  placeField(MARGIN, getContentSize().width - 2 * MARGIN);
}

void PhraseRow::endEditing() {
  // Must be read first, because `showPhrase` empties the field.
  const std::string text = field_->getString();
  showPhrase();
  // Focus that comes and goes without typing changes nothing. Typing "hi" in the row at 3 sends
  // that text with 3, while a text deleted again is sent empty and so removes the phrase. The
  // event goes last, as handling it can refill the list and give this row another phrase.
  if (std::exchange(changed_, false))
    dispatchEvent(EventType::UPDATE_COMMONLANGUAGE, {.text = text, .pos = pos_});
}

}  // namespace

Node::Ptr EmotionLayer::create(const InputPageParams& params) {
  // One page holds 9 x 4 = 36 emotes. With the gaps the grid takes 9 x 55 + 8 x 10 = 575 by 4 x 46
  // + 3 x 10 = 214.
  return newGridPage<Emotion>(params,
                              {.colCount = 9,
                               .rowCount = 4,
                               .itemWidth = EMOTE_CELL.width,
                               .itemHeight = EMOTE_CELL.height,
                               .itemRowGap = 10,
                               .itemColGap = 10,
                               .itemTemplate = [] { return pv::make<EmotionCell>(); }},
                              ChatConfig::getEmotionInfo);
}

Node::Ptr ItemLayer::create(const InputPageParams& params) {
  // One page holds 7 x 3 = 21 items.
  return newGridPage<ItemCellData::Ptr>(params,
                                        {.colCount = 7,
                                         .rowCount = 3,
                                         .itemWidth = ITEM_CELL,
                                         .itemHeight = ITEM_CELL,
                                         .itemRowGap = 18,
                                         .itemColGap = 16,
                                         .itemTemplate = newItemTile},
                                        linkableItems);
}

std::shared_ptr<CommonLanguageLayer> CommonLanguageLayer::create(const InputPageParams& params) {
  // Has to come before `getDailyWords` below, which supplies the first rows.
  ChatConfig::initDailyWords();
  const auto page = pv::make<CommonLanguageLayer>();
  page->setPosition(params.x, params.y);
  page->setContentSize({params.width, params.height});
  // Rows are 8 narrower than the page and start at 4, which leaves 4 on each side. The template
  // copies the width, as it is used after `params` is gone.
  page->list_ = PVUI::newTileList<std::string>(
      {.x = 4,
       .height = params.height,
       .colCount = 1,
       .itemTemplate = [width = params.width - 8] { return pv::make<PhraseRow>(width); },
       .dataProvider = ChatConfig::getDailyWords(),
       .onSelectedIndexChange = [] {}});  // rows can be selected only with a callback
  page->list_->setName("phrases");
  page->addChild(page->list_);
  return page;
}

void CommonLanguageLayer::updateDataProvider(const EventType::UpdateCommonlanguage& params) {
  // Stores the change first, then reads all phrases again, so that the rows and their positions
  // match what is stored.
  ChatConfig::updateDailyWords(params.text, params.pos);
  list_->setDataProvider(ChatConfig::getDailyWords(), /*clearClick=*/true);
}
