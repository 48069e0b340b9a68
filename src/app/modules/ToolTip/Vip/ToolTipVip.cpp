/*
 * Lists what a VIP level adds. Below the centred title comes one label for each attribute line
 * that the VIP query returns, and the power gain closes the content.
 */
#include "app/modules/ToolTip/Vip/ToolTipVip.h"

#include "app/common/langReader.h"
#include "app/gamebase/pvui/public/GameLabel.h"
#include "app/gamebase/pvui/public/PowerInfo.h"
#include "app/gamebase/queries/VipQueries.h"

void ToolTipVip::fill(const VipLevel& vip, ToolTipProvider& tip) {
  const std::string title = langReader::getString(121708, vip.level);  // VIP%s
  tip.content.add([title] { return UIPublic::newVipLabelText({.text = title}); },
                  {.align = pv::HAlign::Center, .bottom = 15});

  const auto gains = featureQueries<VipQueries>().getVipAttrAddInfo(vip.level);
  for (const std::string& line : gains.attributes)
    tip.content.label({.width = 180, .text = line, .style = tipStyle("text_normal1", 20)},
                      {.left = 50, .bottom = 5});
  // The builder copies the power text, because `gains` ends with this method.
  tip.content.add(
      [power = gains.power] {
        return UIPublic::newPowerInfo(
            {.text = power, .colon = false, .isPlus = true, .ignoreAutoUpdate = true});
      },
      {.align = pv::HAlign::Center, .top = 10});
}
