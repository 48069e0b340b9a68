/*
 * Shows a rank as one or two words in an art font. The language table has single words for one to
 * twelve only, so a higher rank is put together from two labels side by side. The variant with a
 * tail sets this beside a plain label in a row and lays the row out again after each change.
 */
#include "app/gamebase/pvui/public/GalaxyText.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/GameLabel.h"

namespace UIPublic {

void GalaxyText::build() {
  PVUI::TextStyle style = params_.style;
  style.font = artFont("title_yel");
  style.additionalKerning = -8;
  addChild(first_ = PVUI::newBMFontLabel({.style = style}));
  addChild(second_ = PVUI::newBMFontLabel({.style = style}));
  setString(params_.text);
}

void GalaxyText::setString(const PVUI::Text& value) {
  // Clamps before truncating: 0 gives 1, 7.9 gives 7 and 25 gives 20.
  const int rank = static_cast<int>(std::clamp(value.toNumber().value_or(1), 1.0, 20.0));
  const auto word = [](int number) { return langReader::getString(100050 + number); };  // one to twelve
  second_->setVisible(rank > 12);
  if (rank <= 12) {
    first_->setText(word(rank));
    return setContentSize(first_->getContentSize());
  }
  // 13 reads "ten, three"; 20 reads "two, ten", as its second word is 20 - 10.
  first_->setText(word(rank == 20 ? 2 : 10));
  second_->setText(word(rank - 10));
  // Hand-set distance to the second word, used instead of the first word's width.
  const double step = rank == 13 ? 18 : rank == 15 ? 17 : rank == 20 ? 16 : 20;
  second_->setPositionX(step);
  setContentSize({step + second_->getContentSize().width, first_->getContentSize().height});
}

std::shared_ptr<GalaxyText> newGalaxyText(const GalaxyTextParams& params) {
  return PVUI::newControl<GalaxyText>(params);
}

GalaxyTextWithTail::GalaxyTextWithTail(const GalaxyTextWithTailParams& params)
    : Box(Row, PVUI::centeredRow(0)),
      rank_(newGalaxyText({.text = params.text})),
      // stage
      tail_(PVUI::newLabel(
          {.text = params.tail.value_or(langReader::getString(110022)), .style = params.tailStyle})) {
  rank_->setColor(tail_->getColor());
}

void GalaxyTextWithTail::build() {
  addChild(rank_);
  addChild(tail_);
  forceDoLayout();
}

void GalaxyTextWithTail::setString(const PVUI::Text& level, const std::optional<std::string>& tail) {
  rank_->setString(level);
  if (tail) tail_->setText(*tail);
  forceDoLayout();
}

std::shared_ptr<GalaxyTextWithTail> newGalaxyTextWithTail(const GalaxyTextWithTailParams& params) {
  return PVUI::newControl<GalaxyTextWithTail>(params);
}

}  // namespace UIPublic
