#include "source/Features/Zaph/ZaphEventInfo.h"

#include "protocol/zaph_alliance_events.h"
#include "protocol/zaph_bosses.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/ThriftEnumConversion.h"

namespace Quib {

using Client::TEAssetType;

static std::shared_ptr<ZaphTotemInfo> MakeTotem(const Client::TZaphAllianceEvent& record) {
  auto totem = std::make_shared<ZaphTotemInfo>();
  totem->TotemImageId = TextIn(record.AssetMap, TEAssetType::BATTLE_TOTEM_IMAGE);
  totem->TotemAssetId = TextIn(record.AssetMap, TEAssetType::BATTLE_TOTEM);
  totem->TotemBossId = record.HomeIconCharacter;
  return totem;
}

ZaphEventInfo::ZaphEventInfo(const Client::TZaphAllianceEvent& record)
    : Id(record.Id),
      TitleKey(TextIn(record.LocalizationKeyMap, "TITLE")),
      DescriptionKey(TextIn(record.LocalizationKeyMap, "DESCRIPTION")),
      ComingSoonTitleKey(TextIn(record.LocalizationKeyMap, "COMING_SOON_TITLE")),
      ComingSoonDescriptionKey(TextIn(record.LocalizationKeyMap, "COMING_SOON_DESCRIPTION")),
      PreviewTitleKey(TextIn(record.LocalizationKeyMap, "PREVIEW_TITLE")),
      PreviewDescriptionKey(TextIn(record.LocalizationKeyMap, "PREVIEW_DESCRIPTION")),
      StartDate(record.StartDate),
      Duration(record.Duration),
      EndDate(record.EndDate),
      ComingSoonEndDate(record.StartDate + record.PreviewDelta + record.ComingSoonSubStateDuration),
      Priority(record.Priority),
      IsComingSoon(record.IsComingSoon),
      GameEnergyId(record.GameEnergyId),
      ScorePointsIconPath(record.ScorePointsIconPath),
      RelatedLeaderboardInstanceId(record.RelatedLeaderboardEvent),
      Totem(MakeTotem(record)),
      State(ThriftEnumConversion::ToELiveOpsEventState(record.State)),
      BattleAchievements(BattleAchievementThriftParser::Parse(record.BattleAchievements)),
      BattleAchievementsRewards(
          BattleAchievementThriftParser::ParseAchievementsRewardsMap(record.BattleAchievements, record.Stages)),
      _paletteAssetId(TextIn(record.AssetMap, TEAssetType::CARD_BACKGROUND)),
      _homeScreenAssetId(TextIn(record.AssetMap, TEAssetType::HOME_SCREEN_ASSET)) {}

ZaphEventInfo::~ZaphEventInfo() = default;

void ZaphEventInfo::UpdateAssetPaths(const GameItemFacade& gameItemFacade) {
  const auto pathOf = [&](const std::string& assetId) {
    const auto asset = gameItemFacade.GetGameItemById<GIAsset>(assetId);
    return asset ? asset->EnginePath() : "";
  };
  PaletteAssetPath = pathOf(_paletteAssetId);
  HomeScreenAssetPath = pathOf(_homeScreenAssetId);
  Totem->LoadAssetPaths(gameItemFacade);
}

// ---- The time left

EZaphEventState ZaphEventInfo::GetZaphEventState(int64_t serverTime) const {
  const bool isOpenEnded = EndDate <= 0 && Duration == 0;
  if (State == ELiveOpsEventState::End || (serverTime >= EndDate && !isOpenEnded)) return EZaphEventState::Ended;
  if (serverTime < ComingSoonEndDate && serverTime < StartDate) return EZaphEventState::ComingSoon;
  if (serverTime < StartDate) return EZaphEventState::Preview;
  return IsLastActiveEvent() ? EZaphEventState::Active : EZaphEventState::Activation;
}

int64_t ZaphEventInfo::GetRemainingEventTime(int64_t serverTime) const {
  return std::max<int64_t>(EndDate - serverTime, 0) / 1000;
}
int64_t ZaphEventInfo::GetRemainingPreviewTime(int64_t serverTime) const {
  return std::max<int64_t>(StartDate - serverTime, 0) / 1000;
}

bool ZaphEventInfo::IsLastActiveEvent() const {
  return PlayerPrefsPersistenceService::GetString(EPersistentDataKey::LastActiveZaphEvent) == GetPersistenceValue();
}
void ZaphEventInfo::SetAsLastActiveEvent() const {
  PlayerPrefsPersistenceService::SetString(EPersistentDataKey::LastActiveZaphEvent, GetPersistenceValue());
}

// ---- The stages

ZaphEventInfo::Stage ZaphEventInfo::GetStageById(const std::string& id) const {
  const auto found = std::ranges::find_if(Stages, [&](const Stage& stage) { return stage->StageId == id; });
  return found == Stages.end() ? nullptr : *found;
}

// ---- The achievements

void ZaphEventInfo::UpdateCachedBattleAchievements(
    const Client::SortedMap<std::string, std::vector<Client::TBattleAchievementStatus>>& achievements) {
  BattleAchievementsStatusDirty = false;
  _achievements.clear();
  for (const auto& [achievementId, statuses] : achievements) {
    StatusPerStage& perStage = _achievements[achievementId];
    for (const Client::TBattleAchievementStatus& status : statuses) perStage[status.StageId] = status.Claimed;
  }
}

const ZaphEventInfo::StatusPerStage* ZaphEventInfo::GetCachedBattleAchievementStatusList(
    const std::string& achievementId) const {
  const auto found = _achievements.find(achievementId);
  return found == _achievements.end() ? nullptr : &found->second;
}

void ZaphEventInfo::RegisterCompletedAchievementsIntoCache(const std::vector<std::string>& achievementIds,
                                                           const std::string& stageId) {
  for (const std::string& id : achievementIds) _achievements[id].emplace(stageId, false);
}

void ZaphEventInfo::RegisterClaimedAchievementIntoCache(const std::string& achievementId) {
  const auto found = _achievements.find(achievementId);
  if (found == _achievements.end()) return;
  for (auto& [stageId, isClaimed] : found->second) isClaimed = true;
}

// Only stages that have a reward for the achievement count.
bool ZaphEventInfo::AreClaimableAchievementsAvailable() const {
  return std::ranges::any_of(_achievements, [this](const auto& achievement) {
    return std::ranges::any_of(achievement.second, [&](const auto& status) {
      return !status.second && BattleAchievementsRewards.contains({achievement.first, status.first});
    });
  });
}

}  // namespace Quib
