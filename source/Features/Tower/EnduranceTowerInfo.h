#pragma once

#include <algorithm>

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
  const std::string Id, Name;
  const std::string RewardHash, StashRewardHash;  // given for a victory; added to the stash
  const bool UnlockStash;                         // a victory lets the player have the stash
  const int32_t EnergyCost;                       // of the tower's energy
  const std::string RelatedRegion;
  const Engine::Ref<EnduranceTowerFloorInfo> Floor;
  const Client::SortedMap<std::string, std::string> LocalizationKeysMap;
  const std::vector<GICampaignDefender> Defenders;
  const std::vector<GIPredefinedAttacker> PredefinedAttackers;         // lent to the player
  const std::shared_ptr<const Quib::PredefinedStats> PredefinedStats;  // none: no limits

  EnduranceTowerStageInfo(const Client::TEnduranceTowerStage& record, Engine::Ref<EnduranceTowerFloorInfo> floor);
  int32_t Index() const;  // on its floor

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
  int32_t Index() const;  // in its tower, from the entrance upwards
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

// The place of a floor in its tower, or of a stage on its floor; -1: it isn't there.
template <class Parts>
int32_t PlaceOf(const Parts& parts, const std::string& id) {
  const auto found = std::ranges::find(parts, id, [](const auto& part) { return part->Id; });
  return found == parts.end() ? -1 : int32_t(found - parts.begin());
}

}  // namespace Quib
