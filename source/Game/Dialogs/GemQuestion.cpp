#include "source/Game/Dialogs/GemQuestion.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"

namespace Quib {

static void AskIf(bool shouldAsk, int32_t price, const std::string& messageKey, GemQuestion::Confirmed confirmed,
                  int32_t layer) {
  if (!shouldAsk) return confirmed();
  ActionDialogHelper::ShowGemDialog(std::move(confirmed), EActionDialogueType::GemConfirm, messageKey,
                                    StringUtils::ToUnitPresentationCommaOnly(price), true, {}, layer);
}

void GemQuestion::Ask(int32_t gems, const std::string& messageKey, Confirmed confirmed, int32_t layer) {
  AskIf(ActionDialogHelper::ShouldShowGemDialog(gems, ""), gems, messageKey, std::move(confirmed), layer);
}
void GemQuestion::Ask(int32_t price, const std::shared_ptr<GIBaseItem>& costItem, const std::string& messageKey,
                      Confirmed confirmed, int32_t layer) {
  const bool shouldAsk = costItem && ActionDialogHelper::ShouldShowGemDialog(price, costItem->Id());
  AskIf(shouldAsk, price, messageKey, std::move(confirmed), layer);
}

}  // namespace Quib
