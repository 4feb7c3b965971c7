#include "source/Features/Teams/SynergyManager.h"

#include <algorithm>

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Common/Util/TextHash.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"

namespace Quib {

static constexpr int32_t _allies = int32_t(SynergyTrigger::Allies), _team = int32_t(SynergyTrigger::Team),
                         _enemies = int32_t(SynergyTrigger::Enemies), _all = int32_t(SynergyTrigger::AllCharacter),
                         _owner = int32_t(SynergyTarget::Owner);

static SynergyCharacter MemberOf(const std::string& characterId, int32_t evolution) {
  return {characterId, evolution, TextHash(characterId), _allies | _team | _all};
}

SynergyManager::SynergyManager() : _synergyDataProvider(Engine::MakeOwned<SynergyDataProvider>()) {}

// ---- The characters

void SynergyManager::Reset(Battle::EVadovGameMode gameMode, const std::vector<std::string>& enemies,
                           std::vector<std::string> injectableSkills) {
  _stage = {.GameMode = gameMode};
  for (const std::string& id : enemies) _stage.Enemies.push_back({id, 0, TextHash(id), _enemies | _all});
  _injectableSkills = std::move(injectableSkills);
  _isOutdated = true;
}

void SynergyManager::StageTeam(const std::vector<Member>& team) {
  _stage.Team.clear();
  for (const Member& member : team) _stage.Team.push_back(MemberOf(member.CharacterId, member.Evolution));
  _isOutdated = true;
}

// ---- Calculating a synergy

// A skill's owner doesn't count as one of its allies.
static SynergyCharacter AsTrigger(SynergyCharacter member, int32_t ownerHashId) {
  if (member.HashId == ownerHashId) member.Flag &= ~_allies;
  return member;
}
static SynergyCharacter AsTarget(SynergyCharacter member, int32_t ownerHashId) {
  if (member.HashId == ownerHashId) member.Flag = (member.Flag & ~_allies) | _owner;
  return member;
}

template <class Stage>
static std::shared_ptr<SynergyModel> Evaluate(std::shared_ptr<const SynergyData> synergy, int32_t ownerHashId,
                                              const Stage& stage) {
  auto model = std::make_shared<SynergyModel>();
  model->SynergyData = synergy;
  model->OwnerHashId = ownerHashId;
  auto trigger = [&](const SynergyCharacter& character) {
    if (synergy->IsTrigger(character)) {
      model->AddTriggerCharacter(character, synergy->TriggerCharacters.find(character.CharacterId)->second);
    } else if (synergy->IsGameModeTrigger(character, stage.GameMode)) {
      model->AddTriggerCharacter(character, {synergy->GetGameModeTagName()});
    }
  };
  for (const SynergyCharacter& member : stage.Team) trigger(AsTrigger(member, ownerHashId));
  for (const SynergyCharacter& enemy : stage.Enemies) trigger(enemy);
  for (const SynergyCharacter& member : stage.Team) {
    if (synergy->IsTarget(AsTarget(member, ownerHashId))) model->TargetCharacterIds.push_back(member.HashId);
  }
  return model;
}

void SynergyManager::AddSynergiesOf(std::string_view skillId, int32_t ownerHashId, const Stage& stage,
                                    Synergies& synergies) const {
  for (const auto& synergy : _synergyDataProvider->GetSynergiesBySkill(skillId)) {
    const bool isOfMode = synergy->GameMode == Battle::EVadovGameMode::None || synergy->GameMode == stage.GameMode;
    if (isOfMode) synergies.push_back(Evaluate(synergy, ownerHashId, stage));
  }
}

void SynergyManager::AddSynergiesOf(const SynergyCharacter& owner, const Stage& stage, Synergies& synergies) const {
  const auto data = VadovDataProviderFactory::GetFactory();
  if (!data) return;
  std::vector<std::string_view> skills;
  const auto character = data->GetCharacterDataProvider()->GetCharacterData(owner.CharacterId);
  character->GetSkillsAtEvolution(owner.Evolution, *data->GetSkillDataProvider(), skills);
  for (std::string_view skill : skills) AddSynergiesOf(skill, owner.HashId, stage, synergies);
}

const SynergyManager::Synergies& SynergyManager::Models() const {
  if (!_isOutdated) return _models;
  _models.clear();
  for (const SynergyCharacter& member : _stage.Team) AddSynergiesOf(member, _stage, _models);
  for (const std::string& skill : _injectableSkills) {
    AddSynergiesOf(skill, SynergyModel::INJECTABLE_SKILL_OWNER_HASH_ID, _stage, _models);
  }
  _isOutdated = !IsDataProviderInitialized();
  return _models;
}

// ---- Queries

template <class Is>
SynergyManager::Synergies SynergyManager::Find(Is is) const {
  Synergies found;
  std::ranges::copy_if(Models(), std::back_inserter(found), [&](const auto& model) { return is(*model); });
  return found;
}

SynergyManager::Synergies SynergyManager::GetReceivedSynergies(const std::string& characterId) const {
  return Find([id = TextHash(characterId)](const SynergyModel& model) {
    return std::ranges::find(model.TargetCharacterIds, id) != model.TargetCharacterIds.end();
  });
}
int32_t SynergyManager::GetReceivedSynergyNumber(const std::string& characterId) const {
  int32_t number = 0;
  for (const auto& model : GetReceivedSynergies(characterId)) number += model->Value();
  return number;
}

SynergyManager::Synergies SynergyManager::GetSynergiesByTrigger(const std::string& characterId,
                                                                SynergyTrigger trigger) const {
  return Find([id = TextHash(characterId), trigger](const SynergyModel& model) {
    const bool isEnemy = trigger == SynergyTrigger::Enemies;
    return (isEnemy ? model.EnemyTriggerCharacterIds : model.TeamTriggerCharacterIds).contains(id);
  });
}
SynergyManager::Synergies SynergyManager::GetTeamSynergiesOwnedAndTriggered(const std::string& characterId) const {
  return Find([id = TextHash(characterId)](const SynergyModel& model) {
    return model.TeamTriggerCharacterIds.contains(id) || (model.OwnerHashId == id && !model.IsTriggerEmpty());
  });
}

std::string SynergyManager::GetSkillOwnerIdBySynergyHashId(int32_t synergyHashId) const {
  for (const auto& model : Models()) {
    if (model->SynergyData->SynergyHashId != synergyHashId) continue;
    const auto owner = std::ranges::find(_stage.Team, model->OwnerHashId, &SynergyCharacter::HashId);
    if (owner != _stage.Team.end()) return owner->CharacterId;
  }
  return "";
}

// ---- A character who isn't in the team

// Returns how many synergies the candidate would bring: as a trigger one for each target, otherwise as a target one for
// each trigger. A synergy that doesn't stack counts once, and a trigger brings it only if it is the first.
static int32_t GetGain(const SynergyModel& model, const SynergyCharacter& candidate, Battle::EVadovGameMode gameMode) {
  const SynergyData& synergy = *model.SynergyData;
  const bool isTrigger = synergy.IsTrigger(candidate) || synergy.IsGameModeTrigger(candidate, gameMode);
  const int32_t triggers = model.TriggersCharactersCount + isTrigger;
  const auto targets = int32_t(model.TargetCharacterIds.size());
  if (triggers == 0) return 0;
  if (isTrigger && targets > 0 && synergy.IsStackable) return targets;
  if (isTrigger && targets > 0 && triggers == 1) return 1;
  if (!synergy.IsTarget(candidate)) return 0;
  return synergy.IsStackable ? triggers : 1;
}

int32_t SynergyManager::GetReceivedAndGivenSynergyNumber(const std::string& characterId, int32_t evolution) const {
  const SynergyCharacter candidate = MemberOf(characterId, evolution);
  int32_t number = 0;
  for (const auto& model : Models()) number += GetGain(*model, candidate, _stage.GameMode);

  Stage joined = _stage;
  joined.Team.push_back(candidate);
  Synergies own;
  AddSynergiesOf(candidate, joined, own);
  for (const auto& model : own) number += model->Value() * int32_t(model->TargetCharacterIds.size());
  return number;
}

}  // namespace Quib
