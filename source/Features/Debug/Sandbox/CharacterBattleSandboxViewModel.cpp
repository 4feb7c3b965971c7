#include "source/Features/Debug/Sandbox/CharacterBattleSandboxViewModel.h"

#include "engine/core/Text.h"
#include "engine/ui/Controls.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterBattleSandboxViewModel, ViewModel, Level, Quality, Evolution, ActivePromotionLevel, Power,
         _inputField, _charactersDropdown, OnFilterCharacterInputFieldValueChange, OnDropdownValueChange);

void CharacterBattleSandboxViewModel::Configure(BattleSandbox::Enemy& enemy, SelectedAction onChanged) {
  _enemy = &enemy;
  _onCharacterSelectedAction = std::move(onChanged);
  ReadCharacters();
  FillupCharactersDropdown();
  const auto chosen = std::ranges::find_if(_filteredCharacters, [&](const Choice& choice) {
    return choice.Character && choice.Character->GameItemId() == enemy.CharacterId;
  });
  if (chosen != _filteredCharacters.end()) {
    _charactersDropdown->SetValue(int32_t(chosen - _filteredCharacters.begin()), true);
  }
  ShowValues();
  for (auto* value : {&Level, &Quality, &Evolution, &ActivePromotionLevel}) {
    value->OnPropertyChanged.Add(Engine::Bind(this, [this](const Engine::Any&) { UpdateAttributes(); }));
  }
}

void CharacterBattleSandboxViewModel::ReadCharacters() {
  const auto texts = The<LocalizationService>();
  for (const auto& item : The<GameItemFacade>()->GetGameItemsByType<GICharacter>()) {
    const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(item->Id());
    if (character) _characters.push_back({texts->GetLocalize(item->LocalizableName()), character});
  }
  std::ranges::sort(_characters,
                    [](const Choice& a, const Choice& b) { return Engine::CompareText(a.Name, b.Name, true) < 0; });
}

void CharacterBattleSandboxViewModel::FillupCharactersDropdown(const std::string& searchText) {
  _filteredCharacters = {{NONE_OPTION, nullptr}};
  std::ranges::copy_if(_characters, std::back_inserter(_filteredCharacters),
                       [&](const Choice& choice) { return StringUtils::Contains(choice.Name, searchText, true); });
  _charactersDropdown->Options.clear();
  for (const Choice& choice : _filteredCharacters) _charactersDropdown->Options.push_back(choice.Name);
}

// ---- The character

void CharacterBattleSandboxViewModel::OnFilterCharacterInputFieldValueChange() {
  const std::string text = _inputField->Text();
  FillupCharactersDropdown(text);
  UpdateCharacter(text.empty() ? 0 : 1);
}
void CharacterBattleSandboxViewModel::OnDropdownValueChange() { UpdateCharacter(_charactersDropdown->Value()); }

void CharacterBattleSandboxViewModel::UpdateCharacter(int32_t index) {
  if (index < 1 || size_t(index) >= _filteredCharacters.size()) return Clear();
  _charactersDropdown->SetValue(index, true);
  const CharacterDataInfo& chosen = *_filteredCharacters[size_t(index)].Character;
  if (_enemy->CharacterId != chosen.GameItemId()) {
    *_enemy = {chosen.GameItemId(), chosen.Level(), chosen.Quality(), chosen.Evolution(),
               chosen.ActivePromotionLevel()};
  }
  ShowValues();
  _onCharacterSelectedAction(*this);
}

void CharacterBattleSandboxViewModel::Clear() {
  *_enemy = {};
  _charactersDropdown->SetValue(0, true);
  ShowValues();
  _onCharacterSelectedAction(*this);
}

// ---- Its level and stars

void CharacterBattleSandboxViewModel::ShowValues() {
  _isShowing = true;
  Level = _enemy->Level;
  Quality = _enemy->Quality;
  Evolution = _enemy->Evolution;
  ActivePromotionLevel = _enemy->ActivePromotionLevel;
  _isShowing = false;
  const auto strength = BattleSandbox::StrengthOf(*_enemy);
  Power = strength ? strength->Power() : 0;
}

void CharacterBattleSandboxViewModel::UpdateAttributes() {
  if (_isShowing || _enemy->CharacterId.empty()) return;
  _enemy->Level = std::max(1, Level.Value());
  _enemy->Quality = std::max(0, Quality.Value());
  _enemy->Evolution = std::max(1, Evolution.Value());
  _enemy->ActivePromotionLevel = std::max(0, ActivePromotionLevel.Value());
  ShowValues();
  _onCharacterSelectedAction(*this);
}

}  // namespace Quib
