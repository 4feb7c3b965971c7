#include "source/Features/Debug/Sandbox/BattleSandbox.h"

#include <filesystem>

#include "engine/core/Error.h"
#include "framework/UI/UIManager.h"
#include "protocol/battle_parameters.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Program/BattleFile.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleView/BattleViewStates.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::string BattleSandboxStageInfoMock::GetEndMatchUIState() const {
  return BattleViewStates::END_MATCH_BATTLE_SANDBOX;
}

std::shared_ptr<GICharacterAttributeData> BattleSandbox::StrengthOf(const Enemy& enemy) {
  const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(enemy.CharacterId);
  if (!character) return nullptr;
  return std::make_shared<GICharacterAttributeData>(character->GameItem,
                                                    CharacterProgress{.Level = enemy.Level,
                                                                      .Quality = enemy.Quality,
                                                                      .Evolution = enemy.Evolution,
                                                                      .ActivePromotion = enemy.ActivePromotionLevel,
                                                                      .PromotionOwned = character->PromotionOwned()},
                                                    character->GetAttributes()->Behavior);
}

std::vector<std::shared_ptr<GICharacterAttributeData>> BattleSandbox::Defenders() const {
  std::vector<std::shared_ptr<GICharacterAttributeData>> defenders;
  for (const Enemy& enemy : Enemies) {
    if (auto strength = StrengthOf(enemy)) defenders.push_back(std::move(strength));
  }
  return defenders;
}

void BattleSandbox::OpenAttackScreen() {
  auto context = std::make_shared<SetAttackerTeamSelectionContext>();
  context->Defenders = Defenders();
  context->MatchTitle = "Battle Sandbox Match";
  context->OnTeamSelectionCompleted = Engine::Bind<&BattleSandbox::OnTeamSelectionCompleted>(this);
  context->TeamKey = "battle_sandbox_key";
  context->AttackerInjectableSkills = InjectableSkills;
  Morvent::UIManager::Instance().DisableLayer(Morvent::UIManager::DebugLayerIndex);
  The<TeamSelectionFacade>()->OpenAttackScreen(std::move(context));
}

std::shared_ptr<IStageInfo> BattleSandbox::MakeStage(const std::vector<std::string>& skills,
                                                     const std::string& regionId) {
  auto stage = std::make_shared<BattleSandboxStageInfoMock>(skills, regionId);
  stage->OnBattleFinished = Engine::Bind<&BattleSandbox::BattleFinished>(this);
  return stage;
}

bool BattleSandbox::OnTeamSelectionCompleted(const std::shared_ptr<Team>& team, TeamSelectionContext&) {
  const auto battles = The<BattleFacade>();
  battles->ReadyForBattleStart = true;  // no request sets it here, and the server may have refused the battle before
  battles->StartBattle(PreBattleParameters(*team, Defenders()),
                       MakeStage(InjectableSkills, BattleSandboxStageInfoMock::Region));
  return true;
}

// ---- Battles that documents describe

std::vector<std::string> BattleSandbox::Documents() {
  std::vector<std::string> names;
  std::error_code isMissing;
  for (const auto& file : std::filesystem::directory_iterator(Folder, isMissing)) {
    if (file.path().extension() == ".json") names.push_back(file.path().stem());
  }
  std::ranges::sort(names);
  return names;
}

static std::map<int32_t, int32_t> NumbersOf(const Battle::StatBoosts& boosts) {
  return Battle::BattleUtils::ParseBoostDictionary(boosts);
}

