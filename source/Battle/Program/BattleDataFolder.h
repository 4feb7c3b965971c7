#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "source/Battle/BattleReplay.h"

namespace Quib::Battle {

// The designers' files with battle data in one folder. The game plays on without a skill that it can't read; here that
// is an error that names the file.
class BattleDataFolder {
 public:
  const std::shared_ptr<IVadovDataProvider> Provider;

  explicit BattleDataFolder(std::string path);     // throws FileError
  std::vector<std::string> GetCharacters() const;  // ids, in alphabetical order
  bool HasCharacter(const std::string& characterId) const;
  bool HasBehavior(const std::string& behaviorId) const;
  bool HasSkill(const std::string& skillId) const;

 private:
  std::string _path;
};

// Battles between random teams of the characters in a folder, with all kinds of scoring rules and achievements. Each
// seed gives another battle.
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
