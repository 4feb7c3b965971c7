#pragma once

#include "source/Features/Rewards/CharacterPiecesCounts.h"
#include "source/Features/Rewards/RewardQueue.h"
#include "source/Features/Store/StorePurchasedItems.h"

namespace Quib {

class CharacterFacade;
class GameItemFacade;
class GIItemDropEntity;
class LocalizationService;
enum class GameItemType : int32_t;

// Shows players what they have received.
class RewardPopupFacade : public Engine::Object {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Group = StorePurchasedItemGroupData;
  using Pieces = std::shared_ptr<StorePurchasedCharacterData>;

  RewardPopupFacade(Engine::Ref<CharacterFacade> characterFacade, Engine::Ref<GameItemFacade> gameItemFacade,
                    Engine::Ref<LocalizationService> localizationService);

  // ---- Data of the rewards for the player. predicted: the inventory doesn't hold them yet

  Pieces GetStorePurchaseCharacterDataInfo(const std::string& characterId, int32_t amount,
                                           bool predicted = false) const {
    return MakePieces(characterId, amount, predicted);
  }
  void AddIntoPurchasedList(const std::shared_ptr<GIItemDropEntity>& drop, Group::CharacterList& characters,
                            Group::MaterialList& materials, Group::MaterialList& duplicatedPromotions,
                            bool predicted = false, const PiecesByCharacter* counts = nullptr) const;

  struct Origin {
    std::string RewardId, RewardHashReference;
    const PiecesByCharacter* PiecesCount = nullptr;  // null: the inventory's numbers
    bool HasSpecialReveal = false, IsPredicted = false;
  };
  std::shared_ptr<Group> MakeGroup(const std::string& title, const Drops& rewards, const Origin& origin) const;

  // ---- Showing rewards. rewardHashReference: names the table that they come from

  virtual void ShowRewardsPopup(const std::shared_ptr<Group>& rewards);
  virtual void ShowRewardsPopup(const std::string& title, const Drops& rewards, const std::string& rewardHashReference);
  void ShowRewardsPopup(const std::string& title, const Drops& rewards, const std::string& rewardId,
                        const std::string& rewardHashReference, Engine::Callback<void()> goOn, bool predicted);
  void ShowBattlePassRewardsPopup(const Drops& rewards);
  void ShowEnduranceTowerStashRewards(const Drops& rewards, Engine::Callback<void()> seen = {});
  void ShowInboxRewardsPopup(const std::string& title, const Drops& rewards, const std::string& inboxItemId);
  void ShowInfoRewardPopup(const std::string& itemId);  // explains the item, if it is of a kind that IsExplained
  static bool IsExplained(GameItemType type);           // whether ShowInfoRewardPopup explains such items
  void CloseRewardsPopup();

 protected:
  RewardPopupFacade() = default;

 private:
  Pieces MakePieces(const std::string& characterId, int32_t amount, bool predicted,
                    const PiecesByCharacter* counts = nullptr) const;

  Engine::Ref<CharacterFacade> _characterFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<LocalizationService> _localizationService;
  Engine::Owned<RewardQueue> _queue;
};

}  // namespace Quib
