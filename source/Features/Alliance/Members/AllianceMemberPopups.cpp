/*
 * Drives the popups around removing a member: the member's details, the question whether to kick
 * them, and the notice for a player who was kicked. The first two pass the same member back and
 * forth as context, so answering No returns to the details just left. Yes sends the kick and
 * closes the question whatever the result.
 */
#include "source/Features/Alliance/Members/AllianceMemberPopups.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using State = UIStateConstants;

// ---- A member

DESCRIBE(AlliancePlayerInfoViewModel, InitializableViewModel, Name, AllianceName, Level, Trophies, Role,
         FlagSourceAndPaletteIds, KickOut, OnPlayerNamePressed);

void AlliancePlayerInfoViewModel::OnShow() {
  ViewModelOf::OnShow();
  const auto alliance = The<AllianceFacade>()->PlayerItemAlliance;
  // The alliance can be gone by the time the popup opens; the fields then keep their previous
  // values.
  if (!_data || !alliance) return;
  Name = _data->Name;
  Level = _data->Level;
  Trophies = _data->Trophies;
  Role = _data->Role();
  AllianceName = alliance->Name;
  FlagSourceAndPaletteIds = alliance->AllianceFlagSourceAndPaletteAssetIds();
}
void AlliancePlayerInfoViewModel::KickOut() { UIManager::Instance().ChangeState(State::ALLIANCE_KICKOUT, _data); }
void AlliancePlayerInfoViewModel::OnPlayerNamePressed() {
  if (_data) ShowPlayerProfile(_data->Id);
}

// ---- Kicking a member

DESCRIBE(AllianceKickOutViewModel, InitializableViewModel, Name, Level, KickOutYes, KickOutNo);

void AllianceKickOutViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  Name = _data->Name;
  Level = _data->Level;
}

void AllianceKickOutViewModel::KickOutYes() {
  if (!_data) return;
  // Used for success and failure alike. The lock lives in this lambda and its copies, so the
  // screen stays locked until the callbacks are released.
  const auto close = [lock = UIManagerUtils::Lock(true)] {
    UIManager::Instance().DisableLayer(UILayerConstants::ALLIANCE_KICKOUT_LAYER);
  };
  const auto alliances = The<AllianceFacade>();
  // The success callback is bound to the facade, not to the popup, so the refresh doesn't depend
  // on the popup still existing.
  alliances->KickAllianceMember(_data->Id,
                                Engine::Bind(&*alliances,
                                             [alliances, close] {
                                               // The member isn't removed from the local data here;
                                               // the change comes with the refreshed alliance.
                                               alliances->RequestRefreshedAlliance();
                                               close();
                                             }),
                                close);
}
void AllianceKickOutViewModel::KickOutNo() { UIManager::Instance().ChangeState(State::ALLIANCE_PLAYER_INFO, _data); }

// ---- The player was kicked

DESCRIBE(AllianceKickDialogViewModel, ViewModel, OnOkButton);

// The alliance's screens have nothing left to show, so the player goes home.
void AllianceKickDialogViewModel::OnOkButton() {
  UIManager::Instance().DisableLayer(UILayerConstants::ALLIANCE_KICKOUT_FEEDBACK_LAYER);
  // Checked after the notice is closed. A player who is on some other screen stays there.
  if (UIManagerUtils::IsAtAnyAllianceScreenUIStateOnly()) UIManager::Instance().ChangeState(State::HOME);
}

}  // namespace Quib
