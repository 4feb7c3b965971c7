#include "source/Features/Goals/DailyGoalOrQuestInfo.h"

#include <tuple>

#include "engine/core/Text.h"
#include "protocol/quests.h"
#include "source/Common/Localization/Localized.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Client::TEQuestState;

// ---- States

static constexpr std::pair<TEQuestState, EGoalQuestState> _states[] = {
    {TEQuestState::UNAVAILABLE, EGoalQuestState::Unavailable},
    {TEQuestState::AVAILABLE, EGoalQuestState::Available},
    {TEQuestState::CLAIMABLE, EGoalQuestState::Claimable},
    {TEQuestState::CLAIMABLE_PREMIUM, EGoalQuestState::PremiumClaimable},
    {TEQuestState::COMPLETED, EGoalQuestState::Claimed}};

EGoalQuestState ParseState(TEQuestState questState) {
  for (const auto& [wire, state] : _states) {
    if (wire == questState) return state;
  }
  return EGoalQuestState::Unavailable;
}
TEQuestState ParseState(EGoalQuestState questState) {
  for (const auto& [wire, state] : _states) {
    if (state == questState) return wire;
  }
  return TEQuestState::UNAVAILABLE;
}

// ---- From the server's record

static std::string ButtonLinkOf(const Client::TQuestConfig& config) {
  const AssetMap assets = AssetMap(config.Assets);
  if (!assets.contains(EAssetType::DeepLink)) return "";
  const Engine::Ref<GameItemService> catalogue = ServiceLookup();
  const auto asset = catalogue->GetGameItemById<GIAsset>(assets[EAssetType::DeepLink]);
  return asset ? asset->EnginePath() : "";
}

DailyGoalOrQuestInfo::DailyGoalOrQuestInfo(const Client::TQuest& record, EGoalQuestType goalQuestType)
    : GoalQuestType(goalQuestType) {
  if (!record.Config.IsSet()) return;
  const Client::TQuestConfig& config = record.Config;
  UniqueId = record.Id;
  AchievementId = config.AndroidAchievement;
  ItemName = config.Title;
  TitleText = Localized(config.Title);
  Description = Localized(config.Description);
  CurrentProgress = record.Progress->CurrentProgress;
  TotalProgress = record.Progress->RequiredProgress;
  IsMainHudEnabled = config.IsMainHudEnabled;
  MainHudPriority = config.MainHudPriority;
  Priority = config.Priority;
  if (goalQuestType != EGoalQuestType::EventQuestBonus) ButtonLink = ButtonLinkOf(config);
  Rewards = GIItemDropEntity::ConvertListFromTItemDrop(config.Rewards);
  PremiumRewards = GIItemDropEntity::ConvertListFromTItemDrop(config.PremiumRewards);
  State = ParseState(record.Progress->State);
}

bool DailyGoalOrQuestInfo::operator<(const DailyGoalOrQuestInfo& other) const {
  const auto key = [](const DailyGoalOrQuestInfo& quest) {
    return std::tuple(-int32_t(quest.State), quest.Priority, -quest.RateProgress());
  };
  const auto own = key(*this), others = key(other);
  return own == others ? Engine::CompareText(TitleText, other.TitleText) < 0 : own < others;
}

}  // namespace Quib
