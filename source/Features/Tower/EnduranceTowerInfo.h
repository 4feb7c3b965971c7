#pragma once

#include "engine/core/Math.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/BattleModes/StageRestrictions.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/GIPredefinedAttacker.h"

// A tower: floors of stages, from the entrance upwards.
namespace Quib {

namespace Client {
struct TEnduranceTower;
struct TEnduranceTowerFloor;
struct TEnduranceTowerStage;
}  // namespace Client
class EnduranceTowerFloorInfo;
class EnduranceTowerInfo;
class PredefinedStats;

class EnduranceTowerStageInfo : public Engine::Object, public IStageInfo {
 public:
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  const std::string Id, Name;
  const std::string RewardHash, StashRewardHash;  // given for a victory; added to the stash
  const bool UnlockStash;                         // a victory lets the player have the stash
  const int32_t EnergyCost;                       // of the tower's energy
  const std::string RelatedRegion;
  const Engine::Ref<EnduranceTowerFloorInfo> Floor;
  const Client::SortedMap<std::string, std::string> LocalizationKeysMap;
  const std::vector<GICampaignDefender> Defenders;
  const std::vector<GIPredefinedAttacker> PredefinedAttackers;                       // lent to the player
  const std::shared_ptr<const Quib::PredefinedStats> PredefinedStats;                // none: no limits
  Engine::Event<const Drops& /*rewards*/, const Drops& /*stash*/> OnRewardsUpdated;  // both empty: it is won

  EnduranceTowerStageInfo(const Client::TEnduranceTowerStage& record, Engine::Ref<EnduranceTowerFloorInfo> floor);
  Battle::StatBoosts GetStatBoosts(std::string_view defenderId) const;  // none: the character is no defender here

  std::string GetEndMatchUIState() const override;
  std::string GetRegionId() const override { return RelatedRegion; }
  Engine::Any GetContext() const override;  // the event that is played
  std::vector<std::string> GetAttackerInjectedSkills() const override { return _injectedSkills; }
  std::string GetStageId() const override { return Id; }

 private:
  const std::vector<std::string> _injectedSkills;
};

class EnduranceTowerFloorInfo : public Engine::Object {
 public:
  const std::string Id;
  const Engine::Ref<EnduranceTowerInfo> EnduranceTower;
  const AssetMap AssetsMap;
  const Client::SortedMap<std::string, std::string> LocalizationKeysMap;
  std::vector<std::shared_ptr<EnduranceTowerStageInfo>> Stages;

  EnduranceTowerFloorInfo(const Client::TEnduranceTowerFloor& record, Engine::Ref<EnduranceTowerInfo> enduranceTower);
};

class EnduranceTowerInfo : public Engine::Object {
 public:
  const std::string Id, Name;
  const std::string EnergyId;  // that its battles take
  const Engine::Color BackgroundTopColor, BackgroundBottomColor;
  const AssetMap AssetsMap;
  const StageRestrictions CharacterRestriction;
  const Client::SortedMap<std::string, std::string> LocalizationKeysMap;
  std::vector<std::shared_ptr<EnduranceTowerFloorInfo>> Floors;

  explicit EnduranceTowerInfo(const Client::TEnduranceTower& record);
  int32_t GetTotalStagesInFloor(int32_t floor) const { return int32_t(Floors.at(size_t(floor))->Stages.size()); }
};

}  // namespace Quib
