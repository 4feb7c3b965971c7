#pragma once

#include "engine/core/Error.h"
#include "protocol/battle_modes.h"
#include "protocol/campaign_stages.h"
#include "protocol/campaigns.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Game/Catalogue/Models/CatalogueItem.h"
#include "source/Game/Catalogue/Models/GIPredefinedAttacker.h"

// The catalogue's models of campaigns and their parts.
namespace Quib {

struct UnlockStatus;

// The reasons why a campaign or a part of it is closed.
ENUM(ELockReason, None = 0, BelowLeague = 1, BelowLevel = 2, LockedByDay = 3, MissingCharacter = 4, MissingPrevious = 5,
     CampaignDisabled = 6, AboveLevel = 7, DisappearAfterCompletion = 8);
ENUM(ECampaignType, Fixed = 0, Event = 1);

// A condition for opening a campaign or a part of it.
struct ICampaignEntityRequirement {
  virtual ~ICampaignEntityRequirement() = default;
  virtual ELockReason GetLockType() const = 0;
  // True if the event in `data` may have fulfilled or broken the condition.
  virtual bool HasChanged(const UnlockStatus& currentStatus, const Engine::Any& data) const = 0;
  virtual std::string GetLockDescription() const = 0;
};

class GIBaseCampaignItem : public GIBaseItem {
 public:
  using Requirement = std::shared_ptr<ICampaignEntityRequirement>;
  Requirement GetUnlockRequirement(ELockReason reason) const { return GetFirstUnlockRequirement({reason}); }
  Requirement GetFirstUnlockRequirement(const std::vector<ELockReason>& reasons) const;  // null: none of these

 protected:
  using Children = std::vector<Client::TSinglePrioritizedModelReference>;
  static int32_t WeightOf(const Children& children, std::string_view id) {  // 0: it isn't among them
    auto child = std::ranges::find(children, id, &Client::TSinglePrioritizedModelReference::ModelReference);
    return child == children.end() ? 0 : child->Weight;
  }

  std::vector<Requirement> _requirements;
};

class GICampaign : public CatalogueItem<Client::TCampaignV2, GameItemType::Campaign, GIBaseCampaignItem> {
 public:
  int32_t MaximumInstances() const { return Data().MaximumInstances; }
  int64_t RefreshWindowInMillis() const { return Data().RefreshWindowInMillis; }
  bool IsAvailable() const { return Data().IsAvailable; }
  ECampaignType CampaignType() const {
    return Data().CampaignType == Client::TECampaignType::EVENT ? ECampaignType::Event : ECampaignType::Fixed;
  }
  const std::string& CampaignCoverDeepLink() const { return Data().CampaignCoverDeepLink; }
  const std::string& FeaturedChapterId() const { return Data().FeaturedChapterId; }
  bool FeaturedCampaign() const { return Data().FeaturedCampaign; }
  int32_t ChapterPriority(std::string_view chapterId) const { return WeightOf(Data().Chapters, chapterId); }

 protected:
  void Prepare() override;
};

class GIChapter : public CatalogueItem<Client::TChapter, GameItemType::Chapter, GIBaseCampaignItem> {
 public:
  int32_t MaximumInstances() const { return Data().MaximumInstances; }
  int32_t AllowedCompletions() const { return Data().AllowedCompletionsInPeriod; }
  bool IsDailyChallenge() const { return !Data().DaysAvailable.empty(); }
  int32_t ActPriority(std::string_view actId) const { return WeightOf(Data().Acts, actId); }

 protected:
  void Prepare() override;
};

class GIAct : public CatalogueItem<Client::TAct, GameItemType::Act, GIBaseCampaignItem> {
 public:
  int32_t MaximumInstances() const { return Data().MaximumInstances; }
  const std::string& RefreshCostItemId() const { return Data().RefreshCostItemId; }
  const std::string& StageBattleCostItemId() const { return Data().StageBattleCostItemId; }  // the id of an energy
  int32_t StagePriority(std::string_view stageId) const { return WeightOf(Data().Stages, stageId); }

 protected:
  void Prepare() override;
};

class GIStage : public CatalogueItem<Client::TStage, GameItemType::Stage, GIBaseCampaignItem> {
 public:
  int32_t BattleCost() const { return Data().BattleCost; }                   // in the act's energy
  const std::string& InjectedSkill() const { return Data().InjectedSkill; }  // given to the player's team; "": none
  int32_t RefreshCost() const { return Data().RefreshCost; }                 // gems; ignored if there is a price curve
  const std::string& RefreshScalingCostReference() const { return Data().RefreshScalingCostReference; }
  int32_t StartCountToNextStage() const { return Data().StartCountToNextStage; }  // stars that open the next stage
  int32_t WinLimit() const { return Data().AllowedCompletionsInPeriod; }
  bool IsAutoWinEnabled() const { return Data().IsAutoWinEnabled; }
  const std::string& InitialRewardHashReference() const { return Data().InitialRewardHashReference; }
  const std::string& SubsequentHashReference() const { return Data().SubsequentHashReference; }  // of later wins
  const std::string& RelatedRegion() const { return Data().RelatedRegion; }

  const std::vector<GICampaignDefender>& Defenders() const { return _defenders; }
  const std::vector<GIPredefinedAttacker>& PredefinedAttackers() const { return _predefinedAttackers; }
  const std::shared_ptr<Quib::PredefinedStats>& PredefinedStats() const { return _predefinedStats; }  // null: no limits
  const std::shared_ptr<StageRestrictions>& Restrictions() const { return _restrictions; }  // null: anybody may fight

 protected:
  void Prepare() override;

 private:
  std::vector<GICampaignDefender> _defenders;
  std::vector<GIPredefinedAttacker> _predefinedAttackers;
  std::shared_ptr<Quib::PredefinedStats> _predefinedStats;
  std::shared_ptr<StageRestrictions> _restrictions;
};

// The order of the campaigns, by their weights.
class GIBattleMode : public CatalogueItem<Client::TBattleModes, GameItemType::BattleMode, GIBaseItem> {
 public:
  const std::vector<Client::TSinglePrioritizedModelReference>& BattleModesReferences() const {
    return Data().BattleModesReferences;
  }
};

}  // namespace Quib
