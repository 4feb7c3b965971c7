#include "source/Features/Debug/Sandbox/BattleSandboxViewModel.h"

#include "engine/files/Files.h"
#include "engine/ui/Controls.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Debug/Sandbox/BattleSandboxDropdownHackViewModel.h"
#include "source/Features/Debug/Sandbox/CharacterBattleSandboxViewModel.h"
#include "source/Game/BattleData/VadovDataProvider.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/BattleData/VadovSkillDataProvider.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BattleSandboxViewModel, ViewModel, TotalPower, Characters, _injectableSkillsDropdown, _documents,
         OnClickAttackButton, OnDocumentChosen);

void BattleSandboxViewModel::HandleEnable() {
  ViewModel::HandleEnable();
  if (!_isReady) StartRoutine(SetUp());
}

// The menu can be opened before the characters and skills are loaded.
Engine::Routine BattleSandboxViewModel::SetUp() {
  co_await Engine::Until([] { return The<CharacterFacade>() && VadovDataProviderFactory::GetFactory(); });
  const auto sandbox = The<BattleSandbox>();
  for (size_t i = 0; i < Characters.size(); ++i) {
    Characters[i]->Configure(sandbox->Enemies.at(i), Engine::Bind<&BattleSandboxViewModel::OnCharacterSelected>(this));
  }
  SetInjectableSkills();
  _documents->Options = BattleSandbox::Documents();
  _documents->Options.insert(_documents->Options.begin(), "Battle of a file");
  _documents->SetValue(0, true);
  _isReady = true;
  CalculateTotalPower();
}

void BattleSandboxViewModel::SetInjectableSkills() {
  const auto skills =
      std::dynamic_pointer_cast<VadovSkillDataProvider>(VadovDataProviderFactory::GetFactory()->GetSkillDataProvider());
  _injectableSkillsDropdown->SetOptions(skills->GetAllSkills(), The<BattleSandbox>()->InjectableSkills);
}

// A character can only be in one place, so choosing it again empties the other one.
void BattleSandboxViewModel::OnCharacterSelected(CharacterBattleSandboxViewModel& slot) {
  for (const auto& other : Characters) {
    if (other != &slot && !slot.CharacterId().empty() && other->CharacterId() == slot.CharacterId()) other->Clear();
  }
  CalculateTotalPower();
}

void BattleSandboxViewModel::CalculateTotalPower() {
  int32_t power = 0;
  for (const auto& slot : Characters) power += slot->Power.Value();
  TotalPower = power;
}

void BattleSandboxViewModel::OnClickAttackButton() {
  if (_isReady) The<BattleSandbox>()->OpenAttackScreen();
}

void BattleSandboxViewModel::OnDocumentChosen(int32_t index) {
  const std::string name = _documents->Options.at(size_t(index));
  _documents->SetValue(0, true);
  if (!_isReady || index == 0) return;
  The<BattleSandbox>()->Fight(Engine::Files::ReadText(BattleSandbox::Folder + "/" + name + ".json"));
}

}  // namespace Quib
