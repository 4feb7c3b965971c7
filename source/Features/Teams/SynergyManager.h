#pragma once

#include "source/Features/Teams/SynergyDataProvider.h"
#include "source/Features/Teams/SynergyModel.h"
#include "source/Game/BattleData/SynergyCharacter.h"

namespace Quib {

// The synergies between the characters of a battle, or of a team that is being chosen. Each change passes the whole
// team again, so the order in which it was filled makes no difference.
class SynergyManager : public Engine::Object {
 public:
  using Synergies = std::vector<std::shared_ptr<const SynergyModel>>;
  struct Member {
    std::string CharacterId;  // the id in the catalogue, as everywhere here
    int32_t Evolution = 0;
  };

  SynergyManager();
  bool IsDataProviderInitialized() const { return _synergyDataProvider->IsInitialized(); }

  // ---- The characters

  void Reset(Battle::EVadovGameMode gameMode, const std::vector<std::string>& enemies = {},
             std::vector<std::string> injectableSkills = {});
  void StageTeam(const std::vector<Member>& team);

  // ---- The synergies

  Synergies GetReceivedSynergies(const std::string& characterId) const;
  int32_t GetReceivedSynergyNumber(const std::string& characterId) const;
  // Returns the synergies that the character triggers, as an enemy or as a member of the team.
  Synergies GetSynergiesByTrigger(const std::string& characterId, SynergyTrigger trigger) const;
  Synergies GetTeamSynergiesOwnedAndTriggered(const std::string& characterId) const;
  // Returns "" if no character of the team has the skill.
  std::string GetSkillOwnerIdBySynergyHashId(int32_t synergyHashId) const;
  // Returns how many synergies a character would receive and give as a member of the team.
  int32_t GetReceivedAndGivenSynergyNumber(const std::string& characterId, int32_t evolution) const;

 private:
  struct Stage {
    Battle::EVadovGameMode GameMode = Battle::EVadovGameMode::None;
    std::vector<SynergyCharacter> Team, Enemies;
  };
  template <class Is>
  Synergies Find(Is is) const;
  const Synergies& Models() const;
  void AddSynergiesOf(const SynergyCharacter& owner, const Stage& stage, Synergies& synergies) const;
  void AddSynergiesOf(std::string_view skillId, int32_t ownerHashId, const Stage& stage, Synergies& synergies) const;

  Engine::Owned<SynergyDataProvider> _synergyDataProvider;
  Stage _stage;
  std::vector<std::string> _injectableSkills;
  mutable Synergies _models;
  mutable bool _isOutdated = true;
};

}  // namespace Quib
