#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Debug/Sandbox/BattleSandbox.h"

namespace Engine {
struct DropDown;
struct TextInput;
}  // namespace Engine

namespace Quib {

class CharacterDataInfo;

// The choice of one enemy: the character, its level and its stars.
class CharacterBattleSandboxViewModel : public ViewModel {
 public:
  static constexpr const char* NONE_OPTION = "None";
  using SelectedAction = Engine::Callback<void(CharacterBattleSandboxViewModel&)>;

  PropertyBinding<int32_t> Level, Quality, Evolution, ActivePromotionLevel, Power;

  void Configure(BattleSandbox::Enemy& enemy, SelectedAction onChanged);  // shows the enemy that was chosen before
  const std::string& CharacterId() const { return _enemy->CharacterId; }
  void Clear();
  void OnFilterCharacterInputFieldValueChange();
  void OnDropdownValueChange();

 private:
  struct Choice {
    std::string Name;
    std::shared_ptr<CharacterDataInfo> Character;
  };
  void ReadCharacters();
  void FillupCharactersDropdown(const std::string& searchText = "");
  void UpdateCharacter(int32_t index);
  void ShowValues();
  void UpdateAttributes();

  Engine::Ref<Engine::TextInput> _inputField;
  Engine::Ref<Engine::DropDown> _charactersDropdown;
  // _filteredCharacters matches the options, the first of which is "None".
  std::vector<Choice> _characters, _filteredCharacters;
  BattleSandbox::Enemy* _enemy = nullptr;  // owned by the sandbox
  SelectedAction _onCharacterSelectedAction;
  bool _isShowing = false;
  DESCRIBED(CharacterBattleSandboxViewModel)
};

}  // namespace Quib
