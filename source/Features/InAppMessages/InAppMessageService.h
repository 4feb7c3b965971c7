#pragma once

#include "source/Features/InAppMessages/InAppMessageData.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

struct IMerchandising;

struct ContextualOfferPaymentCounter {
  std::shared_ptr<InAppMessageData> Message;
  int64_t CurrentPurchases = 0;  // how often the player has bought it
  bool IsBuyable() const { return CurrentPurchases < Message->MaxPurchases; }
};

// The publisher's messages for this player, as popups of the game.
class InAppMessageService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  static void SetupMessagingConnection();  // before the publisher's SDK starts, else no message ever comes

  void TriggerInAppMessageByPlacement(const std::string& /*placement*/) {
    Engine::NotBuilt("InAppMessageService::TriggerInAppMessageByPlacement");
  }
  void RegisterImpression(InAppMessageData& /*data*/) { Engine::NotBuilt("InAppMessageService::RegisterImpression"); }
  void RegisterAction(InAppMessageData& /*data*/) { Engine::NotBuilt("InAppMessageService::RegisterAction"); }
  std::vector<std::shared_ptr<IMerchandising>> GetHomeIcons() {  // of messages that he has seen and may open again
    Engine::NotBuilt("InAppMessageService::GetHomeIcons");
  }
  std::shared_ptr<ContextualOfferPaymentCounter> GetPaymentCounterByMessageId(const std::string& /*messageId*/) const {
    Engine::NotBuilt("InAppMessageService::GetPaymentCounterByMessageId");  // null: not known yet
  }
  // Also called after a failure.
  void RequestGetContextualOfferPaymentCounters(const std::vector<std::string>& /*messageIds*/,
                                                Engine::Callback<void()> /*answered*/) {
    Engine::NotBuilt("InAppMessageService::RequestGetContextualOfferPaymentCounters");
  }
};

}  // namespace Quib
