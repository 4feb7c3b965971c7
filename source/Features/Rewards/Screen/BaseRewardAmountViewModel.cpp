#include "source/Features/Rewards/Screen/BaseRewardAmountViewModel.h"

#include "engine/assets/Resources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Rewards/RewardLabelPalette.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BaseRewardAmountViewModel, InitializableViewModel, Amount, AmountColor, AmountOutline, MaterialIndex);

void BaseRewardAmountViewModel::Initialize() {
  _amountLabelPalette = Engine::Resources::Load<RewardLabelPalette>(RewardLabelPalette::Path);
}

void BaseRewardAmountViewModel::SetupAmountValueAndColors(const std::shared_ptr<GIModel>& gameItem,
                                                          bool ignoreQuantityCap, bool isEnabled) {
  const RewardLabelColors usual = _amountLabelPalette->UsualColors();
  RewardLabelColors colors = usual;
  const auto* capped = dynamic_cast<const GIBaseCappedItem*>(gameItem.get());
  if (const auto owned = capped ? The<InventoryFacade>()->GetItem(capped->Id()) : nullptr) {
    if (isEnabled) colors = _amountLabelPalette->GetColorsByQuantityPercent(owned->GetItemQuantityPercent(*capped));
    if (!ignoreQuantityCap && owned->IsItemMaxedOut(*capped)) Amount = Localized("material_max_cap");
  }
  MaterialIndex = colors.Foreground == usual.Foreground ? 0 : 1;
  AmountColor = colors.Foreground;
  AmountOutline = colors.Outline;
}

}  // namespace Quib
