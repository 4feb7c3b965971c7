/*
 * Opens the popup that explains a reward by handing this context to the UI manager; a received
 * gadget first has to yield its item and kind.
 */
#include "source/Features/Rewards/InfoRewardPopupData.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

void InfoRewardPopupData::Open(const char* state) {
  // The layer comes first because the closing action is made for it, and that action must exist
  // before ChangeState alters what the layer shows.
  LayerToCloseOverride = UIManagerUtils::IsAtOnLayer(state);
  OnDisposeDelegate = UIManagerUtils::CreateChangeToCurrentStateAction(*LayerToCloseOverride);
  Morvent::UIManager::Instance().ChangeState(state, *this);
}

void InfoRewardPopupData::OpenGadget(const char* state, const std::shared_ptr<PlayerItemDropAsync>& gadget) {
  // A null item or another kind of item leaves kind null, and then nothing opens.
  const auto item = std::dynamic_pointer_cast<PlayerItemGadget>(gadget->GetPlayerItem());
  const auto kind = item ? item->GetGameItem<GIGadgetDrop>() : nullptr;
  if (kind) InfoRewardPopupData{.GameItem = kind, .InfoGadget = RewardInfoGadget::Of(kind, gadget)}.Open(state);
}

}  // namespace Quib
