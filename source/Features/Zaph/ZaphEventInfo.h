#pragma once

#include "source/Features/BattleModes/BattleAchievementThriftParser.h"
#include "source/Features/Raids/TotemInfo.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

namespace Client {
struct TBattleAchievementStatus;
struct TZaphAllianceEvent;
}  // namespace Client
class ZaphEventStageInfo;

ENUM(EZaphEventState, Idle = 0, ComingSoon = 1, Preview = 2, Activation = 3, Active = 4, Ended = 5);

// The event's boss, or a thing in his place.
class ZaphTotemInfo : public TotemInfo {
 public:
  std::string TotemBossId;  // a character; "": a thing
  bool IsBossBattle() const { return !TotemBossId.empty(); }
};

// One run of an alliance's event: some stages with a boss, each harder than the one before, and goals to reach on them.
// Dates are the server's, in milliseconds.
class ZaphEventInfo : public Engine::Object, public std::enable_shared_from_this<ZaphEventInfo> {
 public:
  const std::string Id;
  const std::string TitleKey, DescriptionKey, ComingSoonTitleKey, ComingSoonDescriptionKey, PreviewTitleKey,
      PreviewDescriptionKey;
  const int64_t StartDate, EndDate, Duration;
  const int64_t ComingSoonEndDate;  // then the preview begins
  const int32_t Priority;           // lower first
  const bool IsComingSoon;
  const std::string GameEnergyId, ScorePointsIconPath;
  const std::string RelatedLeaderboardInstanceId;  // where alliances are ranked; "": nowhere
  const std::shared_ptr<ZaphTotemInfo> Totem;
  ELiveOpsEventState State;  // as the server has told last
  std::string PaletteAssetPath, HomeScreenAssetPath;

  explicit ZaphEventInfo(const Client::TZaphAllianceEvent& record);
  ~ZaphEventInfo() override;
  void UpdateAssetPaths(const GameItemFacade& gameItemFacade);

  // ---- How far it is

  EZaphEventState GetZaphEventState(int64_t serverTime) const;
  int64_t GetRemainingEventTime(int64_t serverTime) const;  // in seconds, like the next
  int64_t GetRemainingPreviewTime(int64_t serverTime) const;
  void SetAsLastActiveEvent() const;  // home has shown its beginning; the device remembers it

  // ---- Its stages, the easiest first. None: not there yet

  using Stage = std::shared_ptr<ZaphEventStageInfo>;
  std::vector<Stage> Stages;
  bool ShowStageRecentlyUnlocked = true;  // one stage may be shown as new
  Stage GetStageById(const std::string& id) const;

  // ---- Its achievements, and whether the player has claimed what they bring on each stage where he has them

  using StatusPerStage = std::map<std::string, bool>;  // by stage: it is claimed
  const std::vector<std::shared_ptr<Battle::IBattleAchievement>> BattleAchievements;
  const BattleAchievementThriftParser::RewardsMap BattleAchievementsRewards;
  bool BattleAchievementsStatusDirty = true;  // to be asked for anew
  bool AchievementsRecentlyUnlocked = false;  // the player has just beaten the first stage; their tab shows it once
  void UpdateCachedBattleAchievements(
      const Client::SortedMap<std::string, std::vector<Client::TBattleAchievementStatus>>& achievements);
  const StatusPerStage* GetCachedBattleAchievementStatusList(const std::string& achievementId) const;  // null: none
  void RegisterCompletedAchievementsIntoCache(const std::vector<std::string>& achievementIds,
                                              const std::string& stageId);
  void RegisterClaimedAchievementIntoCache(const std::string& achievementId);
  bool AreClaimableAchievementsAvailable() const;

 private:
  bool IsLastActiveEvent() const;
  std::string GetPersistenceValue() const { return Id + std::to_string(StartDate); }

  std::string _paletteAssetId, _homeScreenAssetId;
  std::map<std::string, StatusPerStage> _achievements;
};

}  // namespace Quib
