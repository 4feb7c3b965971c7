#pragma once

#include <map>
#include <string>

#include "engine/core/Error.h"
#include "engine/core/Type.h"
#include "source/Common/Components/StateController.h"

namespace Quib {

ENUM(EAdPlacement, HomeScreenTotem = 0, StoreOfferWall = 1, StoreOffer = 2, Gacha = 3);
ENUM(EAdvertisementState, NotInitialized = 0, Initialized = 1, Available = 2, ShowFailed = 3, RewardGiven = 4,
     Shown = 5);

// Videos that the player watches for a reward, and the wall of other offers.
struct AdvertisementManager {
  using Extras = std::map<std::string, std::string>;  // sent with the ad and with the claim of its reward
  using Action = Engine::Callback<void()>;

  static inline StateController<EAdvertisementState> RewardedVideo, OfferWall;

  static void Initialize() { Engine::NotBuilt("AdvertisementManager::Initialize"); }
  static bool IsRewardedPlacementAvailable(EAdPlacement /*placement*/) {
    Engine::NotBuilt("AdvertisementManager::IsRewardedPlacementAvailable");
  }
  static bool IsOfferWallPlacementAvailable(EAdPlacement /*placement*/) {
    Engine::NotBuilt("AdvertisementManager::IsOfferWallPlacementAvailable");
  }
  static void ExecuteIfPlacementAvailable(EAdPlacement /*placement*/, Action /*action*/) {  // else tells the player
    Engine::NotBuilt("AdvertisementManager::ExecuteIfPlacementAvailable");
  }
  static void ShowRewardedVideo(EAdPlacement /*placement*/, const Extras& /*extras*/, Action /*timedOut*/) {
    Engine::NotBuilt("AdvertisementManager::ShowRewardedVideo");
  }
  static void ShowOfferWall() { Engine::NotBuilt("AdvertisementManager::ShowOfferWall"); }

  // How often a screen has offered it.
  static void SetVideoAdsOpportunity(EAdPlacement /*placement*/, int32_t /*opportunity*/) {
    Engine::NotBuilt("AdvertisementManager::SetVideoAdsOpportunity");
  }
  static void SetOfferWallOpportunity(EAdPlacement /*placement*/, int32_t /*opportunity*/) {
    Engine::NotBuilt("AdvertisementManager::SetOfferWallOpportunity");
  }

  static Extras GachaExtras(const std::string& /*gachaId*/, int16_t /*buttonId*/, const std::string& /*recipeId*/) {
    Engine::NotBuilt("AdvertisementManager::GachaExtras");
  }
  static Extras StoreOfferExtras(const std::string& /*offerId*/) {
    Engine::NotBuilt("AdvertisementManager::StoreOfferExtras");
  }
  static Extras HomeScreenTotemExtras() { Engine::NotBuilt("AdvertisementManager::HomeScreenTotemExtras"); }

  // ---- Rewards that can be claimed without another video
  static bool HasPendingAdDelivery(EAdPlacement placement) { return PendingAdDeliveries(placement) > 0; }
  static int32_t PendingAdDeliveries(EAdPlacement /*placement*/) {
    Engine::NotBuilt("AdvertisementManager::PendingAdDeliveries");
  }
  static void DecreasePendingAdsDelivery(EAdPlacement /*placement*/) {
    Engine::NotBuilt("AdvertisementManager::DecreasePendingAdsDelivery");
  }
  static void ScheduleCheckForPendingAdDeliveries(Action /*known*/) {
    Engine::NotBuilt("AdvertisementManager::ScheduleCheckForPendingAdDeliveries");
  }

  static void ShowUnavailableAdsPopup() { Engine::NotBuilt("AdvertisementManager::ShowUnavailableAdsPopup"); }
  static void ShowInboxMessagePopup() { Engine::NotBuilt("AdvertisementManager::ShowInboxMessagePopup"); }
  static void ShowVideoAdsFailMessagePopup() { Engine::NotBuilt("AdvertisementManager::ShowVideoAdsFailMessagePopup"); }
  static void ShowClaimFailAdsPopup() { Engine::NotBuilt("AdvertisementManager::ShowClaimFailAdsPopup"); }
};

}  // namespace Quib
