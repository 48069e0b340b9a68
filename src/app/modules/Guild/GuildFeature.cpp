/*
 * Registers the guild's controller, proxy and windows under their ids, and says what happens when
 * the player enters the game. At entry the guild info is requested first; a guild window that is
 * still open renews itself only after that answer has been dealt with.
 */
#include "app/export/PimNetEngine.h"
#include "app/gamebase/mvc/Feature.h"
#include "app/managers/ModuleManager.h"
#include "app/modules/Guild/Components/CreateGuild.h"
#include "app/modules/Guild/Components/GuildBoss.h"
#include "app/modules/Guild/Components/GuildChangeName.h"
#include "app/modules/Guild/Components/GuildEmail.h"
#include "app/modules/Guild/Components/GuildFete.h"
#include "app/modules/Guild/Components/GuildInfo.h"
#include "app/modules/Guild/Components/GuildOperate.h"
#include "app/modules/Guild/Components/GuildPocketOpen.h"
#include "app/modules/Guild/Components/GuildRedpocket.h"
#include "app/modules/Guild/Components/JoinGuild.h"
#include "app/modules/Guild/GuildController.h"

// Gives null if the window is not open.
static std::shared_ptr<GuildInfo> openGuildInfo() {
  return std::dynamic_pointer_cast<GuildInfo>(ModuleManager::getView(UIMap::GUILD_INFO));
}

FEATURE(Guild) {
  feature.controller<GuildController>(ModuleType::GUILD);
  feature.proxy<GuildProxy>(ModuleType::GUILD);
  feature.view<CreateGuild>(UIMap::CREATE_GUILD);
  feature.view<GuildChangeName>(UIMap::GUILD_CHANGE_NAME);
  feature.view<GuildEmail>(UIMap::GUILD_EMAIL);
  feature.view<GuildFete>(UIMap::GUILD_FATE_VIEW);
  feature.view<GuildInfo>(UIMap::GUILD_INFO);
  feature.view<GuildOperate>(UIMap::GUILD_OPERATE_VIEW);
  feature.view<GuildPocketOpen>(UIMap::GUILD_POCKET_OPEN);
  feature.view<GuildRedpocket>(UIMap::GUILD_RED_POCKET_VIEW);
  feature.view<JoinGuild>(UIMap::JOIN_GUILD);
  // These windows hold text that the player may be typing, so they are exempt from closing at
  // entry.
  feature.staysAtEntry(UIMap::CREATE_GUILD);
  feature.staysAtEntry(UIMap::GUILD_INFO);  // with its notice
  feature.staysAtEntry(UIMap::GUILD_EMAIL);
  feature.requestAtEntry(
      [] {
        // Its handler may find a changed post or close windows, which is why the renewal below has
        // to wait for it.
        GuildController::get().getGuildInfo();
        // An open window has missed the news while the line was lost. It asks for them once it knows whether
        // the player still has his post.
        if (openGuildInfo())
          PimNetEngine::whenDealtWith([] {
            // Looked up again instead of captured, because the window may have closed while the
            // answer was on its way.
            if (const auto window = openGuildInfo()) window->renew();
          });
      },
      RequestOrder::guildInfo);
  // Nothing in the game opens this window.
  feature.testRow("帮会首领", [] {
    pv::make<GuildBoss>()->showView({.openType = Define::OPEN_WINDOWS_SCALE, .isAddAlertBg = true});
  });
}
