#include "source/Game/Dialogs/GemConfirmation.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"

namespace Quib {

static void ConfirmIf(bool shouldConfirm, int32_t price, const std::string& messageKey,
                      GemConfirmation::Confirmed confirmed, int32_t layer) {
  if (!shouldConfirm) return confirmed();
  ActionDialogHelper::ShowGemDialog(std::move(confirmed), EActionDialogueType::GemConfirm, messageKey,
                                    StringUtils::ToUnitPresentationCommaOnly(price), true, {}, layer);
}

void GemConfirmation::Show(int32_t gems, const std::string& messageKey, Confirmed confirmed, int32_t layer) {
  ConfirmIf(ActionDialogHelper::ShouldShowGemDialog(gems, ""), gems, messageKey, std::move(confirmed), layer);
}
void GemConfirmation::Show(int32_t price, const std::shared_ptr<GIBaseItem>& costItem, const std::string& messageKey,
                           Confirmed confirmed, int32_t layer) {
  const bool shouldConfirm = costItem && ActionDialogHelper::ShouldShowGemDialog(price, costItem->Id());
  ConfirmIf(shouldConfirm, price, messageKey, std::move(confirmed), layer);
}

}  // namespace Quib
