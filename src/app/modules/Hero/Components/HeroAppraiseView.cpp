/*
 * Shows the comments on one knight and sends new ones. Writing and liking both leave as events;
 * the answer comes back through HeroCache, and updataScollowItem compares the cached list with the
 * one on display. That comparison also decides whether the text in the field was accepted, so
 * submit must note what it sent.
 */
#include "app/modules/Hero/Components/HeroAppraiseView.h"

#include "app/common/Date.h"
#include "app/common/Lang.h"
#include "app/gamebase/pvui/basic/Waiting.h"
#include "app/gamebase/pvui/custom/HintedField.h"
#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Hero/HeroCache.h"
#include "app/modules/Hero/HeroEvents.h"
#include "app/modules/Player/PlayerCache.h"
#include "app/modules/Public/Cache/ServerTimeCache.h"
#include "engine/widgets/Button.h"

namespace Protos {

// Goes by id alone, so a comment whose like count has changed is still the same entry. It stands
// in Protos, where argument-dependent lookup can find it.
static bool isSameEntry(const CommCommentData& a, const CommCommentData& b) { return a.id == b.id; }

}  // namespace Protos

using EventDispatcher::dispatchEvent;

namespace {

constexpr RowOptions ROWS{.layout = ResDefine::HEROAPPRAISETIEM_LAYOUT_PATH, .height = 130};
constexpr std::size_t MAX_ROWS = 200;

void fillRow(const Layout& row, const Protos::CommCommentData& comment, int knightId) {
  row.setText("name_text", comment.name);
  row.setText("time_text",
              createDate(ServerTimeCache::secondTimeToTime(comment.dateTime)).asString("YYYY.MM.DD"));
  row.setText("appraise_text", comment.content);
  row.setText("appraise_count", comment.likeNum);
  row.onTap("btn_appraise", [knightId, id = comment.id] {
    dispatchEvent(EventType::HERO_LIKE_COMMENT, {.id = knightId, .commentId = id});
  });
  // A comment already liked gets another button style and takes no touch, so it sends no second
  // like.
  if (comment.liked == 0) return;
  const auto like = row.get<pv::Button>("btn_appraise");
  like->setBrightStyle(1);
  like->setTouchEnabled(false);
}

}  // namespace

HeroAppraiseView::HeroAppraiseView(int knightId)
    : Component(ResDefine::HEROAPPRAISELAYER_LAYOUT_PATH), knightId_(knightId) {}

void HeroAppraiseView::setUp() {
  setAnchorPoint({0.5, 0.5});
  ui.setText("hero_text", HeroCache::getKnightNameById(knightId_));
  ui.onTap("btn_close", [this] { removeFromParent(); });
  ui.onTap("btn_appraise", [this] { submit(); });
  const auto field = ui.get<pv::TextField>("TextField");
  field->onEvent([](pv::TextField& edited, pv::TextField::Event) { PVUI::fadeWhileEmpty(edited); });
  PVUI::fadeWhileEmpty(*field);
}

void HeroAppraiseView::submit() {
  const std::string content = ui.getText("TextField");
  if (content.empty()) {
    PVUI::tipsWindowShow({.text = Lang::ClientTexts("hero_appraise_tips")});
    return;
  }
  // Lets the next new list tell text that was sent from text typed since. The field is not emptied
  // yet, in case the comment is refused.
  sent_ = content;
  dispatchEvent(EventType::HERO_COMMENT_ERRANT,
                {.id = knightId_, .name = Cache::playerCache().getRoleName(), .content = content});
}

void HeroAppraiseView::updataScollowItem() {
  const auto& [knightId, list] = Cache::heroCache().getCommentData();
  // The cache holds the comments of one knight at a time, which may be another than this view's.
  if (knightId != knightId_) return;
  // shown_ starts without a value, so even an empty first list counts as new and gets past this
  // test.
  if (shown_ == list) return sent_.clear();  // a refusal: the text is still wanted
  shown_ = list;
  // What is still being written outlasts a like, and a list that comes late.
  if (ui.getText("TextField") == sent_) ui.setText("TextField", "");
  PVUI::fadeWhileEmpty(*ui.get<pv::TextField>("TextField"));
  const auto comments = pv::Limit::first(list, MAX_ROWS, "comments");
  ui.setRows("ScrollView", comments, ROWS, [this](const Layout& row, const Protos::CommCommentData& comment) {
    fillRow(row, comment, knightId_);
  });
}
