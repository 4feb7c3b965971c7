#include "source/Features/Teams/Synergies/CharacterSynergyEntryViewModel.h"

#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Bindings/Lists/PooledScrollableBindingVerticalStrategy.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterSynergyEntryViewModel, InitializableViewModel, IsInjectableSkill, IsStackable, StacksText, Tags,
         SkillTitle, SkillDescription, CharacterName, _characterTazoViewModel);
DESCRIBE(SynergyPopupPooledScrollableBinding, PooledScrollableBindingBase);

Engine::Owned<BasePooledScrollableBindingStrategy> SynergyPopupPooledScrollableBinding::InstantiateStrategy() {
  return Engine::MakeOwned<PooledScrollableBindingVerticalStrategy>();
}

void CharacterSynergyEntryViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  ClearBindings();
  ShowSkill();
  IsStackable = _data->IsStackable;
  if (_data->IsStackable) { StacksText = Localized("ui_text_synergy_popup_desc_stacks", _data->StacksCount); }
  std::string tags;
  for (const std::string& tag : _data->Tags) tags += Localized(tag) + "\n";
  if (!tags.empty()) tags.pop_back();  // removes the last line break
  Tags = tags;
}

void CharacterSynergyEntryViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (_data) ShowOwner();
}
void CharacterSynergyEntryViewModel::OnHide() {
  ShowPart(_characterTazoViewModel, {});
  ViewModelOf::OnHide();
}

static std::shared_ptr<CharacterDataInfo> OwnerOf(const CharacterSynergyEntryContext& entry) {
  return entry.IsInjectableSkill ? nullptr : The<CharacterFacade>()->GetCharacterByGameItemId(entry.OwnerId);
}

void CharacterSynergyEntryViewModel::ShowOwner() {
  const auto owner = OwnerOf(*_data);
  IsInjectableSkill = _data->IsInjectableSkill;
  CharacterName =
      owner ? GetLocalizedCharacterName(owner->GameItem->Name()) : Localized("ui_text_synergy_popup_injectable_case");
  ShowPart(_characterTazoViewModel, owner);
}

void CharacterSynergyEntryViewModel::ShowSkill() {
  const auto skill = VadovDataProviderFactory::GetFactory()->GetSkillDataProvider()->GetSkill(_data->SkillId);
  if (!skill) return;
  SkillTitle = GetSynergySkillTitle(skill->SkillType, skill->Name, skill->SkillVersion);
  const auto owner = OwnerOf(*_data);
  SkillDescription = GetSkillDescription(skill->Id, skill->SkillVersion,
                                         owner ? *owner->GetAttributes() : CharacterAttributeData::Default());
}

}  // namespace Quib