static std::vector<Client::TBattleCharacter> FightersOf(const std::vector<Battle::BattleValidationCharacter>& team) {
  std::vector<Client::TBattleCharacter> fighters;
  for (const auto& character : team) {
    Client::TBattleCharacter& fighter = fighters.emplace_back();
    fighter.Identifier = character.Identifier;
    fighter.Level = character.Level;
    fighter.Quality = character.Quality;
    fighter.Evolution = character.Evolution;
    fighter.Promotion = character.PromotionLevel;
    fighter.BoostMap = NumbersOf(character.BoostMap);
    fighter.Behavior = character.Behavior;
    fighter.LostHp = character.LostHp;
    fighter.IsAlive = character.IsAlive;
    std::vector<Client::TBattleGadget> gadgets;
    for (const Battle::BattleGadget& worn : character.Gadgets) {
      Client::TBattleGadget& gadget = gadgets.emplace_back();
      gadget.RarityId = worn.RarityId;
      gadget.SetId = worn.SetId;
      gadget.Level = worn.Level;
      gadget.PrimaryStatType = int32_t(worn.PrimaryStatType);
      gadget.Stats = NumbersOf(worn.GadgetStatBoosts);
    }
    fighter.Gadgets = gadgets;
    std::vector<Client::TBattleGadgetSet> sets;
    for (const Battle::BattleGadgetSetBonus& bonus : character.GadgetSetBonuses) {
      Client::TBattleGadgetSet& set = sets.emplace_back();
      set.SetId = bonus.SetId;
      set.Quantity = bonus.Quantity;
      set.ActivatedInjectableSkills = bonus.ActivatedInjectableSkills;
      set.ActivatedStats = NumbersOf(bonus.ActivatedSetStatBoosts);
    }
    fighter.GadgetSets = sets;
  }
  return fighters;
}

static std::vector<Client::TInjectedSkill> SkillsOf(const std::vector<std::string>& ids) {
  std::vector<Client::TInjectedSkill> skills;
  for (const std::string& id : ids) skills.emplace_back().InjectedSkill = id;
  return skills;
}

// Documents give the name of their region, not its id.
static std::string RegionOf(const std::string& name) {
  for (const auto& region : RegionSetup::Instance()->GetRegions()) {
    if (region->RegionName == name) return region->RegionId;
  }
  return name.empty() ? BattleSandboxStageInfoMock::Region : name;
}

// Throws a FormatError if the team is empty or has an unknown character: the battle would leave the character out, and
// a battle without opponents never ends.
static void CheckTeam(const std::vector<Battle::BattleValidationCharacter>& team) {
  if (team.empty()) throw Engine::FormatError("One of the teams is empty.");
  for (const auto& character : team) {
    if (The<GameItemFacade>()->GetGameItemById<GICharacter>(character.Identifier)) continue;
    throw Engine::FormatError("There is no character '" + character.Identifier + "'.");
  }
}

void BattleSandbox::Fight(std::string_view document) {
  const auto battle = Battle::BattleFile::Parse(document).Battle;
  CheckTeam(battle.AttackerTeam);
  CheckTeam(battle.DefenderTeam);
  Client::TBattleParameters parameters;
  parameters.Seed = battle.Seed;
  parameters.Attackers = FightersOf(battle.AttackerTeam);
  parameters.Defenders = FightersOf(battle.DefenderTeam);
  parameters.AttackerInjectedSkills = SkillsOf(battle.AttackerInjectedSkills);
  parameters.DefenderInjectedSkills = SkillsOf(battle.DefenderInjectedSkills);
  Morvent::UIManager::Instance().DisableLayer(Morvent::UIManager::DebugLayerIndex);
  The<BattleFacade>()->StartBattle(parameters, MakeStage({}, RegionOf(battle.BattleRegion)), battle.GameMode,
                                   {battle.ScoringRules, battle.BattleAchievements});
}

// ---- After the battle

// The battle has unloaded the menu's scene, and the home screen may take a while to load.
static Engine::Routine ReturnToMenu(Engine::Ref<BattleSandbox> sandbox) {
  co_await Engine::Until([sandbox] {
    return !sandbox || (The<QuibStateManager>()->CurrentState() == GameState::Home &&
                        !UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_01));
  });
  if (!sandbox) co_return;
  sandbox->IsBack = true;
  Morvent::UIManager::Instance().ChangeState(Morvent::UIManager::Instance().DebugState);
}

void BattleSandbox::BattleFinished(const std::shared_ptr<Battle::BattleInstance>&, int32_t, bool, bool,
                                   RewardsListener finished) {
  finished({});
  Engine::Routines::Start(ReturnToMenu(this));
}

}  // namespace Quib
