#pragma once

#include "source/Features/Store/StorePurchasedItems.h"

// What the reward screen shows.
namespace Quib {

class GIModel;

// Something that the player has received.
class BaseRewardData : public Engine::Object {
 public:
  int32_t Amount = 0;
  std::string RewardId, ProductId;    // the reward or product that it comes from, if known
  std::shared_ptr<GIModel> GameItem;  // none: a gadget, or unknown
  bool RunWithAnimation = true;
  Engine::Event<> RewardRevealing, SkipReward;

  void OnRewardRevealing() { RewardRevealing.Raise(); }
  void OnSkipRevealing() { SkipReward.Raise(); }

 protected:
  BaseRewardData(std::string rewardId, std::string productId, std::shared_ptr<GIModel> gameItem, int32_t amount)
      : Amount(amount), RewardId(std::move(rewardId)), ProductId(std::move(productId)), GameItem(std::move(gameItem)) {}
};

class DefaultRewardData : public BaseRewardData {
 public:
  bool IgnoreQuantityCap, IsSpecialDrop;

  DefaultRewardData(std::string rewardId, std::string productId, std::shared_ptr<GIModel> gameItem, int32_t amount,
                    bool ignoreQuantityCap, bool isSpecialDrop)
      : BaseRewardData(std::move(rewardId), std::move(productId), std::move(gameItem), amount),
        IgnoreQuantityCap(ignoreQuantityCap),
        IsSpecialDrop(isSpecialDrop) {}
};

class CharacterPieceRewardData : public BaseRewardData, public CharacterPiecesProgress {
 public:
  int32_t Rarity;

  CharacterPieceRewardData(std::string rewardId, std::string productId, const StorePurchasedCharacterData& purchase);
  int32_t StartCountPieces() const { return HasStartCountPieces() ? StartCount : Amount; }
};

class PromotionRewardData : public BaseRewardData {  // GameItem is the character
 public:
  int32_t Rarity;
  bool IsUnlocked;  // the player has the character

  PromotionRewardData(std::string rewardId, std::string productId,
                      const StorePurchasedCharacterPromotionData& purchase);
};

// A gadget. When it is first shown, the server may still be creating it: GadgetLook loads its look.
class GadgetRewardData : public BaseRewardData {
 public:
  const std::shared_ptr<Quib::PlayerItemDropAsync> PlayerItemDropAsync;

  GadgetRewardData(std::string rewardId, std::string productId,
                   std::shared_ptr<Quib::PlayerItemDropAsync> playerItemDropAsync, int32_t amount)
      : BaseRewardData(std::move(rewardId), std::move(productId), nullptr, amount),
        PlayerItemDropAsync(std::move(playerItemDropAsync)) {}
};

// All that one screen shows, in two rows.
class RewardSystemData : public Engine::Object {
 public:
  using Rewards = std::vector<std::shared_ptr<BaseRewardData>>;

  Rewards CommonRewards;
  Rewards TazoRewards;      // pieces and promotions of characters
  std::string ScreenTitle;  // in the player's language
  Engine::Callback<void()> RewardsProcessed;

  explicit RewardSystemData(std::string screenTitle = "", Engine::Callback<void()> rewardsProcessed = {});
  void Add(std::shared_ptr<BaseRewardData> reward);  // adds it to the row for its kind
};

}  // namespace Quib
