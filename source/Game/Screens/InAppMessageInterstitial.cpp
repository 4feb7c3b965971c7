#include "source/Game/Screens/InAppMessageInterstitial.h"

#include "sdk/analytics/AnalyticsPackage.h"
#include "sdk/messaging/InAppMessagingPackage.h"
#include "source/Game/Queue/ActionQueueCommands.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::string InAppMessageInterstitial::ToInAppMessageTrigger(InAppMessagePlacement placement) {
  static constexpr std::array<const char*, 18> triggers{"TRIGGER-ENTER-CITY-BUILDER", "TRIGGER-DAILY-GOAL-COMPLETED",
                                                        "TRIGGER-OPEN-STORE",         "TRIGGER-OPEN-GEM-STORE",
                                                        "TRIGGER-LEVEL-UP",           "TRIGGER-IAP-PURCHASE",
                                                        "TRIGGER-CP-PURCHASE",        "TRIGGER-PVP-BATTLE-LOST",
                                                        "TRIGGER-PVP-BATTLE-WON",     "TRIGGER-PVE-BATTLE-LOST",
                                                        "TRIGGER-PVE-BATTLE-WON",     "TRIGGER-INSUFFICIENT-GEM",
                                                        "TRIGGER-CRATE-ASSIGNED",     "TRIGGER-CRATE-STOLEN",
                                                        "TRIGGER-ENTER-HOME",         "TRIGGER-CHARACTER-PROFILE",
                                                        "TRIGGER-OPEN-STORE",         "TRIGGER-DEEPLINK-OPEN"};
  const auto place = size_t(placement);
  return place < triggers.size() ? triggers[place] : "";
}

void InAppMessageInterstitial::Trigger(InAppMessagePlacement placement, Engine::ValueMap data) {
  if (!TutorialStatus::IsCompleted()) return;
  const std::string trigger = ToInAppMessageTrigger(placement);
  if (auto analytics = Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi) {
    analytics->TrackCustomEvent(trigger, data);
  }
  if (auto messages = Kestrix::Messaging::InAppMessagingPackage::InAppMessageApi)
    messages->TriggerInAppMessage(trigger);
}

void InAppMessageInterstitial::TriggerIapPurchase(const std::string& transactionId) {
  Trigger(InAppMessagePlacement::TransactionProductPurchaseSuccess, {{"iap-unique-id", transactionId}});
}

void InAppMessageInterstitial::TriggerPostBattle(bool isPvp, bool hasWon) {
  using enum InAppMessagePlacement;
  const auto placement = isPvp ? hasWon ? PvpBattleWon : PvpBattleLost : hasWon ? PveBattleWon : PveBattleLost;
  const auto trigger = [placement] {
    Trigger(placement);
    The<QueueService>()->TryExecute();  // after other commands a change of the UI state starts the next one
  };
  auto command = std::make_shared<CallbackQueueCommand>(trigger, EQueuePriority::Action_PostBattleInterstitial);
  command->AddConstraint(NotInUIStatesConstraint::ForInterstitials());
  The<QueueService>()->Enqueue(std::move(command));
}

}  // namespace Quib
