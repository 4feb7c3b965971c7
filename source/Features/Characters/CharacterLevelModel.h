#pragma once

#include <memory>
#include <string>

namespace Quib {

class CharacterDataInfo;

// The level of a character as screens tell of it. All that it says is so now.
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

 private:
  int32_t CurrentXp() const;

  std::shared_ptr<CharacterDataInfo> _character;
};

}  // namespace Quib
