#include "app/modules/Login/Components/NoticeView.h"

#include <cmath>

#include "app/gamedefine/client/ResDefine.h"
#include "app/modules/Login/LoginCache.h"
#include "engine/core/Utf8.h"
#include "engine/nodes/Label.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;

namespace {

constexpr double listWidth = 516;
constexpr double entryX = 246;
constexpr double firstGap = 20;
constexpr double gap = 12;
constexpr double textPadding = 56;    // in the box around the text
constexpr double entryPadding = 100;  // above and below that box

/// Shows `content` in `label` and returns its height. The label's sample text is exactly one line long.
double showContent(Label& label, const std::string& content) {
  const auto charsPerLine = static_cast<double>(utf8Chars(label.getString()).size());
  const Size line = label.getContentSize();
  label.setString(content);
  label.setContentSize({line.width, 0});
  // Line breaks in the text can take more lines than its length suggests.
  double lines = content.empty() ? 0 : std::round(label.textSize().height / line.height);
  if (charsPerLine > 0)
    lines = std::max(lines, std::ceil(static_cast<double>(utf8Chars(content).size()) / charsPerLine));
  label.setContentSize({line.width, lines * line.height});
  return lines * line.height;
}

struct Entry {
  Node::Ptr node;
  double height = 0;
};

Entry newEntry(const LoginCache::Notice& notice) {
  const auto entry = Layout::load(ResDefine::NOTICE_LAYOUT_PATH_NOTICE_ITEM);
  entry.setText("Text_1", notice.title);
  const double height = showContent(*entry.get<Label>("Text_2"), notice.content) + textPadding + entryPadding;

  const auto title = entry.get("Text_1");
  const auto back = entry.get("Image_1");
  const auto textBack = entry.get("Image_2");
  title->setPositionY(title->getPositionY() + (height - back->getContentSize().height) / 2);
  back->setContentSize({back->getContentSize().width, height});
  textBack->setContentSize({textBack->getContentSize().width, height - entryPadding});
  return {entry.root(), height};
}

}  // namespace

NoticeView::NoticeView() : Screen(ResDefine::NOTICE_LAYOUT_PATH_NOTICE) {}

void NoticeView::setUp(const std::any&) {
  ui.onTap("btn_notice", [this] { closeView(); });

  // The entries differ in height, so `setRows` cannot place them.
  std::vector<Entry> entries;
  double height = 0;
  for (const auto& notice : Cache::loginCache().getNoticeData()) {
    entries.push_back(newEntry(notice));
    height += entries.back().height + gap;
  }
  ui.setVisible("nothing", entries.empty());
  const auto scroll = ui.get<ScrollView>("ScrollView_1");
  scroll->setInnerContainerSize({listWidth, height});
  double top = scroll->getInnerContainerSize().height - firstGap;
  for (const Entry& entry : entries) {
    entry.node->setPosition(entryX, top - entry.height / 2);
    scroll->addChild(entry.node);
    top -= entry.height;
  }
}
