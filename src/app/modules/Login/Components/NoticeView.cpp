#include "app/modules/Login/Components/NoticeView.h"

#include <cmath>

#include "app/gamedefine/client/ResDefine.h"
#include "app/managers/LayerManager.h"
#include "app/modules/Login/LoginCache.h"
#include "engine/core/Utf8.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"

using namespace pv;

namespace {

constexpr double listWidth = 516, middle = 246, firstGap = 20, gap = 12;
constexpr double aroundText = 56, aroundAll = 100;

struct Entry {
  Node::Ptr node;
  double height = 0;
};

/// The sample line of the layout tells how many characters fit into one.
Entry newEntry(const LoginCache::Notice& notice) {
  const auto node = LayoutFile::load(ResDefine::NOTICE_LAYOUT_PATH_NOTICE_ITEM);
  const auto title = LayoutFile::child<Label>("Text_1", node),
             text = LayoutFile::child<Label>("Text_2", node);
  const auto back = LayoutFile::child("Image_1", node), textBack = LayoutFile::child("Image_2", node);
  title->setString(notice.title);
  const double fitting = static_cast<double>(utf8Chars(text->getString()).size());
  const Size line = text->getContentSize();
  text->setString(notice.content);
  text->setContentSize({line.width, 0});
  // Line breaks of its own may make it longer than its characters do.
  double lines = std::round(text->textSize().height / line.height);
  if (notice.content.empty()) lines = 0;
  if (fitting > 0)
    lines = std::max(lines, std::ceil(static_cast<double>(utf8Chars(notice.content).size()) / fitting));
  text->setContentSize({line.width, lines * line.height});

  const double height = lines * line.height + aroundText + aroundAll;
  const double growth = height - back->getContentSize().height;
  textBack->setContentSize({textBack->getContentSize().width, height - aroundAll});
  back->setContentSize({back->getContentSize().width, height});
  title->setPositionY(title->getPositionY() + growth / 2);
  return {node, height};
}

}  // namespace

NoticeView::NoticeView() { setLayer(LayerManager::layers().windowLayer); }

Node::Ptr NoticeView::_initRealView(const std::any&) {
  const auto window = LayoutFile::load(ResDefine::NOTICE_LAYOUT_PATH_NOTICE);
  LayoutFile::child<Button>("btn_notice", window)->onClick([this](Widget&) { closeView(); });

  std::vector<Entry> entries;
  double height = 0;
  for (const auto& notice : Cache::loginCache().getNoticeData()) {
    entries.push_back(newEntry(notice));
    height += entries.back().height + gap;
  }
  const auto scroll = LayoutFile::child<ScrollView>("ScrollView_1", window);
  scroll->setInnerContainerSize({listWidth, height});
  double top = scroll->getInnerContainerSize().height - firstGap;
  for (const Entry& entry : entries) {
    entry.node->setPosition(middle, top - entry.height / 2);
    scroll->addChild(entry.node);
    top -= entry.height;
  }
  return window;
}
