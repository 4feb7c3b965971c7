// The requirements that the tutorial's content can set for the beginning of a step. There is a class for each kind; its
// described fields are the settings. The content names the classes.

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignModels.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/DeliverySystemFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/IdleMissionVaultController.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Features/Tutorial/ContextualTutorialContextData.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

DESCRIBE(BaseRequirementConstraint, Engine::Object);

// ---- A requirement

using Constraint = std::shared_ptr<const BaseRequirementConstraint>;

static Constraint MakeConstraint(const std::string& fullClassName, const std::string& data) {
  const auto* type = Engine::Type::Find(fullClassName.substr(fullClassName.rfind('.') + 1));
  if (!type || !type->IsA(BaseRequirementConstraint::OwnType)) throw Engine::FormatError("Unknown kind.");
  std::shared_ptr<Engine::Object> made = type->Make();
  if (!type->Fields().empty()) {
    const Engine::Any settings = Engine::Json::Parse(data);
    if (settings.IsNone()) throw Engine::FormatError("The settings are missing.");
    Engine::Json::Fill(*type, made.get(), settings);
  }
  return std::dynamic_pointer_cast<const BaseRequirementConstraint>(made);
}

// A requirement that can't be read is never satisfied: its tutorial then doesn't begin, but all others do.
bool StepRequirement::IsSatisfied() const {
  if (FullClassName.empty() || Data.empty()) return true;
  const auto services = Glidan::ServiceFactory::Instance().Resolve<ClientServices>(true);
  if (!services || !services->Initialized()) return false;
  try {
    if (!Made) Made.emplace(), Made = MakeConstraint(FullClassName, Data);
    return *Made && (*Made)->IsSatisfied();
  } catch (const Engine::Error& error) {
    Engine::Log::Error("The tutorial requires " + FullClassName + " " + Data + ": " + error.what());
    return false;
  }
}

// ---- Comparing

ENUM(EValidatorComparisonType, Equals = 0, More = 1, Less = 2);

static bool Compare(int64_t value, EValidatorComparisonType comparison, int64_t wanted) {
  if (comparison == EValidatorComparisonType::More) return value > wanted;
  if (comparison == EValidatorComparisonType::Less) return value < wanted;
  return value == wanted;
}

static std::shared_ptr<GIBaseItem> ItemNamed(const std::string& name) {
  return The<GameItemFacade>()->GetGameItemByName(name, GameItemType::Unknown);
}

// ---- The player's items and level

struct InventoryConstraint : BaseRequirementConstraint {
  std::string ItemName;
  EValidatorComparisonType ComparisonType = EValidatorComparisonType::Equals;
  int32_t Quantity = 0;
  bool IsSatisfied() const override {
    const auto item = ItemNamed(ItemName);
    return item && Compare(GetPlayerItemValue(The<InventoryFacade>()->GetItem(item->Id())), ComparisonType, Quantity);
  }
  virtual int64_t GetPlayerItemValue(const std::shared_ptr<PlayerItem>& item) const {
    return item ? item->Quantity : 0;
  }
  DESCRIBED(InventoryConstraint)
};
DESCRIBE(InventoryConstraint, BaseRequirementConstraint, ItemName, ComparisonType, Quantity);

struct FeatureConstraint : BaseRequirementConstraint {
  PlayerFeatureType FeatureType = PlayerFeatureType::Alliance;
  bool IsSatisfied() const override { return The<InventoryFacade>()->IsPlayerFeatureAvailable(FeatureType); }
  DESCRIBED(FeatureConstraint)
};
DESCRIBE(FeatureConstraint, BaseRequirementConstraint, FeatureType);

struct GadgetsConstraint : BaseRequirementConstraint {
  int32_t GadgetsMinCount = 0;
  bool EquippedGadgetsOnly = false;  // counts the characters that wear gadgets
  bool IsSatisfied() const override {
    const auto gadgets = The<GadgetService>();
    if (!gadgets) return false;
    const size_t count =
        EquippedGadgetsOnly ? gadgets->EquippedGadgetsByCharacter.size() : gadgets->GetPlayerGadgets().size();
    return int64_t(count) >= GadgetsMinCount;
  }
  DESCRIBED(GadgetsConstraint)
};
DESCRIBE(GadgetsConstraint, BaseRequirementConstraint, GadgetsMinCount, EquippedGadgetsOnly);

