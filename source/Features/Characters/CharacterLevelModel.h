#pragma once

#include <memory>
#include <string>
#include <vector>

namespace Quib {

class CharacterDataInfo;
class GIPotion;
struct CharacterXpPotionModel;

// The level of a character as screens tell of it, and a plan of potions that raise it. All that it says is so now.
class CharacterLevelModel {
 public:
  explicit CharacterLevelModel(std::shared_ptr<CharacterDataInfo> character) : _character(std::move(character)) {}

  int32_t OriginalLevel() const;
  float OriginalLevelXpProportion() const;  // of the way to the next level
  std::string CurrentXpLabel() const;       // "340/3100 xp"; "": the player doesn't own him
  bool IsCurrentLevelMax() const;

  // With so much experience within a level.
  float GetXpProportion(int32_t currentXp, int32_t level) const;  // 1 at the highest one
  std::string GetXpLabel(int32_t currentXp, int32_t level) const;

  // ---- A plan of potions, which begins empty

  using Potions = std::vector<std::shared_ptr<CharacterXpPotionModel>>;
  const Potions& AvailableXpPotions();  // all kinds, the weakest first, whether the player has one or not
  int32_t MaxLevelPossible() const;     // with all that he has, as far as his gold goes

  // The cheapest plan for that level, or for as much of it as he can pay. It may lead higher, as potions do; with
  // floorLevel it never does, and after potions were added by hand it first leads to the level that they have reached.
  void FetchPotionsForDesiredLevel(int32_t targetLevel, bool floorLevel);
  bool CanAllocate(const CharacterXpPotionModel& potion) const;  // one more
  void AllocateOne(CharacterXpPotionModel& potion);              // by hand, if he can
  void ResetXpPotions();
  bool IsCovered() const;  // he still has all that the plan takes
  std::vector<std::shared_ptr<GIPotion>> PlannedPotions() const;

  // With the plan.
  int32_t PreviewLevel() const;
  float PreviewLevelXpProportion() const;
  std::string PreviewXpLabel() const;
  int32_t LevelUpGoldCost() const;
  bool WillLevelUp() const { return PreviewLevel() > OriginalLevel(); }
  bool CanDoLevelUp() const { return PlannedXp() > 0; }

 private:
  struct Progress {
    int32_t Level = 0, Experience = 0;  // within that level
  };
  int32_t CurrentXp() const;
  Progress With(int32_t xp) const;  // more than he has
  int32_t CalculateNeededXp(int32_t targetLevel) const;
  int32_t AffordableXp();
  void Plan(int32_t needed, int32_t affordable);
  int32_t PlannedXp() const;

  std::shared_ptr<CharacterDataInfo> _character;
  Potions _potions;
  bool _hasManualAllocations = false;
};

}  // namespace Quib
