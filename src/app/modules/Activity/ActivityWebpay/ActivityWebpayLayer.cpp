/*
 * Builds a small window with a scrolling text and a button that opens a web address. Both come
 * from the first activity of the requested type: its description is the text, and the address from
 * its view data is put into it. Without an activity the window still opens, but says that there is
 * none, and its address is empty.
 */
#include "app/common/HtmlUtil.h"
#include "app/common/langReader.h"
#include "app/gamebase/pvui/basic/Window.h"
#include "app/gamebase/pvui/basic/richText/RichText.h"
#include "app/gamebase/pvui/custom/BorderFrame.h"
#include "app/gamebase/pvui/extends/AdaptList.h"
#include "app/gamebase/pvui/public/PictureButton.h"
#include "app/modules/Activity/ActivityCache.h"
#include "app/modules/Activity/Kit/ActivityPage.h"
#include "app/modules/Public/ViewEvents.h"
#include "engine/device/Device.h"

using langReader::getString;

namespace {

constexpr pv::Size WINDOW{480, 300};
constexpr double MIDDLE = WINDOW.width / 2;

/// What the window says about the page. `address` comes from the server.
std::string textFor(const std::vector<ActivityPtr>& activities, const std::string& address) {
  // Has to come first: without an activity the address is empty too, and the next check would
  // leave the window blank. It also keeps front() below from an empty list.
  if (activities.empty()) return getString(120371);  // there is none yet
  if (address.empty()) return {};
  // The description has a place for the address. `literal` is applied before the colour, so the
  // colour's own markup stays outside of it.
  return formatText(activities.front()->description,
                    HtmlUtil::formatString(literal(address), PVUI::getColorTypeEx("text_normal6")));
}

pv::Node::Ptr newScrollingText(const std::string& markup) {
  // At 420 the text is narrower than the list's 428, so only its height can outgrow the list,
  // beyond 118.
  const auto text = PVUI::newRichText({.width = 420, .text = markup, .style = {.size = 24}});
  text->setHorizontalAlignment(pv::HAlign::Center);
  const auto list = PVUI::newAdaptList(
      {.x = 26, .y = 112, .width = 428, .height = 118, .autoHide = true, .autoSize = true});
  list->addItemToCenter(text);
  return list;
}

/// Leads to a web page where players recharge.
pv::Node::Ptr newWebpayWindow(const ActivityOpening& opening) {
  const auto activities = Cache::activityCache().getActivityInfoByType(opening.activityType);
  // Further activities of the type are ignored.
  const std::string address = activities.empty() ? "" : activities.front()->viewData()["url"].toText();
  const auto close = [] { closeModule(ModuleType::ACTIVITY); };
  const auto window = PVUI::newWindow({.width = WINDOW.width,
                                       .height = WINDOW.height,
                                       .orangeTitle = getString(120370),  // recharge on the web
                                       .titleLayout = PVUI::WinTitleLayout::CENTER,
                                       .blackScreen = true,
                                       .isOrangeStyle = true,
                                       .onClose = close});
  // Surrounds the text's list: across it spans 16 to 464 against 26 to 454, and upwards 101 to 241
  // against 112 to 230.
  window->addChild(PVUI::newBorderFrame({{.x = 16,
                                          .y = 101,
                                          .w = 448,
                                          .h = 140,
                                          .style = 35,
                                          .scale9Rect = pv::Insets{.top = 10, .bottom = 10}}}));
  window->addChild(newScrollingText(textFor(activities, address)));
  const auto go = UIPublic::newButtonType4({.x = MIDDLE,
                                            .y = 58,
                                            .width = 160,
                                            .height = 56,
                                            .anchorPoint = PVUI::POINT_CENTER,
                                            .text = getString(2081540),  // go there
                                            .onClick = [address] { pv::Device::openAddress(address); }});
  // The button is always there, but it only reacts if the device can open the address.
  go->setEnabled(pv::Device::canOpenAddress(address, false));
  window->addChild(go);
  // Needs the id of an activity, so the window that reports none has no end to wait for.
  if (!activities.empty()) closeAtEnd(*window, activities.front()->id);
  return window;
}

ACTIVITY_WINDOW(newWebpayWindow, {.activityType = "activity_webpay",
                                  .activeTemplate = EActiveTemplate::EActiveTemplateWebPay});

}  // namespace
