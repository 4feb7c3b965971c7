#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Type.h"
#include "source/Common/Components/StateController.h"

namespace Quib {

class GIItemDropEntity;

ENUM(EAdPlacement, HomeScreenTotem = 0, StoreOfferWall = 1, StoreOffer = 2, Gacha = 3);
ENUM(EAdvertisementState, NotInitialized = 0, Initialized = 1, Available = 2, ShowFailed = 3, RewardGiven = 4,
     Shown = 5);

// Videos that the player watches for a reward, and the wall of other offers. Their states and the screens' listeners
// outlive a reset of the game.
struct AdvertisementManager {
  using Extras = std::map<std::string, std::string>;  // sent with the video and with the claim of its reward
  using Action = Engine::Callback<void()>;

  static constexpr const char* VIDEO_ADS_REWARD_ID = "videoReward";  // names the reward for a video of the home screen

  static inline StateController<EAdvertisementState> RewardedVideo, OfferWall;
  static inline Engine::Event<> OnRewardedVideoFinished;  // closed; RewardGiven may come before, after or never

  static void Initialize();
  static bool Initialized();
  static bool IsRewardedPlacementAvailable(EAdPlacement placement);
  static bool IsOfferWallPlacementAvailable(EAdPlacement placement);
  static void ExecuteIfPlacementAvailable(EAdPlacement placement, const Action& action);  // otherwise shows a message
  // Mutes the game while the video runs. If the video can't start, `notShown` is called and the player gets a message;
  // after ShowFailed neither happens. `earned` claims the reward when the video grants it, which may be after the video
  // has ended.
  static void ShowRewardedVideo(EAdPlacement placement, const Extras& extras, Action notShown, Action earned = {});
  static void ShowOfferWall();

  // The number of times that a screen has offered the ad.
  static void SetVideoAdsOpportunity(EAdPlacement placement, int32_t opportunity);
  static void SetOfferWallOpportunity(EAdPlacement placement, int32_t opportunity);

  static Extras GachaExtras(const std::string& gachaId, int16_t buttonId, const std::string& recipeId);
  static Extras StoreOfferExtras(const std::string& offerId);
  static Extras HomeScreenTotemExtras();

  // ---- Rewards that can be claimed without another video
  static bool HasPendingAdDelivery(EAdPlacement placement) { return PendingAdDeliveries(placement) > 0; }
  static int32_t PendingAdDeliveries(EAdPlacement placement);
  static void DecreasePendingAdsDelivery(EAdPlacement placement);
  static void ScheduleCheckForPendingAdDeliveries(const Action& callback);  // after a delay, once for all callers

  static void ShowUnavailableAdsPopup();
  static void ShowInboxMessagePopup();  // says that the reward is in the inbox
  static void ShowVideoAdsFailMessagePopup();
  // `given`: rewards that were received although the claim failed, shown instead of the message.
  static void ShowClaimFailAdsPopup(const std::vector<std::shared_ptr<GIItemDropEntity>>& given);

  static std::string GetPlacementStringFromEnum(EAdPlacement placement);  // as the server names it: "STOREOFFER"
  static std::optional<EAdPlacement> GetPlacementFromBackendString(const std::string& placement);
};

}  // namespace Quib
