#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Quib {

class CharacterDataInfo;
class GIPotion;
struct CharacterXpPotionModel;

// The level of a character for screens, and a plan of the potions to use. Its functions read the character's current
// progress.
class CharacterLevelModel {
 public:
  explicit CharacterLevelModel(std::shared_ptr<CharacterDataInfo> character) : _character(std::move(character)) {}

  int32_t OriginalLevel() const;
  float OriginalLevelXpProportion() const;  // the progress to the next level
  std::string CurrentXpLabel() const;       // "340/3100 xp"; "": the player doesn't own the character
  bool IsCurrentLevelMax() const;

  // For `currentXp` within `level`.
  float GetXpProportion(int32_t currentXp, int32_t level) const;  // 1 at the highest level
  std::string GetXpLabel(int32_t currentXp, int32_t level) const;

  // ---- The plan, empty at first

  using Potions = std::vector<std::shared_ptr<CharacterXpPotionModel>>;
  const Potions& AvailableXpPotions();  // all kinds, the weakest first, also those that the player has none of
  int32_t MaxLevelPossible() const;     // with all potions, as far as the player's gold lasts

  // Makes the cheapest plan for the level, or for as much of it as the player can pay. Potions may lead to a higher
  // level, unless `floorLevel` is set. With `floorLevel`, after potions were added by hand, the plan keeps the level
  // that they have reached.
  void FetchPotionsForDesiredLevel(int32_t targetLevel, bool floorLevel);
  bool CanAllocate(const CharacterXpPotionModel& potion) const;  // whether one more can be added
  void AllocateOne(CharacterXpPotionModel& potion);              // adds one by hand, if possible
  void ResetXpPotions();
  bool IsCovered() const;  // the player still has all that the plan takes
  std::vector<std::shared_ptr<GIPotion>> PlannedPotions() const;

  // The state after the plan.
  int32_t PreviewLevel() const;
  float PreviewLevelXpProportion() const;
  std::string PreviewXpLabel() const;
  int32_t LevelUpGoldCost() const;
  bool WillLevelUp() const { return PreviewLevel() > OriginalLevel(); }
  bool CanDoLevelUp() const { return PlannedXp() > 0; }

 private:
  struct Progress {
    int32_t Level = 0, Experience = 0;  // Experience: within the level
  };
  int32_t CurrentXp() const;
  Progress With(int32_t xp) const;  // the state after `xp` more points
  int32_t CalculateNeededXp(int32_t targetLevel) const;
  int32_t AffordableXp();
  void Plan(int32_t needed, int32_t affordable);
  int32_t PlannedXp() const;

  std::shared_ptr<CharacterDataInfo> _character;
  Potions _potions;
  bool _hasManualAllocations = false;
};

}  // namespace Quib
