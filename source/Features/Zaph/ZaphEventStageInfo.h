#pragma once

#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Teams/StageRestrictions.h"

namespace Quib {

namespace Battle {
struct IScoringRule;
}
namespace Client {
struct TZaphAllianceStageConfig;
struct TZaphAllianceStageStatus;
}  // namespace Client
class RiggedCharacterAttributeData;
class ZaphEventInfo;

ENUM(ZaphStageInfoModuleType, Character = 0, Skill = 1);

// A paragraph in the popup that explains a stage.
struct ZaphStageInfoModule {
  ZaphStageInfoModuleType Type = ZaphStageInfoModuleType::Character;
  int32_t Priority = 0;                                     // paragraphs with a lower one come first
  std::string Description, Title;                           // keys of texts
  std::shared_ptr<RiggedCharacterAttributeData> Character;  // none: the paragraph isn't about a character
  std::string SkillId;
};

// A stage of an alliance's event.
class ZaphEventStageInfo : public Engine::Object,
                           public IStageInfo,
                           public IBossStageInfo,
                           public std::enable_shared_from_this<ZaphEventStageInfo> {
 public:
  using Strengths = std::vector<std::shared_ptr<RiggedCharacterAttributeData>>;

  const std::string StageId;
  const std::string Title, Subtitle, Difficulty, RecommendedCharacterDescription;  // keys of texts
  const Engine::Ref<ZaphEventInfo> RelatedEvent;
  const std::shared_ptr<ZaphEventStageInfo> PreviousStage;  // the next easier stage; none: this is the first one
  const int32_t GameEnergyCost;
  const int32_t TotalPowerOverride;  // shown instead of the defenders' power; below 1: their power is shown
  const bool IsInsaneDifficulty;
  const std::string BannerAssetPath, TotemImagePath;
  // Hashes of the rewards for the first victory and for later ones.
  const std::string FirstTimeReward, SubsequentReward;
  const PredefinedStats Limits;                                 // limits for the player's characters
  const std::shared_ptr<Quib::StageRestrictions> Restrictions;  // none: all characters may fight
  const std::vector<std::shared_ptr<Battle::IScoringRule>> ScoringRules;
  const Strengths RiggedStageDefenderList;
  const std::vector<ZaphStageInfoModule> InfoModules;
  std::vector<std::string> TrendingToons;  // the characters that most players choose; set by the event's screen

  ZaphEventStageInfo(ZaphEventInfo& event, const Client::TZaphAllianceStageConfig& config,
                     std::shared_ptr<ZaphEventStageInfo> previousStage, const Client::TZaphAllianceStageStatus& status);

  // ---- The player's progress

  bool IsBeaten() const { return _isBeaten; }
  int64_t HighestScore() const { return _highestScore; }
  bool IsUnlocked() const { return !PreviousStage || PreviousStage->IsBeaten(); }
  bool IsJustUnlocked() const;  // true once after the event was loaded, and after each stage's first victory
  std::string GetStageUnlockString() const;  // says which stage has to be won first
  void SetStageBeaten();
  void SetHighestScore(int64_t score);  // only a higher score than before counts

  // The reward of the next victory.
  const std::string& GetRewardHash() const { return _isBeaten ? SubsequentReward : FirstTimeReward; }
  int32_t GetTotalPower() const;

  std::string GetBossId() const override;
  std::vector<std::string> GetBossHpColors() const override { return _bossHpColors; }
  std::shared_ptr<GICharacterAttributeData> GetShownStrength(const std::string& characterId) const override;
  bool HasTotem() const override { return true; }
  std::shared_ptr<TotemInfo> GetTotem() const override;
  void HandleStageTotemClicked() override;
  std::string GetEndMatchUIState() const override;
  std::string GetRegionId() const override { return _regionId; }
  std::vector<std::string> GetAttackerInjectableSkills() const override { return _injectableSkills; }
  std::vector<std::string> GetAttackerInjectedSkills() const override { return _injectedSkills; }
  std::string GetSurrenderDescription() const override { return "surrender_are_you_sure_popup_arena_description"; }
  std::string GetStageId() const override { return StageId; }

 private:
  const std::string _regionId;
  const std::vector<std::string> _bossHpColors, _injectableSkills, _injectedSkills;
  bool _isBeaten;
  int64_t _highestScore;
};

}  // namespace Quib
