#pragma once

#include "source/Features/Characters/Portraits/CharacterTazoViewModel.h"
#include "source/Features/Zaph/Info/ZaphToonTazoContext.h"

namespace Quib {

// The disc of a character who does well against a boss, with the character's role and region.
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
