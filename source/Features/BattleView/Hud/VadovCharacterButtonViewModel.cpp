#include "source/Features/BattleView/Hud/VadovCharacterButtonViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/StatusBarMessages.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsStates.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovCharacterButtonItemViewModel, ViewModel, TutorialMarkerName, SelectCharacter, OnTapAndHoldCharacter);
DESCRIBE(VadovCharacterButtonViewModel, ViewModel, _buttons);

// ---- One button

void VadovCharacterButtonItemViewModel::SetFighter(const AddStatusBarMessage& fighter) {
  _characterGameItemId = fighter.CharacterId;
  _characterSceneObjectName = fighter.SceneObject->Identifier();
  _vadovCharacter = fighter.VadovCharacter;
  TutorialMarkerName = fighter.TutorialMarkerPrefix;
}

void VadovCharacterButtonItemViewModel::SelectCharacter() {
  Morvent::MessageRouter::RaiseMessage(OnSelectedCharacter{_characterSceneObjectName});
}

void VadovCharacterButtonItemViewModel::OnTapAndHoldCharacter() {
  const auto gadgets = The<GadgetService>();
  if (!gadgets || !gadgets->HasGadgetsFeature()) return;
  // Disables the hint about this popup.
  PlayerPrefsPersistenceService::SetBool("HAS_PLAYER_SEEN_INSPECT_LABEL_PREFS_KEY", true);
  AnalyticsManager::Instance().TrackGadgetPopupInspectInBattleInteraction(_characterGameItemId);
  Morvent::UIManager::Instance().ChangeState(GadgetsStates::TOON_GADGET_INSPECT_POPUP, _vadovCharacter);
}

// ---- All buttons

void VadovCharacterButtonViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&VadovCharacterButtonViewModel::Add>(this);
}

void VadovCharacterButtonViewModel::OnHide() {
  ViewModel::OnHide();
  _buttons.Clear();
}

void VadovCharacterButtonViewModel::Add(const AddStatusBarMessage& message) {
  if (auto* button = _buttons.Add(message.SceneObject)) button->SetFighter(message);
}

}  // namespace Quib
