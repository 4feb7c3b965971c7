#include "source/Features/Tower/EnduranceTowerInfo.h"

#include "protocol/tower_catalogue.h"
#include "source/Common/Util/ColorHelper.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Tower/TowerStates.h"

namespace Quib {

EnduranceTowerStageInfo::EnduranceTowerStageInfo(const Client::TEnduranceTowerStage& record,
                                                 Engine::Ref<EnduranceTowerFloorInfo> floor)
    : Id(record.Id),
      Name(record.Name),
      RewardHash(record.RewardHash),
      StashRewardHash(record.StashRewardHash),
      UnlockStash(record.UnlockStash),
      EnergyCost(record.EnergyCost),
      RelatedRegion(record.RelatedRegion),
      Floor(std::move(floor)),
      LocalizationKeysMap(record.LocalizationKeysMap),
      Defenders(record.Defenders.begin(), record.Defenders.end()),
      PredefinedAttackers(record.PredefinedAttackers.begin(), record.PredefinedAttackers.end()),
      PredefinedStats(record.PredefinedStats.IsSet() ? std::make_shared<Quib::PredefinedStats>(*record.PredefinedStats)
                                                     : nullptr),
      _injectedSkills(record.InjectedSkillList) {}

int32_t EnduranceTowerStageInfo::Index() const { return IndexOf(Floor->Stages, Id); }
int32_t EnduranceTowerFloorInfo::Index() const { return IndexOf(EnduranceTower->Floors, Id); }

std::string EnduranceTowerStageInfo::GetEndMatchUIState() const { return TowerStates::END_MATCH_ENDURANCE; }

EnduranceTowerFloorInfo::EnduranceTowerFloorInfo(const Client::TEnduranceTowerFloor& record,
                                                 Engine::Ref<EnduranceTowerInfo> enduranceTower)
    : Id(record.Id),
      EnduranceTower(std::move(enduranceTower)),
      AssetsMap(record.AssetsMap),
      LocalizationKeysMap(record.LocalizationKeysMap) {
  for (const auto& stage : record.Stages) Stages.push_back(std::make_shared<EnduranceTowerStageInfo>(stage, *this));
}

EnduranceTowerInfo::EnduranceTowerInfo(const Client::TEnduranceTower& record)
    : Id(record.Id),
      Name(record.Name),
      EnergyId(record.EnergyId),
      BackgroundTopColor(ColorHelper::FromIntNoAlpha(uint32_t(record.BackgroundTopColor))),
      BackgroundBottomColor(ColorHelper::FromIntNoAlpha(uint32_t(record.BackgroundBottomColor))),
      AssetsMap(record.AssetsMap),
      CharacterRestriction(*record.CharacterRestrictions),
      LocalizationKeysMap(record.LocalizationKeysMap) {
  for (const auto& floor : record.Floors) Floors.push_back(std::make_shared<EnduranceTowerFloorInfo>(floor, *this));
}

}  // namespace Quib
