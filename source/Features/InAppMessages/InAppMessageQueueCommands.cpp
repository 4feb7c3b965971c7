#include "source/Features/InAppMessages/InAppMessageQueueCommands.h"

#include "source/Features/InAppMessages/InAppMessagesStates.h"
#include "source/Features/LiveOps/IsStoreInitializedConstraint.h"
#include "source/Features/LiveOps/LiveOpsStates.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

// ---- Messages

ShowInAppMessagePopupCommand::ShowInAppMessagePopupCommand(const char* state, EQueuePriority priority,
                                                           std::shared_ptr<InAppMessageData> inAppMessageData,
                                                           Engine::Ref<InAppMessageService> inAppMessageService,
                                                           Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : ChangeStateQueueCommand(state, priority, true, inAppMessageData),
      _inAppMessageData(std::move(inAppMessageData)),
      _inAppMessageService(std::move(inAppMessageService)),
      _globalTimeFacade(std::move(globalTimeFacade)) {
  AddConstraint(NotInUIStatesConstraint::ForInterstitials());
  AddConstraint(NotAtVadovGameState::Instance());
}

ShowInAppMessagePopupCommand::ShowInAppMessagePopupCommand(std::shared_ptr<InAppMessageData> inAppMessageData,
                                                           Engine::Ref<InAppMessageService> inAppMessageService,
                                                           Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : ShowInAppMessagePopupCommand(InAppMessagesStates::IN_APP_MESSAGE_POPUP, EQueuePriority::UIState_QvtInterstitials,
                                   std::move(inAppMessageData), std::move(inAppMessageService),
                                   std::move(globalTimeFacade)) {
  AddConstraint(AtHomeScreenStateConstraint::Instance());
}

bool ShowInAppMessagePopupCommand::CanExecute() {
  if (!_isValid || !ChangeStateQueueCommand::CanExecute()) return false;
  return _isValid = _inAppMessageData->IsEndDateStillValid(*_globalTimeFacade);
}

bool ShowInAppMessagePopupCommand::ContainsContext(const Engine::Any& queueCommandContext) const {
  const auto* messageId = queueCommandContext.As<std::string>();
  return !messageId || *messageId == _inAppMessageData->Message->Id;
}

// ---- Offers

ShowContextualOfferMessagePopupCommand::ShowContextualOfferMessagePopupCommand(
    std::shared_ptr<InAppMessageData> inAppMessageData, const std::shared_ptr<GIBaseProduct>& product,
    Engine::Ref<InAppMessageService> inAppMessageService, Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade,
    Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : ShowInAppMessagePopupCommand(LiveOpsStates::PURCHASE_INTERSTITIAL, EQueuePriority::UIState_ContextualOffers,
                                   std::move(inAppMessageData), std::move(inAppMessageService),
                                   std::move(globalTimeFacade)) {
  // Sold for money: only the device's store knows the price.
  if (!product || !product->IsForItems()) {
    AddConstraint(std::make_shared<const IsStoreInitializedConstraint>(std::move(liveOpsEventFacade)));
  }
}

bool ShowContextualOfferMessagePopupCommand::IsValid() {
  const auto counter = _inAppMessageService->GetPaymentCounterByMessageId(_inAppMessageData->Message->Id);
  return _isValid = counter && counter->IsBuyable() && ShowInAppMessagePopupCommand::IsValid();
}

void ShowContextualOfferMessagePopupCommand::Execute() {
  ShowInAppMessagePopupCommand::Execute();
  _inAppMessageService->RegisterImpression(*_inAppMessageData);
}

}  // namespace Quib
