#pragma once

#include "source/Features/BattleModes/BattleAchievementThriftParser.h"
#include "source/Features/BattleModes/TotemInfo.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

namespace Client {
struct TBattleAchievementStatus;
struct TZaphAllianceEvent;
}  // namespace Client
class ZaphEventStageInfo;

// The event's boss: a character, or an object.
class ZaphTotemInfo : public TotemInfo {
 public:
  std::string TotemBossId;  // "": the boss is an object
  bool IsBossBattle() const { return !TotemBossId.empty(); }
};

// One run of an alliance's event: stages with a boss, each harder than the one before, and achievements to reach on
// them. Dates are the server's, in milliseconds.
class ZaphEventInfo : public Engine::Object, public std::enable_shared_from_this<ZaphEventInfo> {
 public:
  const std::string Id;
  const std::string TitleKey, DescriptionKey, ComingSoonTitleKey, ComingSoonDescriptionKey, PreviewTitleKey,
      PreviewDescriptionKey;
  const int64_t StartDate, Duration;
  int64_t EndDate;                  // the server may let the event go on for longer
  const int64_t ComingSoonEndDate;  // when the preview begins
  const int32_t Priority;           // events with a lower one come first
  const bool IsComingSoon;
  const std::string GameEnergyId, ScorePointsIconPath;
  const std::string RelatedLeaderboardInstanceId;  // the leaderboard that ranks the alliances; "": there is none
  const std::shared_ptr<ZaphTotemInfo> Totem;
  ELiveOpsEventState State;  // as the server has last sent it
  std::string PaletteAssetPath, HomeScreenAssetPath;

  explicit ZaphEventInfo(const Client::TZaphAllianceEvent& record);
  ~ZaphEventInfo() override;
  void UpdateAssetPaths(const GameItemFacade& gameItemFacade);

  // ---- The time left

  EZaphEventState GetZaphEventState(int64_t serverTime) const;
  int64_t GetRemainingEventTime(int64_t serverTime) const;    // in seconds
  int64_t GetRemainingPreviewTime(int64_t serverTime) const;  // in seconds
  // Called when the home screen has shown that the event has begun; stored on the device.
  void SetAsLastActiveEvent() const;

  // ---- The stages, the easiest first. Empty: they haven't been loaded yet

  using Stage = std::shared_ptr<ZaphEventStageInfo>;
  std::vector<Stage> Stages;
  bool ShowStageRecentlyUnlocked = true;  // IsJustUnlocked may still be true for one stage
  Stage GetStageById(const std::string& id) const;

  // ---- The achievements, and on which stages the player has reached them and claimed the rewards

  // The key is a stage where the player has reached the achievement; true: the reward is claimed.
  using StatusPerStage = std::map<std::string, bool>;
  const std::vector<std::shared_ptr<Battle::IBattleAchievement>> BattleAchievements;
  const BattleAchievementThriftParser::RewardsMap BattleAchievementsRewards;
  bool BattleAchievementsStatusDirty = true;  // the status has to be loaded again
  // The player has just won the first stage; the achievements' tab shows that once.
  bool AchievementsRecentlyUnlocked = false;
  void UpdateCachedBattleAchievements(
      const Client::SortedMap<std::string, std::vector<Client::TBattleAchievementStatus>>& achievements);
  // Returns null if the player hasn't reached the achievement.
  const StatusPerStage* GetCachedBattleAchievementStatusList(const std::string& achievementId) const;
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
