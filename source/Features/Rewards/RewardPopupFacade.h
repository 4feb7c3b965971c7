#pragma once

#include "engine/core/Error.h"
#include "source/Features/Store/StorePurchasedItems.h"

namespace Quib {

class ArenaTournamentInfo;
class GIItemDropEntity;

// Shows players what they have received.
class RewardPopupFacade : public Engine::Object {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Group = StorePurchasedItemGroupData;

  virtual std::shared_ptr<StorePurchasedCharacterData> GetStorePurchaseCharacterDataInfo(
      const std::string& /*characterId*/, int32_t /*amount*/) const {
    Engine::NotBuilt("RewardPopupFacade::GetStorePurchaseCharacterDataInfo");
  }
  // predicted: the inventory doesn't hold them yet.
  void AddIntoPurchasedList(const std::shared_ptr<GIItemDropEntity>& /*drop*/, Group::CharacterList& /*characters*/,
                            Group::MaterialList& /*materials*/, Group::MaterialList& /*duplicatedPromotions*/,
                            bool /*predicted*/ = false) const {
    Engine::NotBuilt("RewardPopupFacade::AddIntoPurchasedList");
  }
  virtual void ShowRewardsPopup(const std::shared_ptr<Group>& /*rewards*/) {
    Engine::NotBuilt("RewardPopupFacade::ShowRewardsPopup");
  }
  virtual void ShowRewardsPopup(const std::string& /*title*/, const Drops& /*rewards*/,
                                const std::string& /*rewardHashReference*/) {  // of the table that they come from
    Engine::NotBuilt("RewardPopupFacade::ShowRewardsPopup");
  }
  void ShowRewardsPopup(const std::string& /*title*/, const Drops& /*rewards*/, const std::string& /*rewardId*/,
                        const std::string& /*rewardHashReference*/, Engine::Callback<void()> /*goOn*/,
                        bool /*predicted*/) {
    Engine::NotBuilt("RewardPopupFacade::ShowRewardsPopup");
  }
  void ShowBattlePassRewardsPopup(const Drops& /*rewards*/) {
    Engine::NotBuilt("RewardPopupFacade::ShowBattlePassRewardsPopup");
  }
  void ShowTournamentRewardsPopup(const std::shared_ptr<ArenaTournamentInfo>& /*tournament*/, int32_t /*milestone*/) {
    Engine::NotBuilt("RewardPopupFacade::ShowTournamentRewardsPopup");
  }
  void ShowAllianceWarsRewardsPopup(const Drops& /*rewards*/) {
    Engine::NotBuilt("RewardPopupFacade::ShowAllianceWarsRewardsPopup");
  }
  void ShowEnduranceTowerStashRewards(const Drops& /*rewards*/) {
    Engine::NotBuilt("RewardPopupFacade::ShowEnduranceTowerStashRewards");
  }
  void ShowInboxRewardsPopup(const std::string& /*title*/, const Drops& /*rewards*/,
                             const std::string& /*inboxItemId*/) {
    Engine::NotBuilt("RewardPopupFacade::ShowInboxRewardsPopup");
  }
  void ShowInfoRewardPopup(const std::string& /*itemId*/) {
    Engine::NotBuilt("RewardPopupFacade::ShowInfoRewardPopup");
  }
  void CloseRewardsPopup() { Engine::NotBuilt("RewardPopupFacade::CloseRewardsPopup"); }

 protected:
  RewardPopupFacade() = default;
};

}  // namespace Quib
