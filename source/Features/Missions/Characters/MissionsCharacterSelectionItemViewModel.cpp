#include "source/Features/Missions/Characters/MissionsCharacterSelectionItemViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Missions/Characters/MissionsCharacterSelectionViewModel.h"
#include "source/Features/Teams/CharacterSelectionInfo.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = MissionsCharacterSelectionItemViewModel;

DESCRIBE(MissionsCharacterSelectionItemViewModel, InitializableViewModel, IsBeingExchanged, IsSelected, IsSourceable,
         Character, TazoIndex, Level, EvoLevel, Power, Stars, ArchetypeIcon, RegionIcon, OnCharacterClick);

void MissionsCharacterSelectionItemViewModel::SetData(const Engine::Any& data) {
  const auto update = Engine::Bind<&Self::SetSelectionBindings>(this);
  if (_data) _data->OnContextUpdate.Remove(update);
  ViewModelOf::SetData(data);
  ClearBindings();
  if (!_data) return;
  _data->OnContextUpdate.Add(update);
  SetSelectionBindings();
  ShowCharacter();
}

void MissionsCharacterSelectionItemViewModel::OnHide() {
  if (_data) _data->OnContextUpdate.Remove(Engine::Bind<&Self::SetSelectionBindings>(this));
  _data = nullptr;
  ViewModelOf::OnHide();
}

void MissionsCharacterSelectionItemViewModel::SetSelectionBindings() {
  IsSelected = _data->IsSelected;
  IsBeingExchanged = _data->IsBeingExchanged;
}

std::shared_ptr<CharacterDataInfo> MissionsCharacterSelectionItemViewModel::Info() const {
  return The<CharacterFacade>()->GetCharacterByGameItemId(_data->CharacterData->GameItem->Id());
}

void MissionsCharacterSelectionItemViewModel::ShowCharacter() {
  const GICharacterAttributeData& character = *_data->CharacterData;
  const auto info = Info();
  IsSourceable = info && info->IsSourceable();
  Character = character.GameItem;
  TazoIndex = The<CharacterFacade>()->GetTazoIndex(character);
  Level = character.Level();
  EvoLevel = character.Evolution();
  Power = character.Power();
  Stars = CharacterFacade::GetStars(character.Quality(), character.ActivePromotionLevel(), character.PromotionOwned());
  const auto battles = VadovDataProviderFactory::GetFactory();
  const auto data = battles->GetCharacterDataProvider()->GetCharacterData(character.GameItem->Id());
  if (!data) return;
  RegionIcon = CharacterUtils::GetCharacterRegionTag(data->CombatTags);
  ArchetypeIcon = CharacterUtils::GetCharacterArchetypeTag(data->CombatTags);
}

void MissionsCharacterSelectionItemViewModel::OnCharacterClick() {
  if (!_data) return;
  const auto character = Info();
  const auto selection = The<TeamSelectionFacade>()->GetCharacterSelectionInfo(character);
  if (selection && selection->State == ECharacterSelectionState::IdleMissionsUnsourceable) {
    Morvent::MessageRouter::RaiseMessage(ShowCharacterSelectionTooltipMessage{
        .CharInfo = character, .SelectionInfo = selection, .Position = Owner().Position()});
  } else if (const auto popup = Owner().FindAbove<MissionsCharacterSelectionViewModel>()) {
    popup->Choose(*_data);
  }
}

}  // namespace Quib
