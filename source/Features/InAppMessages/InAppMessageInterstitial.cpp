#include "source/Game/Screens/InAppMessageInterstitial.h"

#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Features/InAppMessages/InAppMessageQueueCommands.h"
#include "source/Features/InAppMessages/InAppMessageService.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/Collaborator.h"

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
  if (auto messages = The<InAppMessageService>()) messages->TriggerInAppMessageByPlacement(trigger);
}

void InAppMessageInterstitial::TriggerIapPurchase(const std::string& transactionId) {
  Trigger(InAppMessagePlacement::TransactionProductPurchaseSuccess, {{"iap-unique-id", transactionId}});
}

void InAppMessageInterstitial::TriggerPostBattle(bool isPvp, bool hasWon) {
  The<QueueService>()->Enqueue(std::make_shared<PostBattleInterstitialQueueCommand>(isPvp, hasWon));
}

void InAppMessageInterstitial::RefreshOffer(const std::string& messageId, Engine::Callback<void()> goOn) {
  const auto messages = The<InAppMessageService>();
  if (!messages) return goOn();
  messages->RequestGetContextualOfferPaymentCounters({messageId}, std::move(goOn));
}

}  // namespace Quib
