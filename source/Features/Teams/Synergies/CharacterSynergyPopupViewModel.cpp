#include "source/Features/Teams/Synergies/CharacterSynergyPopupViewModel.h"

#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/Synergies/CharacterSynergyEntryViewModel.h"
#include "source/Features/Teams/SynergyManager.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterSynergyPopupViewModel, InitializableViewModel, CharacterName, Synergies, TeamSelectionKind,
         TotemImage, TotemCoverImage, TotemImageMask, CoverColor, ClosePopup, _skillOwnerTazoViewModel);

// ---- The synergies

using Entry = std::shared_ptr<CharacterSynergyEntryContext>;

static Entry EntryOf(const SynergyModel& synergy) {
  auto entry = std::make_shared<CharacterSynergyEntryContext>();
  entry->SkillId = synergy.SynergyData->SkillId;
  entry->OwnerId = The<TeamSelectionFacade>()->GetSynergyManager()->GetSkillOwnerIdBySynergyHashId(
      synergy.SynergyData->SynergyHashId);
  entry->IsInjectableSkill = entry->OwnerId.empty();
  entry->IsStackable = synergy.SynergyData->IsStackable;
  entry->StacksCount = synergy.TriggersCharactersCount;
  for (const auto& [tag, count] : synergy.TriggerTagsCount) entry->Tags.push_back(tag);
  const auto owner = The<CharacterFacade>()->GetCharacterByGameItemId(entry->OwnerId);
  if (owner) entry->Power = owner->GetAttributes()->Power();
  return entry;
}

// Sorted by the power of the skills' owners, with all skills of an owner together; those of the mode come last.
static std::vector<Entry> EntriesFor(const CharacterDataInfo& character) {
  std::vector<Entry> entries;
  const auto& synergies = The<TeamSelectionFacade>()->GetSynergyManager();
  for (const auto& synergy : synergies->GetReceivedSynergies(character.GameItemId())) {
    if (!synergy->IsTriggerEmpty()) entries.push_back(EntryOf(*synergy));
  }
  std::ranges::stable_sort(entries, {}, [](const Entry& entry) {
    return std::tuple(entry->IsInjectableSkill, -entry->Power, std::string_view(entry->OwnerId));
  });
  return entries;
}

// ---- The popup

void CharacterSynergyPopupViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  ShowTotem();
  CharacterName = GetLocalizedCharacterName(_data->GameItem->Name());
  ShowPart(_skillOwnerTazoViewModel, _data);
  Synergies = EntriesFor(*_data);
}
void CharacterSynergyPopupViewModel::OnHide() {
  _art = nullptr;
  ShowPart(_skillOwnerTazoViewModel, {});
  ClearBindings();
  ViewModelOf::OnHide();
}
void CharacterSynergyPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

void CharacterSynergyPopupViewModel::ShowTotem() {
  const auto& context = The<TeamSelectionFacade>()->CurrentContext();
  if (!context) return;
  TeamSelectionKind = context->TeamSelectionKind;
  _art = context->ShowArt(Engine::Bind(this, [this](const TeamSelectionArt& art) {
    TotemCoverImage = art.Cover;
    CoverColor = art.CoverColor;
    TotemImageMask = art.TotemMask;
    TotemImage = art.TotemPath;
  }));
}

}  // namespace Quib
