#pragma once

#include <algorithm>

#include "engine/core/Math.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/Teams/StageRestrictions.h"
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
  // RewardHash: given for a victory; StashRewardHash: added to the stash.
  const std::string RewardHash, StashRewardHash;
  const bool UnlockStash;    // after a victory the player can claim the stash
  const int32_t EnergyCost;  // in the tower's energy
  const std::string RelatedRegion;
  const Engine::Ref<EnduranceTowerFloorInfo> Floor;
  const Client::SortedMap<std::string, std::string> LocalizationKeysMap;
  const std::vector<GICampaignDefender> Defenders;
  const std::vector<GIPredefinedAttacker> PredefinedAttackers;         // lent to the player
  const std::shared_ptr<const Quib::PredefinedStats> PredefinedStats;  // null: the characters keep their own stats

  EnduranceTowerStageInfo(const Client::TEnduranceTowerStage& record, Engine::Ref<EnduranceTowerFloorInfo> floor);
  int32_t Index() const;  // within its floor

  std::string GetEndMatchUIState() const override;
  std::string GetRegionId() const override { return RelatedRegion; }
  std::vector<std::string> GetAttackerInjectedSkills() const override { return _injectedSkills; }
  bool HasFog() const override { return true; }
  std::string GetSurrenderDescription() const override {
    return "surrender_are_you_sure_popup_endurance_tower_description";
  }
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
  int32_t Index() const;  // within its tower, counted from the entrance
};

class EnduranceTowerInfo : public Engine::Object {
 public:
  const std::string Id, Name;
  const std::string EnergyId;  // the energy that its battles cost
  const Engine::Color BackgroundTopColor, BackgroundBottomColor;
  const AssetMap AssetsMap;
  const StageRestrictions CharacterRestriction;
  const Client::SortedMap<std::string, std::string> LocalizationKeysMap;
  std::vector<std::shared_ptr<EnduranceTowerFloorInfo>> Floors;

  explicit EnduranceTowerInfo(const Client::TEnduranceTower& record);
  int32_t GetTotalStagesInFloor(int32_t floor) const { return int32_t(Floors.at(size_t(floor))->Stages.size()); }
};

// The index of a floor within its tower, or of a stage within its floor; -1: there is none with that id.
template <class Parts>
int32_t IndexOf(const Parts& parts, const std::string& id) {
  const auto found = std::ranges::find(parts, id, [](const auto& part) { return part->Id; });
  return found == parts.end() ? -1 : int32_t(found - parts.begin());
}

}  // namespace Quib
