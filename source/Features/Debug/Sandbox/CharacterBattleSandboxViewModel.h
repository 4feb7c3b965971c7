#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Debug/Sandbox/BattleSandbox.h"

namespace Engine {
struct DropDown;
struct TextInput;
}  // namespace Engine

namespace Quib {

class CharacterDataInfo;

// A place for an enemy: who he is, and how far he has come.
class CharacterBattleSandboxViewModel : public ViewModel {
 public:
  static constexpr const char* NONE_OPTION = "None";
  using SelectedAction = Engine::Callback<void(CharacterBattleSandboxViewModel&)>;

  PropertyBinding<int32_t> Level, Quality, Evolution, ActivePromotionLevel, Power;

  void Configure(BattleSandbox::Enemy& enemy, SelectedAction onChanged);  // shows whom he was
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
  std::vector<Choice> _characters, _filteredCharacters;  // the latter as the options, the first of which is nobody
  BattleSandbox::Enemy* _enemy = nullptr;                // the sandbox's
  SelectedAction _onCharacterSelectedAction;
  bool _isShowing = false;
  DESCRIBED(CharacterBattleSandboxViewModel)
};

}  // namespace Quib
