#pragma once

#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"
#include "source/Features/Zaph/Info/ZaphToonTazoContext.h"

namespace Quib {

// A character's disc in the popup that explains a stage, with the character's role and region.
class ZaphToonTazoViewModel : public CharacterTazoViewModel {
 public:
  PropertyBinding<bool> HasArchetype;
  PropertyBinding<std::string> ArchetypeIcon, RegionIcon;  // tags

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void ShowCharacterStatsScreen() override;

 private:
  ZaphToonTazoContext _context;
  DESCRIBED(ZaphToonTazoViewModel)
};

}  // namespace Quib
