#include "source/Battle/Model/VadovModel.h"

#include <deque>
#include <unordered_set>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Battle/DataImport/AIBehavior.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringModule.h"
#include "source/Battle/Skills/PassiveHandler.h"
#include "source/Battle/Skills/SkillHandler.h"
#include "source/Battle/Skills/TriggerHandler.h"

namespace Quib::Battle {

static PassiveSkillList GetInjectableSkills(IVadovSkillDataProvider& provider, const std::vector<std::string>& ids) {
  PassiveSkillList skills;
  for (const std::string& id : ids) {
    if (auto skill = provider.GetSkill(id)) skills.push_back(VadovPassiveSkill::Create(*skill));
  }
  return skills;
}

VadovModel::VadovModel(std::vector<std::unique_ptr<VadovCharacter>> team1,
                       std::vector<std::unique_ptr<VadovCharacter>> team2, std::vector<std::string> behaviors,
                       int32_t seed, std::string regionId,
                       const std::vector<std::shared_ptr<IScoringRule>>& scoringRules,
                       std::shared_ptr<IGlobalVadovDataProvider> globalDataProvider,
                       std::shared_ptr<IVadovSkillDataProvider> skillDataProvider,
                       std::shared_ptr<IVadovAIBehaviorDataProvider> aiBehaviorDataProvider,
                       std::vector<std::string> attackerInjectedSkills, std::vector<std::string> defenderInjectedSkills,
                       const std::vector<std::shared_ptr<IBattleAchievement>>& achievements)
    : AttackerInjectedSkillsIds(std::move(attackerInjectedSkills)),
      DefenderInjectedSkillsIds(std::move(defenderInjectedSkills)),
      AttackerInjectedSkills(GetInjectableSkills(*skillDataProvider, AttackerInjectedSkillsIds)),
      DefenderInjectedSkills(GetInjectableSkills(*skillDataProvider, DefenderInjectedSkillsIds)),
      RegionId(std::move(regionId)),
      DefenderTeamBehaviors(std::move(behaviors)),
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
  for (auto& character : team1) Team1.push_back(_characters.emplace_back(std::move(character)).get());
  for (auto& character : team2) Team2.push_back(_characters.emplace_back(std::move(character)).get());
  for (auto& character : _characters) {
    character->Index = int32_t(AllCharacters.size());
    AllCharacters.push_back(character.get());
  }
  _vadovValidator = std::make_unique<VadovValidator>(*this);
  PreloadSkills();
  for (size_t i = 0; i < DefenderTeamBehaviors.size() && i < Team2.size(); ++i) {
    const std::string& behavior = DefenderTeamBehaviors[i];
    if (behavior.empty() || _behaviorPerCharacterId.contains(Team2[i]->GameItemId())) continue;
    _behaviorPerCharacterId.emplace(
        Team2[i]->GameItemId(),
        std::make_unique<VadovAIBehaviorProxy>(-1, behavior, _aiBehaviorDataProvider->GetBehaviorData(behavior)));
  }
}

VadovModel::~VadovModel() = default;

static const std::string* GetCalledSkill(const BaseEffect* effect) {
  if (!effect) return nullptr;
  if (const auto* use = effect->As<UseSkillEffect>()) return &use->SkillId;
  if (const auto* grant = effect->As<GrantSkillEffect>()) return &grant->SkillId;
  if (const auto* grant = effect->As<GrantSpecialBuffEffect>()) return &grant->SkillId;
  if (const auto* grant = effect->As<GrantBossBuffEffect>()) return &grant->SkillId;
  return nullptr;
}

// What the fighters' skills can use or grant, and what those can in turn, so that no turn waits for a file.
void VadovModel::PreloadSkills() {
  std::deque<std::string> wanted;
  auto addSkillsOf = [&](const ISkill& skill) {
    for (const Trigger& trigger : skill.Triggers()) {
      for (const auto& effect : trigger.Effects) {
        if (const std::string* id = GetCalledSkill(effect.get())) wanted.push_back(*id);
      }
    }
  };
  for (const VadovCharacter* character : AllCharacters) {
    for (const auto& skill : character->ActiveSkills()) addSkillsOf(*skill);
    for (const auto& skill : character->PassiveSkills()) addSkillsOf(*skill);
  }
  for (; !wanted.empty(); wanted.pop_front()) {
    if (_skills.contains(Engine::ToLower(wanted.front()))) continue;
    if (const ISkill* skill = GetSkill(wanted.front())) addSkillsOf(*skill);
  }
}

const ISkill* VadovModel::GetSkill(std::string_view skillId) {
  auto [place, isNew] = _skills.try_emplace(Engine::ToLower(skillId));
  if (isNew) place->second = _skillDataProvider->GetSkill(skillId);
  return place->second.get();
}

void VadovModel::UpdateSeed(int32_t seed) { Engine::NotBuilt("VadovModel::UpdateSeed"); }
void VadovModel::SetInput(VadovCharacter& vadovCharacter, std::string_view skillId) {
  Engine::NotBuilt("VadovModel::SetInput");
}
const std::vector<VadovCharacter*>& VadovModel::GetTeam(EVadovTeam vadovTeam) const {
  Engine::NotBuilt("VadovModel::GetTeam");
}
const std::vector<VadovCharacter*>& VadovModel::GetOpposingTeam(EVadovTeam vadovTeam) const {
  Engine::NotBuilt("VadovModel::GetOpposingTeam");
}
void VadovModel::GetPossibleTargets(int32_t team, CharacterList& possibleTargets) const {
  Engine::NotBuilt("VadovModel::GetPossibleTargets");
}
void VadovModel::TickActionTimers(int32_t ticks) { Engine::NotBuilt("VadovModel::TickActionTimers"); }
VadovCharacter* VadovModel::GetFirstReadyCharacter() const { Engine::NotBuilt("VadovModel::GetFirstReadyCharacter"); }
int32_t VadovModel::GetNumberOfStars() const { Engine::NotBuilt("VadovModel::GetNumberOfStars"); }
bool VadovModel::HasAIBehaviour(const std::string& characterId) const {
  Engine::NotBuilt("VadovModel::HasAIBehaviour");
}
VadovAIBehaviorProxy& VadovModel::GetAIBehavior(const std::string& characterId) {
  Engine::NotBuilt("VadovModel::GetAIBehavior");
}
std::shared_ptr<VadovModel> VadovModelFactory::CreateVadovModel(const BattleInstanceData& battleData) {
  Engine::NotBuilt("VadovModelFactory::CreateVadovModel");
}

}  // namespace Quib::Battle
