/*
 * Fills the card of one character from its attribute data. HandleSetData empties the card, then
 * draws progress, battle stats, region and archetype, and last the gadgets. The id of the
 * attributes' game item is the key to the player's character, to the battle data and to the
 * gadgets that the player has given. The region's color arrives later through a callback, so Reset
 * forgets a pending one before it clears the bindings.
 */
#include "source/Features/Characters/Entities/CharacterStatsViewModel.h"

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Characters/Models/RiggedCharacterAttributeData.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterStatsViewModel, CharacterComponentViewModel, CharacterGameItem, HasCharacter, Level, EvoLevel, Rarity,
         Power, Stars, TazoIndex, SkinModel, GadgetSetToggleState, ShowGadgetSetIcon, ShowMinGadgetLevel,
         ShowGadgetSlot, MinGadgetLevelValue, GadgetSetSprite, Attack, Defense, Health, Speed, CriticalChance,
         GameItemName, PiecesToUnlockText, RegionIcon, RegionColor, HasArchetype, ArchetypeIcon);

// Null attributes leave the card empty, since Reset runs before the check.
void CharacterStatsViewModel::HandleSetData(const std::shared_ptr<GICharacterAttributeData>& attributes) {
  Reset();
  if (!attributes) return;
  SetCharacterStats();
  InitializeGadgetsData(*attributes);
}

void CharacterStatsViewModel::Reset() {
  // A color still on its way for the previous character would otherwise tint the next one's card.
  _regionColor.Forget();
  HideGadgets();
  ClearBindings();
}

// True if the stage sets the character's progress. Then the player's own promotions are ignored.
static bool IsStrengthGiven() {
  const auto context = The<TeamSelectionFacade>()->CurrentContext();
  // Both conditions count: outside SET_ATTACKERS a character keeps its own stars, even while a
  // context with predefined stats is current.
  return context && context->PredefinedStats && UIManagerUtils::IsAtUIState(TeamsStates::SET_ATTACKERS);
}

// Reads _data() instead of taking a parameter, so the data has to be set already. If the facade
// doesn't know the id, these fields stay empty, but HandleSetData still draws the gadgets.
void CharacterStatsViewModel::SetCharacterStats() {
  const GICharacterAttributeData& attributes = *_data();
  const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(attributes.GameItem->Id());
  if (!character) return;
  ShowCharacter(*character, attributes);
  // Comes after ShowCharacter so that this number of stars is the one that stays.
  if (IsStrengthGiven()) {
    Stars = CharacterFacade::GetStars(attributes.Quality(), attributes.ActivePromotionLevel(), 0);
  }
  const auto* rigged = dynamic_cast<const RiggedCharacterAttributeData*>(&attributes);
  // Only rigged attributes can bring another look. For all others the cast gives null and
  // TazoIndex isn't touched here.
  if (rigged && rigged->GetVisualStatsOverride()) {
    TazoIndex = The<CharacterFacade>()->GetTazoIndex(*rigged->GetVisualStatsOverride());
  }
  Attack = attributes.Attack();
  Defense = attributes.Defense();
  Health = attributes.Health();
  Speed = attributes.Speed();
  CriticalChance = attributes.CriticalChance();
  GameItemName = attributes.GameItem->Name();
  // With 30 pieces of 80 the text is "30/80".
  PiecesToUnlockText = Engine::Format("{0}/{1}", character->Pieces(), character->PiecesToUnlock());

  RegionIcon = character->RegionData;
  // A character without a region asks for no color, and RegionColor stays as Reset left it.
  if (character->RegionData) {
    The<AssetFacade>()->GetRegionColorAsync(
        character->RegionData->Id(),
        _regionColor.MakeCallback([this](const Engine::Color& color) { RegionColor = color; }));
  }
  const auto battleData = VadovDataProviderFactory::GetFactory();
  const auto& data = battleData->GetCharacterDataProvider()->GetCharacterData(attributes.GameItem->Id());
  ArchetypeIcon = CharacterUtils::GetCharacterArchetypeTag(data->CombatTags);
  // Derived from the line before, so the order matters: an empty tag means that there is no icon
  // to show.
  HasArchetype = !ArchetypeIcon.Value().empty();
}

// In the selection of attackers, characters that aren't the player's show their own gadgets. All others show the
// gadgets that the player has given them.
void CharacterStatsViewModel::InitializeGadgetsData(const GICharacterAttributeData& attributes) {
  const bool isPlayers = dynamic_cast<const PlayerCharacterAttributeData*>(&attributes);
  if (!isPlayers && UIManagerUtils::IsAtUIState(TeamsStates::SET_ATTACKERS)) {
    ShowGadgets(attributes);
  } else {
    ShowGadgets(attributes.GameItem->Id());
  }
}

}  // namespace Quib
