#pragma once

#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"
#include "source/Features/StatBoosts/Panels/BaseStatBoostDetailViewModel.h"

namespace Quib {

// Which characters are boosted together.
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

// One of them. A tap shows all that he gains.
class StatBoostCharacterTazoViewModel : public CharacterTazoViewModel {
 public:
  void ShowCharacterStatsScreen() override;
  DESCRIBED(StatBoostCharacterTazoViewModel)
};

}  // namespace Quib
