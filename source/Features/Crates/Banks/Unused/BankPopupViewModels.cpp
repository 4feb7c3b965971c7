#include "source/Features/Crates/Banks/Unused/BankPopupViewModels.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BankPopupViewModel, BankViewModel);
DESCRIBE(BankPopupItemViewModel, ViewModel, QualityIndex, Level, Rarity);

using Morvent::UIManager;

// ---- On other screens

bool BankPopupViewModel::OpenAtHome(bool instantOpen) try {
  const auto crate = _crateDataInfo;  // kept, since going home hides this card
  if (!crate) return Open(instantOpen);
  UIManager::Instance().ChangeState(UIStateConstants::HOME);
  if (!crate->OpenCrate(instantOpen)) return false;
  UIManager::Instance().ChangeState(UIStateConstants::CRATES_POPUP);
  return true;
} catch (const Engine::MissingError& error) {
  QuibDebug::LogError(error.Text());
  return false;
}

void BankPopupItemViewModel::SetData(const Engine::Any& data) {
  const auto* id = data.As<std::string>();
  _character = id ? The<CharacterFacade>()->GetCharacterByGameItemId(*id) : nullptr;
}

void BankPopupItemViewModel::OnShow() {
  ViewModel::OnShow();
  const auto owned = _character ? _character->PlayerItem() : nullptr;
  if (!owned) return;
  QualityIndex = owned->Quality - 1;
  Level = owned->Level;
  Rarity = int32_t(_character->GameItem->Rarity());
}

}  // namespace Quib
