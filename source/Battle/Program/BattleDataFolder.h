#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "source/Battle/BattleReplay.h"

namespace Quib::Battle {

// Battle data that lies in one folder as the designers' files, and what there is in it. The game plays on without a
// skill that it can't read; here it is an error that names the file.
class BattleDataFolder {
 public:
  const std::shared_ptr<IVadovDataProvider> Provider;

  explicit BattleDataFolder(std::string path);     // FileError
  std::vector<std::string> GetCharacters() const;  // ids, in the order of the alphabet
  bool HasCharacter(const std::string& characterId) const;
  bool HasBehavior(const std::string& behaviorId) const;
  bool HasSkill(const std::string& skillId) const;

 private:
  std::string _path;
};

// Battles between any four and any four characters of a folder, with everything that can be counted in one: a seed is
// a battle.
class SampleBattles {
 public:
  explicit SampleBattles(const BattleDataFolder& data);
  BattleData Make(int32_t seed) const;

 private:
  struct Character {
    std::string Id, Behavior;
  };
  std::shared_ptr<IVadovDataProvider> _provider;
  std::vector<Character> _characters;
  std::vector<std::shared_ptr<IScoringRule>> _scoringRules;
  std::vector<std::shared_ptr<IBattleAchievement>> _achievements;
  BattleGadgetSetBonus _gadgets;
};

}  // namespace Quib::Battle
