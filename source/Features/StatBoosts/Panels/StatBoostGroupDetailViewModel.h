#pragma once

#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"
#include "source/Features/StatBoosts/Panels/BaseStatBoostDetailViewModel.h"

namespace Quib {

// Lists the characters of a group, which are boosted together.
class StatBoostGroupDetailViewModel : public BaseStatBoostDetailViewModel {
 public:
  PropertyBinding<std::string> TitleLocKey, DescriptionLocKey;
  PropertyBinding<std::vector<std::string>> GroupBoostSprites;                          // tags
  PropertyBinding<std::vector<std::shared_ptr<CharacterDataInfo>>> AffectedCharacters;  // the strongest first
  PropertyBinding<bool> IsBoostGroupUnlocked;

 protected:
  void Draw() override;
  DESCRIBED(StatBoostGroupDetailViewModel)
};

// One of these characters. A tap shows all of the character's stats.
class StatBoostCharacterTazoViewModel : public CharacterTazoViewModel {
 public:
  void ShowCharacterStatsScreen() override;
  DESCRIBED(StatBoostCharacterTazoViewModel)
};

}  // namespace Quib