struct PlayerLevelConstraint : BaseRequirementConstraint {
  int32_t Level = 0;
  bool UpgradeValidation = false;  // only while the next level is due, or its popup is open
  EValidatorComparisonType ComparisonType = EValidatorComparisonType::Equals;
  bool IsSatisfied() const override {
    const auto& player = The<InventoryFacade>()->PlayerExperience;
    if (!UpgradeValidation || player.CurrentLevelXp >= player.TargetLevelXp) {
      return Compare(player.Level, ComparisonType, Level);
    }
    return player.Level == Level + 1 && UIManagerUtils::IsAtUIState(UIStateConstants::LEVEL_UP_POPUP);
  }
  DESCRIBED(PlayerLevelConstraint)
};
DESCRIBE(PlayerLevelConstraint, BaseRequirementConstraint, Level, UpgradeValidation, ComparisonType);

struct GenericCounterConstraint : BaseRequirementConstraint {
  EFtueContextualData CounterType = EFtueContextualData::CompetitivePlays;
  int32_t Counter = 0;
  EValidatorComparisonType ComparisonType = EValidatorComparisonType::Equals;
  bool IsSatisfied() const override {
    return Compare(ContextualTutorialContextData::GetValue(CounterType), ComparisonType, Counter);
  }
  DESCRIBED(GenericCounterConstraint)
};
DESCRIBE(GenericCounterConstraint, BaseRequirementConstraint, CounterType, Counter, ComparisonType);

// ---- Characters

ENUM(ECharacterAttribute, Level = 0, Evo = 1, Quality = 2);

struct CharacterConstraint : BaseRequirementConstraint {
  std::string CharacterName;
  ECharacterAttribute Attribute = ECharacterAttribute::Level;
  int32_t Value = 0;
  bool UpgradeValidation = false;  // the character must also be able to reach the next step
  bool IsSatisfied() const override {
    const auto character = The<CharacterFacade>()->GetCharacterByName(CharacterName);
    if (!character || !character->Unlocked()) return false;
    switch (Attribute) {
      case ECharacterAttribute::Evo:
        return character->Evolution() == Value && (!UpgradeValidation || character->CanEvolve());
      case ECharacterAttribute::Quality:
        return character->Quality() == Value && (!UpgradeValidation || character->CanUpgradeQuality());
      default:
        return character->Level() == Value;
    }
  }
  DESCRIBED(CharacterConstraint)
};
DESCRIBE(CharacterConstraint, BaseRequirementConstraint, CharacterName, Attribute, Value, UpgradeValidation);

struct CharacterMaxedOutConstraint : BaseRequirementConstraint {
  bool HasMaxedOutCharacter = false;
  bool IsSatisfied() const override {
    const auto tuneUps = The<TuneUpsFacade>();
    return HasMaxedOutCharacter == (tuneUps->IsAdvTuneUpAvailable() && !tuneUps->GetMaxedOutCharacters().empty());
  }
  DESCRIBED(CharacterMaxedOutConstraint)
};
DESCRIBE(CharacterMaxedOutConstraint, BaseRequirementConstraint, HasMaxedOutCharacter);

// ---- Crates

ENUM(EBankStatus, NoCrate = 0, HasCrate = 1, FreeToOpen = 2, EnoughGemsToOpen = 3, InsufficientGemsToOpen = 4);

