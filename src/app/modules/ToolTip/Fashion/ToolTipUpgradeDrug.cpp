/*
 * Carries out the use buttons of drugs for looks, the pet and the mount. `_excuteUseFun` picks a
 * handler by item group. Outside a feeding panel the handler opens the matching screen; inside one
 * it gets the drug's limits, checks them with `canFeed` and sends the use event through `feed`.
 * The panel's callbacks are optional, so their answers may be empty.
 */
#include "app/modules/ToolTip/Fashion/ToolTipUpgradeDrug.h"

#include "app/common/langReader.h"
#include "app/gamebase/mvc/EventDispatcher.h"
#include "app/gamebase/queries/FashionQueries.h"
#include "app/gamebase/queries/MountQueries.h"
#include "app/gamebase/queries/PetQueries.h"
#include "app/managers/MsgManager.h"
#include "app/modules/Player/Pack/PackEvents.h"
#include "app/modules/Public/ViewEvents.h"
#include "app/modules/ToolTip/ToolTipEvents.h"

using langReader::getString;

namespace {

bool isInPanel(const ItemSource& drug) { return drug.isIn(ItemCellType::MOUNT_EQUIP_PANEL); }

FeedingPanel panelOf(const ItemSource& drug) {
  // Without a panel in the cell's data this gives a default one, so the callers need to test just
  // the callback.
  const auto& panel = drug.cellData->exData.feedingPanel;
  return panel ? *panel : FeedingPanel{};
}

std::optional<DrugInfo> askPanel(const ItemSource& drug) {
  const auto ask = panelOf(drug).getDrugInfo;
  return ask ? ask(drug.item) : std::nullopt;
}

// An empty answer is not a refusal: `feed` takes an empty batch as the whole stack.
std::optional<int> askPanelForBatch(const ItemSource& drug) {
  const auto ask = panelOf(drug).getDrugCanUseNum;
  return ask ? ask(drug.item) : std::nullopt;
}

/// Whether the drug can be used now. If not, it tells the player why.
bool canFeed(const DrugInfo& info, const std::string& stageTooLow) {
  // A daily allowance of 0 means that the stage is too low. With an allowance of 5 and 0 left the
  // message is about today's uses instead.
  if (info.todayCanUseNum != 0 && info.todayLeftNum > 0) return true;
  MsgManager::showRollTipsMsg(info.todayCanUseNum == 0 ? stageTooLow
                                                       : getString(106547));  // no uses left today
  return false;
}

/// Feeds a drug. Without `batch` it uses the whole stack.
void feed(const ItemSource& drug, std::optional<int> batch, const std::optional<std::string>& eaterUid) {
  EventType::PackItemUse use{.uid = drug.item.getUid(), .amount = batch.value_or(drug.item.getItemAmount())};
  // The eater's uid travels as the first value of the event; without one the values stay as they
  // are by default.
  if (eaterUid) use.values = {*eaterUid};
  EventDispatcher::dispatchEvent(EventType::PACK_ITEM_USE, use);
}

void useOnFashion(const ItemSource& drug, bool all) {
  const auto& fashion = featureQueries<FashionQueries>();
  const int fashionType = fashion.getFashionTypeByDrug(drug.item.getType());
  const auto upgrade = fashion.getUpgradeInfoByType(fashionType);
  if (!isInPanel(drug)) {
    // The page to open is named by the upgrade info, so without it the button does nothing here.
    if (upgrade) openModule(ModuleType::FASHION, {.values = ModulePage{.index = upgrade->fashionTypeKey}});
    return;
  }
  const auto info = askPanel(drug);
  // needs %s of stage %s
  if (!info || !canFeed(*info, getString(103547, fashion.fashionName(fashionType), info->minStage))) return;
  // Nothing is fed when the look has no item uid, as there would be no eater to name.
  if (upgrade && upgrade->itemUid) feed(drug, all ? askPanelForBatch(drug) : 1, upgrade->itemUid);
}

void useOnPet(const ItemSource& drug, bool all) {
  if (!isInPanel(drug)) return openModule(ModuleType::PET, {.values = ModulePage{.index = "petUpgrade"}});
  // No info from the panel ends the call silently; a failed check ends it with a message.
  const auto info = askPanel(drug);
  if (!info || !canFeed(*info, getString(104052, info->minStage))) return;  // needs a pet of stage %s
  if (const auto pet = featureQueries<PetQueries>().getPetInfo())
    feed(drug, all ? askPanelForBatch(drug) : 1, pet->uid);
}

void useOnMount(const ItemSource& drug, bool all) {
  if (!isInPanel(drug)) return openModule(ModuleType::FASHION, {.values = ModulePage{.index = "mount"}});
  const auto& mounts = featureQueries<MountQueries>();
  // Unlike for looks and the pet, the limits come from the mount queries, and the panel gives just
  // the batch size in `canUseNum`.
  const DrugInfo info = mounts.getDrugInfo(drug.item);
  if (canFeed(info, getString(106546, info.minStage)))  // needs a mount of stage %s
    feed(drug, all ? panelOf(drug).canUseNum : 1, mounts.getMountUid());
}

}  // namespace

// The first matching group decides, and an item of another group does nothing. `all` asks for a
// batch, otherwise one piece is fed.
void ToolTipUpgradeDrug::_excuteUseFun(const ItemSource& source, bool all) {
  if (source.is(ItemGroup::fashionUpgradeDrug))
    useOnFashion(source, all);
  else if (source.is(ItemGroup::fashionPetUpgradeDrug))
    useOnPet(source, all);
  else if (source.is(ItemGroup::mountDrug))
    useOnMount(source, all);
}
