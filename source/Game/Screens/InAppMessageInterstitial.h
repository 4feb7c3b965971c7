#pragma once

#include "engine/core/Any.h"
#include "engine/core/Type.h"

namespace Quib {

// The moments at which the publisher may have a message for the player.
struct InAppMessageInterstitial {
  NESTED_ENUM(InAppMessagePlacement, EnterCityBuilder = 0, DailyGoalsCompleted = 1, OpenStore = 2, OpenGemStore = 3,
              PlayerLevelUp = 4, TransactionProductPurchaseSuccess = 5, ConversionProductPurchaseSuccess = 6,
              PvpBattleLost = 7, PvpBattleWon = 8, PveBattleLost = 9, PveBattleWon = 10, InsufficientGem = 11,
              CrateAssigned = 12, CrateStolen = 13, HomeScreen = 14, EnterCharacterProfile = 15, EnterStore = 16,
              DeeplinkOpen = 17)

  static std::string ToInAppMessageTrigger(InAppMessagePlacement placement);  // the publisher's name for it
  static void Trigger(InAppMessagePlacement placement, Engine::ValueMap data = {});
  static void TriggerIapPurchase(const std::string& transactionId);
  static void TriggerPostBattle(bool isPvp, bool hasWon);  // once the player has left it
};

}  // namespace Quib