struct BankStatusConstraint : BaseRequirementConstraint {
  std::string BankName;
  EBankStatus Status = EBankStatus::NoCrate;
  bool IsSatisfied() const override {
    const auto item = ItemNamed(BankName);
    const auto bank = item ? The<BankFacade>()->GetBankById(item->Id()) : nullptr;
    if (!bank) return false;
    const auto crate = bank->GetCrate();
    if (Status == EBankStatus::NoCrate || !crate) return Status == EBankStatus::NoCrate && !crate;
    const bool isReady = The<GlobalTimeFacade>()->ServerTime() >= crate->PlayerItemCrate->ReadyAtMillis;
    const bool isPayable = The<InventoryFacade>()->Currency.Gem >= crate->CostToOpen();
    switch (Status) {
      case EBankStatus::HasCrate:
        return true;
      case EBankStatus::FreeToOpen:
        return isReady;
      case EBankStatus::EnoughGemsToOpen:
        return !isReady && isPayable;
      case EBankStatus::InsufficientGemsToOpen:
        return !isReady && !isPayable;
      default:
        return false;
    }
  }
  DESCRIBED(BankStatusConstraint)
};
DESCRIBE(BankStatusConstraint, BaseRequirementConstraint, BankName, Status);

struct CrateDeliveryConstraint : BaseRequirementConstraint {
  bool HasCrate = false;
  bool IsSatisfied() const override { return The<DeliverySystemFacade>()->HasCrateAvailable() == HasCrate; }
  DESCRIBED(CrateDeliveryConstraint)
};
DESCRIBE(CrateDeliveryConstraint, BaseRequirementConstraint, HasCrate);

struct OrphanCrateConstraint : BaseRequirementConstraint {
  bool HasOrphanCrate = false;
  bool IsSatisfied() const override {
    return (The<DeliverySystemFacade>()->OrphanCrate() != nullptr) == HasOrphanCrate;
  }
  DESCRIBED(OrphanCrateConstraint)
};
DESCRIBE(OrphanCrateConstraint, BaseRequirementConstraint, HasOrphanCrate);

// ---- Campaigns

ENUM(EActValidation, Completed = 0, NotCompleted = 1);

struct CampaignActConstraint : BaseRequirementConstraint {
  std::string ActId;
  EActValidation Validation = EActValidation::Completed;
  bool IsSatisfied() const override {
    const auto act = FindAct();
    if (!act) return false;
    if (Validation == EActValidation::Completed) return act->IsCompleted();
    return Validation == EActValidation::NotCompleted && !act->IsCompleted();
  }
  DESCRIBED(CampaignActConstraint)

 private:
  std::shared_ptr<ActInfo> FindAct() const {
    for (const auto& campaign : The<CampaignBattleModeFacade>()->Campaigns()) {
      for (const auto& chapter : campaign->Chapters) {
        const auto found = std::ranges::find(chapter->Acts, ActId, &ActInfo::ActId);
        if (found != chapter->Acts.end()) return *found;
      }
    }
    return nullptr;
  }
};
DESCRIBE(CampaignActConstraint, BaseRequirementConstraint, ActId, Validation);

// Whether the server has chosen this variant of the main campaign for the player.
struct CampaignSegmentationConstraint : BaseRequirementConstraint {
  std::string VariantCampaignId;
  bool IsSatisfied() const override {
    for (const auto& campaign : The<CampaignBattleModeFacade>()->Campaigns()) {
      const auto item = campaign->GameItem();
      if (item && item->CampaignType() == ECampaignType::Fixed && campaign->Status.Enabled) {
        return campaign->CampaignId() == VariantCampaignId;
      }
    }
    return VariantCampaignId.empty();
  }
  DESCRIBED(CampaignSegmentationConstraint)
};
DESCRIBE(CampaignSegmentationConstraint, BaseRequirementConstraint, VariantCampaignId);

ENUM(EStageValidation, Locked = 0, AvailableAndUnfinished = 1, Available = 2, Unavailable = 3);

