/*
 * Sets up one battle and answers the questions that its turns ask. The factory fills an arena with
 * the fighters of both teams and hands it to the model, whose constructor numbers the fighters,
 * creates the validator, loads the skills and stores the defenders' behaviours. The timer methods
 * belong together: GetTicksUntilReady tells how far to tick, TickActionTimers moves the bars and
 * GetFirstReadyCharacter picks who acts. SetInput looks up the chosen skill among those of
 * TurnOwner, so the turn owner must be set before it.
 */
#include "source/Battle/Model/VadovModel.h"

#include <algorithm>
#include <unordered_set>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Battle/DataImport/AIBehavior.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovCharacterFactory.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringModule.h"
#include "source/Battle/Skills/PassiveHandler.h"
#include "source/Battle/Skills/SkillHandler.h"
#include "source/Battle/Skills/TriggerHandler.h"

namespace Quib::Battle {

// Creates the skills for a whole team. A toggle skill acts like any other here: its toggle condition isn't checked.
static PassiveSkillList GetInjectableSkills(IVadovSkillDataProvider& provider, const std::vector<std::string>& ids,
                                            BattleArena& arena) {
  PassiveSkillList skills;
  for (const std::string& id : ids) {
    // An id for which the provider returns null is skipped, so the list can be shorter than the
    // ids and the positions in the two need not match.
    if (const auto& skill = provider.GetSkill(id)) skills.push_back(&arena.Make<VadovPassiveSkill>(*skill));
  }
  return skills;
}

// The members are initialised in the order of their declaration in the class, whatever the order
// here. The injected skills are created through the parameter skillDataProvider, which is still
// set because _skillDataProvider, into which it is moved, is declared after them. _speedMultiplier
// is declared after _globalDataProvider for the opposite reason: it reads the member, as the
// parameter is empty by then.
VadovModel::VadovModel(std::unique_ptr<BattleArena> arena, std::vector<VadovCharacter*> team1,
                       std::vector<VadovCharacter*> team2, std::vector<std::string> behaviors, int32_t seed,
                       std::string regionId, const std::vector<std::shared_ptr<IScoringRule>>& scoringRules,
                       std::shared_ptr<IGlobalVadovDataProvider> globalDataProvider,
                       std::shared_ptr<IVadovSkillDataProvider> skillDataProvider,
                       std::shared_ptr<IVadovAIBehaviorDataProvider> aiBehaviorDataProvider,
                       std::vector<std::string> attackerInjectedSkills, std::vector<std::string> defenderInjectedSkills,
                       const std::vector<std::shared_ptr<IBattleAchievement>>& achievements)
    : _arena(std::move(arena)),
      Arena(*_arena),
      AttackerInjectedSkillsIds(std::move(attackerInjectedSkills)),
      DefenderInjectedSkillsIds(std::move(defenderInjectedSkills)),
      AttackerInjectedSkills(GetInjectableSkills(*skillDataProvider, AttackerInjectedSkillsIds, Arena)),
      DefenderInjectedSkills(GetInjectableSkills(*skillDataProvider, DefenderInjectedSkillsIds, Arena)),
      RegionId(std::move(regionId)),
      DefenderTeamBehaviors(std::move(behaviors)),
      Team1(std::move(team1)),
      Team2(std::move(team2)),
      SkillHandler(std::make_unique<Battle::SkillHandler>()),
      TriggerHandler(std::make_unique<Battle::TriggerHandler>()),
      PassiveHandler(std::make_unique<Battle::PassiveHandler>()),
      ScoringModule(std::make_unique<Battle::ScoringModule>(scoringRules)),
      BattleAchievementModule(std::make_unique<Battle::BattleAchievementModule>(achievements)),
      _seed(seed),
      _globalDataProvider(std::move(globalDataProvider)),
      _skillDataProvider(std::move(skillDataProvider)),
      _aiBehaviorDataProvider(std::move(aiBehaviorDataProvider)),
      _speedMultiplier((*_globalDataProvider)[EGlobalVadovVariable::SpeedMultiplier]) {
  AllCharacters = Team1;
  AllCharacters.insert(AllCharacters.end(), Team2.begin(), Team2.end());
  // This must come before the loop below, which adds one number per fighter to the set.
  if (AllCharacters.size() > size_t(CharacterSet::MaxCharacters)) {
    throw Engine::ArgumentError("A battle can't have more than 64 fighters.");
  }
  // A fighter's Index is its position in AllCharacters and also its number in _allFighters. With
  // four fighters per team, Team1 gets 0 to 3 and Team2 gets 4 to 7.
  for (size_t i = 0; i < AllCharacters.size(); ++i) {
    AllCharacters[i]->Index = int32_t(i);
    _allFighters.Add(int32_t(i));
  }
  // The validator receives the model itself, in which the teams, the indices and the seed are set
  // by now.
  _vadovValidator = std::make_unique<VadovValidator>(*this);
  PreloadSkills();
  // Behaviours and fighters are paired by slot, and what one list has beyond the length of the
  // other is ignored.
  for (size_t i = 0; i < DefenderTeamBehaviors.size() && i < Team2.size(); ++i) {
    const std::string& behavior = DefenderTeamBehaviors[i];
    // The map is keyed by character, not by slot. If two defenders share an id, the first one with
    // a behaviour decides for both.
    if (behavior.empty() || _behaviorPerCharacterId.contains(Team2[i]->GameItemId())) continue;
    _behaviorPerCharacterId.emplace(
        Team2[i]->GameItemId(),
        std::make_unique<VadovAIBehaviorProxy>(-1, behavior, _aiBehaviorDataProvider->GetBehaviorData(behavior).get()));
  }
}

// The header only declares the handler classes, so the unique pointers to them can be destroyed
// only here, where the full types are included.
VadovModel::~VadovModel() = default;

// Loads all skills that the fighters' skills can use or grant, then those that these can use or grant, and so on. So no
// turn has to wait for a file.
void VadovModel::PreloadSkills() {
  std::vector<std::string_view> wanted;
  auto addSkillsOf = [&](const ISkill& skill) {
    wanted.insert(wanted.end(), skill.CalledSkills().begin(), skill.CalledSkills().end());
  };
  for (const VadovCharacter* character : AllCharacters) {
    for (const auto& skill : character->ActiveSkills()) addSkillsOf(*skill);
    for (const auto& skill : character->PassiveSkills()) addSkillsOf(*skill);
  }
  // The loop goes by index because addSkillsOf appends to the list while it runs, which could make
  // iterators invalid.
  for (size_t i = 0; i < wanted.size(); ++i) {
    // The map grows only when an id is looked up for the first time, and only then are the skill's
    // own ids added. This also ends circles: if a fighter's skill A calls B and B calls A, the
    // list grows to B, A, B, and the second B is known and adds nothing.
    const size_t knownCount = _skills.size();
    const ISkill* skill = GetSkill(wanted[i]);
    if (skill && _skills.size() > knownCount) addSkillsOf(*skill);
  }
}

const ISkill* VadovModel::GetSkill(std::string_view skillId) {
  // Spellings that differ only in case share one entry. A null from the provider is stored too, so
  // an unknown id isn't looked up again.
  auto [place, isNew] = _skills.try_emplace(Engine::ToLower(skillId));
  if (isNew) place->second = _skillDataProvider->GetSkill(skillId).get();
  return place->second;
}

void VadovModel::UpdateSeed(int32_t seed) {
  // UpdateRngProvider isn't given the seed, so the new one must be in the model before the call.
  _seed = seed;
  _vadovValidator->UpdateRngProvider();
}

// TurnOwner must not be null. The target is replaced even if no skill matches, so a caller has to
// look at SelectedSkill before using the pair.
void VadovModel::SetInput(VadovCharacter& vadovCharacter, std::string_view skillId) {
  SelectedTarget = &vadovCharacter;
  const ActiveSkillList& skills = TurnOwner->ActiveSkills();
  auto isMeant = [&](const auto& skill) { return Engine::CompareText(skill->Id, skillId, true) == 0; };
  auto found = std::ranges::find_if(skills, isMeant);
  SelectedSkill = found == skills.end() ? nullptr : *found;
}

const std::vector<VadovCharacter*>& VadovModel::GetTeam(EVadovTeam vadovTeam) const {
  if (vadovTeam == EVadovTeam::Team1) return Team1;
  if (vadovTeam == EVadovTeam::Team2) return Team2;
  throw Engine::OutOfRangeError("[VadovModel::GetTeam] Invalid team: " + Engine::EnumName(vadovTeam), "vadovTeam");
}

const std::vector<VadovCharacter*>& VadovModel::GetOpposingTeam(EVadovTeam vadovTeam) const {
  if (vadovTeam == EVadovTeam::Team1) return Team2;
  if (vadovTeam == EVadovTeam::Team2) return Team1;
  throw Engine::OutOfRangeError("[VadovModel::GetOpposingTeam] Invalid team: " + Engine::EnumName(vadovTeam),
                                "vadovTeam");
}

// Here 0 stands for Team1, whose targets are in Team2; another number gives the fighters of Team1.
// The targets are appended, so what the list already holds stays in it.
void VadovModel::GetPossibleTargets(int32_t team, CharacterList& possibleTargets) const {
  for (VadovCharacter* character : team == 0 ? Team2 : Team1) {
    if (!character->IsKnockedOut()) possibleTargets.push_back(character);
  }
}

// Takes the least number of ticks over the fighters that can act. If one has 40 on its timer and
// gains 15 per tick, it lacks 60 and needs 4 ticks; another with 70 and a gain of 5 lacks 30 and
// needs 6, so the result is 4.
std::optional<int32_t> VadovModel::GetTicksUntilReady() const {
  std::optional<int32_t> least;
  bool isAnyoneMoving = false;
  for (const VadovCharacter* character : AllCharacters) {
    if (character->IsKnockedOut()) continue;
    const CustomFloat step = character->Stats.Speed.CurrentValue() * _speedMultiplier;
    const bool isMoving = step.Sign() > 0;
    // This comes before the check for skills, so a fighter that can't act still counts as moving,
    // though it adds no number of ticks.
    isAnyoneMoving |= isMoving;
    if (!character->HasAvailableSkills()) continue;
    const CustomFloat left = MaxActionTimer - character->ActionTimer();
    if (left.Sign() <= 0) {
      least = 0;
    } else if (isMoving) {
      const int64_t ticks = CustomFloat::CountSteps(left, step);
      // INT32_MAX stands in while there is no number yet. It also caps the ticks, so that the cast
      // to 32 bits can't overflow.
      least = int32_t(std::min<int64_t>(ticks, least.value_or(INT32_MAX)));
    }
  }
  return isAnyoneMoving ? least : std::nullopt;
}

// Uses the multiplier with which GetTicksUntilReady works out its steps and leaves out the
// knocked-out fighters as it does, so that the forecast and the timers agree.
void VadovModel::TickActionTimers(int32_t ticks) {
  for (VadovCharacter* character : AllCharacters) {
    if (!character->IsKnockedOut()) character->TickActionTimer(_speedMultiplier, ticks);
  }
}

VadovCharacter* VadovModel::GetFirstReadyCharacter() const {
  VadovCharacter* first = nullptr;
  for (VadovCharacter* character : AllCharacters) {
    if (character->IsKnockedOut() || character->ActionTimer() < MaxActionTimer) continue;
    // An equal timer doesn't replace the first one found. With 100, 120 and 120, the second
    // fighter replaces the first, and the third is skipped.
    if (first && character->ActionTimer() <= first->ActionTimer()) continue;
    // A full bar without a usable skill is passed over, so it doesn't hold up the others.
    if (character->HasAvailableSkills()) first = character;
  }
  return first;
}

// Without losses Team1 gets 3 stars, with one loss 2, and with more 1, as long as someone is
// standing. If all of Team1 is out, the result is 0, or 1 if all of Team2 is out too.
int32_t VadovModel::GetNumberOfStars() const {
  auto countLosses = [](const std::vector<VadovCharacter*>& team) {
    return std::ranges::count_if(team, [](const VadovCharacter* character) { return character->IsKnockedOut(); });
  };
  auto losses = countLosses(Team1);
  if (size_t(losses) == Team1.size()) return size_t(countLosses(Team2)) == Team2.size() ? 1 : 0;
  return std::max(1, 3 - int32_t(losses));
}

// An entry can exist with a null Behavior, which counts as none here. GetAIBehavior returns such
// an entry all the same, so this is the method to ask first.
bool VadovModel::HasAIBehaviour(const std::string& characterId) const {
  auto found = _behaviorPerCharacterId.find(characterId);
  return found != _behaviorPerCharacterId.end() && found->second->Behavior;
}

VadovAIBehaviorProxy& VadovModel::GetAIBehavior(const std::string& characterId) {
  auto found = _behaviorPerCharacterId.find(characterId);
  if (found == _behaviorPerCharacterId.end()) throw Engine::KeyNotFoundError("Unknown behaviour.", characterId);
  return *found->second;
}

static std::vector<VadovCharacter*> CreateTeam(const BattleTeam& battleTeam, EVadovTeam team,
                                               const BattleInstanceData& battleData, BattleArena& arena) {
  std::vector<VadovCharacter*> fighters;
  // The lists of a team run in parallel, one entry per fighter. The ids set the length, and at()
  // throws if another list is shorter.
  for (size_t i = 0; i < battleTeam.CharacterIds.size(); ++i) {
    VadovCharacterCtorData data{.Team = team,
                                .CharacterId = battleTeam.CharacterIds[i],
                                .CharacterName = battleTeam.CharacterNames.at(i),
                                .RegionId = battleTeam.Regions.at(i),
                                .Level = battleTeam.Levels.at(i),
                                .Quality = battleTeam.Qualities.at(i),
                                .Evolution = battleTeam.Evolutions.at(i),
                                .PromotionLevel = battleTeam.PromotionsLevel.at(i),
                                .LostHp = battleTeam.LostHps.at(i),
                                .Power = battleTeam.Powers.at(i),
                                .IsAlive = battleTeam.AlivesList.at(i),
                                .InjectedSkills = battleTeam.GadgetsInjectableSkills.at(i),
                                .BoostsMap = battleTeam.BoostsMap.at(i),
                                .TotalGadgetBoostsMap = battleTeam.GadgetsTotalBoostsMap.at(i)};
    VadovCharacter& fighter =
        VadovCharacterFactory::CreateCharacter(data, *battleData.DataProvider, battleData.GameMode, arena);
    // The slot in the tag counts from 1, while i counts from 0.
    fighter.Tags.AddOrIncreaseTag(Tag(std::string(TagManager::TAG_TEAM_SLOT) + std::to_string(i + 1)));
    fighters.push_back(&fighter);
  }
  return fighters;
}

std::shared_ptr<VadovModel> VadovModelFactory::CreateVadovModel(const BattleInstanceData& battleData) {
  const IVadovDataProvider& provider = *battleData.DataProvider;
  auto arena = std::make_unique<BattleArena>();
  auto team1 = CreateTeam(battleData.LeftTeam, EVadovTeam::Team1, battleData, *arena);
  // This check must come before the achievements, whose skills go to the first attacker.
  if (team1.empty()) throw Engine::ArgumentError("A battle needs an attacker.", "LeftTeam");
  VadovCharacterFactory::InjectScoringRulesSkills(team1, battleData.ScoringRules, provider, *arena);
  VadovCharacterFactory::InjectBattleAchievementSkills(*team1[0], battleData.Achievements, provider, *arena);
  auto team2 = CreateTeam(battleData.RightTeam, EVadovTeam::Team2, battleData, *arena);
  // Moving the arena pointer doesn't move the arena, so the fighters in both teams stay where they
  // are.
  return std::make_shared<VadovModel>(
      std::move(arena), std::move(team1), std::move(team2), battleData.RightTeam.Behaviors, battleData.Seed,
      battleData.RegionId, battleData.ScoringRules, provider.GetGlobalDataProvider(), provider.GetSkillDataProvider(),
      provider.GetAIBehaviorDataProvider(), battleData.AttackerInjectedSkills, battleData.DefenderInjectedSkills,
      battleData.Achievements);
}

}  // namespace Quib::Battle
