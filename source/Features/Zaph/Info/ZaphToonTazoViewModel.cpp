#include "source/Features/Zaph/Info/ZaphToonTazoViewModel.h"

#include "source/Battle/DataImport/CharacterData.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphToonTazoViewModel, CharacterTazoViewModel, HasArchetype, ArchetypeIcon, RegionIcon,
         ShowCharacterStatsScreen);

void ZaphToonTazoViewModel::SetData(const Engine::Any& data) {
  const auto* context = data.As<ZaphToonTazoContext>();
  if (!context) return;
  _context = *context;
  CharacterTazoViewModel::SetData(_context.TazoData);
  const auto& battleData = _context.CharacterData;
  ArchetypeIcon = battleData ? CharacterUtils::GetCharacterArchetypeTag(battleData->CombatTags) : "";
  RegionIcon = battleData ? CharacterUtils::GetCharacterRegionTag(battleData->CombatTags) : "";
  HasArchetype = !ArchetypeIcon->empty();
  if (_context.StripToonTazoIndex) TazoIndex = Indexed2DValue{};
}

void ZaphToonTazoViewModel::OnShow() {
  CharacterTazoViewModel::OnShow();
  if (!_context.DifferentiateLockedToons) Unlocked = false;
}

void ZaphToonTazoViewModel::OnHide() {
  _context = {};
  CharacterTazoViewModel::OnHide();
}

void ZaphToonTazoViewModel::ShowCharacterStatsScreen() {
  if (_context.CharacterData && UIManagerUtils::IsAtUIState(TeamsStates::SET_ATTACKERS)) {
    The<TeamSelectionFacade>()->OpenCharacterDetailsScreen(_context.CharacterData->CharacterId);
  } else {
    CharacterTazoViewModel::ShowCharacterStatsScreen();
  }
}

}  // namespace Quib