struct CampaignStageConstraint : BaseRequirementConstraint {
  std::string StageName;
  EStageValidation Validation = EStageValidation::Locked;
  bool IsSatisfied() const override {
    const auto item = std::dynamic_pointer_cast<GIStage>(ItemNamed(StageName));
    const auto stage = item ? The<CampaignBattleModeFacade>()->GetStageById(item->Id()) : nullptr;
    if (!stage) return false;
    const bool isOpen = stage->Status.Enabled;
    const bool hasEnergy = The<InventoryFacade>()->Token.CampaignEnergy >= item->BattleCost();
    const bool isPlayable = isOpen && hasEnergy && stage->RemainingCompletionsInPeriod > 0;
    switch (Validation) {
      case EStageValidation::Locked:
        return !isOpen;
      case EStageValidation::AvailableAndUnfinished:
        return isPlayable && !stage->AlreadyBeatenStage();
      case EStageValidation::Unavailable:
        return isOpen && (!hasEnergy || stage->RemainingCompletionsInPeriod == 0);
      default:
        return isPlayable;
    }
  }
  DESCRIBED(CampaignStageConstraint)
};
DESCRIBE(CampaignStageConstraint, BaseRequirementConstraint, StageName, Validation);

// ---- Goals

struct GoalConstraint : BaseRequirementConstraint {
  std::string GoalTitle;
  EValidatorComparisonType ComparisonType = EValidatorComparisonType::Equals;
  int32_t Progress = 0;
  bool Claimed = false;
  bool IsSatisfied() const override {
    const auto facade = The<DailyGoalsAndQuestsFacade>();
    auto goal = Named(facade->AllDailyGoalsCached());
    if (!goal) goal = Named(facade->QuestsCached());
    if (!goal || Claimed) return Claimed && (!goal || goal->State == EGoalQuestState::Claimed);
    return goal->State != EGoalQuestState::Claimed && Compare(goal->CurrentProgress, ComparisonType, Progress);
  }
  DESCRIBED(GoalConstraint)

 private:
  using Goals = DailyGoalsAndQuestsFacade::Quests;
  Goals::value_type Named(const Goals& goals) const {
    const auto found = std::ranges::find_if(
        goals, [this](const auto& goal) { return goal && Engine::CompareText(goal->ItemName, GoalTitle, true) == 0; });
    return found == goals.end() ? nullptr : *found;
  }
};
DESCRIBE(GoalConstraint, BaseRequirementConstraint, GoalTitle, ComparisonType, Progress, Claimed);

// ---- Missions of the characters

static MissionsFacade::Mission IdleMissionOfPlayer() {
  const auto missions = The<MissionsFacade>();
  return missions ? missions->GetIdleMission() : nullptr;
}

struct MissionsEventConstraint : BaseRequirementConstraint {
  bool IsSatisfied() const override { return IdleMissionOfPlayer() != nullptr; }
  DESCRIBED(MissionsEventConstraint)
};
DESCRIBE(MissionsEventConstraint, BaseRequirementConstraint);

struct MissionsCollectConstraint : BaseRequirementConstraint {
  bool IsSatisfied() const override { return IdleMissionOfPlayer() && IdleMissionVaultController::CanCollect(); }
  DESCRIBED(MissionsCollectConstraint)
};
DESCRIBE(MissionsCollectConstraint, BaseRequirementConstraint);

ENUM(EShowbizComparison, Equals = 0, BiggerThan = 1, SmallerThan = 2);

struct ShowbizConstraint : BaseRequirementConstraint {
  int32_t AllocatedToons = 0;
  EShowbizComparison AllocatedToonsComparator = EShowbizComparison::Equals;
  bool IsSatisfied() const override {
    const auto mission = IdleMissionOfPlayer();
    if (!mission || !The<MissionsFacade>()->IsMissionsAvailable()) return false;
    const auto assigned = int64_t(mission->AssignedToonsIds().size());
    switch (AllocatedToonsComparator) {
      case EShowbizComparison::Equals:
        return assigned == AllocatedToons;
      case EShowbizComparison::BiggerThan:
        return assigned > AllocatedToons;
      case EShowbizComparison::SmallerThan:
        return assigned < AllocatedToons;
    }
    throw Engine::ArgumentError("Unknown comparison.", "AllocatedToonsComparator");
  }
  DESCRIBED(ShowbizConstraint)
};
DESCRIBE(ShowbizConstraint, BaseRequirementConstraint, AllocatedToons, AllocatedToonsComparator);

}  // namespace Quib
