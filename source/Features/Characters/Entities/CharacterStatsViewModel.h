/*
 * Declares the card's own bindings and the steps that fill them, beside the numbers and gadgets
 * that it inherits.
 */
#pragma once

#include "engine/core/Math.h"
#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"
#include "source/Features/Characters/Portraits/PortraitNumbers.h"
#include "source/Features/Characters/Portraits/WornGadgets.h"
#include "source/Game/Catalogue/Models/GIRegion.h"

namespace Quib {

// The card of the entity's character: its progress, its strength, its gadgets.
class CharacterStatsViewModel : public CharacterComponentViewModel, public PortraitNumbers, public WornGadgets {
 public:
  PropertyBinding<int32_t> Attack, Defense, Health, Speed, CriticalChance;
  // PiecesToUnlockText has the form "pieces/needed".
  PropertyBinding<std::string> GameItemName, PiecesToUnlockText;
  PropertyBinding<std::shared_ptr<GIRegion>> RegionIcon;
  PropertyBinding<Engine::Color> RegionColor;
  // False while ArchetypeIcon is empty.
  PropertyBinding<bool> HasArchetype;
  PropertyBinding<std::string> ArchetypeIcon;  // the tag whose icon shows

  void HandleSetData(const std::shared_ptr<GICharacterAttributeData>& attributes) override;
  // Runs at the start of HandleSetData, so nothing of the previous character remains.
  void Reset();
  // Needs the entity's data to be set, because it reads _data().
  void SetCharacterStats();
  void InitializeGadgetsData(const GICharacterAttributeData& attributes);

 private:
  // The pending request for RegionColor. Its callback uses `this`, and Reset forgets it before the
  // card gets another character.
  LatestResponse _regionColor;
  DESCRIBED(CharacterStatsViewModel)
};

}  // namespace Quib
