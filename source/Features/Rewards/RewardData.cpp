#include "source/Features/Rewards/RewardData.h"

#include "source/Common/Localization/Localized.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

CharacterPieceRewardData::CharacterPieceRewardData(std::string rewardId, std::string productId,
                                                   const StorePurchasedCharacterData& purchase)
    : BaseRewardData(std::move(rewardId), std::move(productId), purchase.Character, purchase.Amount),
      CharacterPiecesProgress(purchase),
      Rarity(purchase.Rarity) {
  if (purchase.Character) { CharacterName = GetLocalizedCharacterName(purchase.Character->Name()); }
}

PromotionRewardData::PromotionRewardData(std::string rewardId, std::string productId,
                                         const StorePurchasedCharacterPromotionData& purchase)
    : BaseRewardData(std::move(rewardId), std::move(productId), purchase.Character, purchase.Amount),
      Rarity(purchase.Rarity),
      IsUnlocked(purchase.IsUnlocked) {}

// ---- The screen

RewardSystemData::RewardSystemData(std::string screenTitle, Engine::Callback<void()> rewardsProcessed)
    : ScreenTitle(std::move(screenTitle)), RewardsProcessed(std::move(rewardsProcessed)) {
  if (ScreenTitle.empty()) ScreenTitle = Localized("reward_screen_title");
}

void RewardSystemData::Add(std::shared_ptr<BaseRewardData> reward) {
  const bool isOfCharacter =
      dynamic_cast<CharacterPieceRewardData*>(reward.get()) || dynamic_cast<PromotionRewardData*>(reward.get());
  (isOfCharacter ? TazoRewards : CommonRewards).push_back(std::move(reward));
}

}  // namespace Quib
