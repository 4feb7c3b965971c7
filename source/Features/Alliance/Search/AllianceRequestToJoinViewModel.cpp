/*
 * Sends the player's request to join an alliance, with an optional message. OnShow fills the
 * bindings from the context, and SendRequestClicked passes the message to AllianceFacade. A
 * success leads to a message box that confirms through the context; a failure, like closing the
 * popup, goes through End, which cancels.
 */
#include "source/Features/Alliance/Search/AllianceRequestToJoinViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Dialogs/GenericMessagePopupData.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceRequestToJoinViewModel, InitializableViewModel, AllianceName, RequestMessage, SendRequestButtonActive,
         AllianceIcon, SendRequestClicked, ClosePopupClicked);

void AllianceRequestToJoinViewModel::OnShow() {
  ViewModelOf::OnShow();
  RequestMessage = "";
  SendRequestButtonActive = bool(_data);
  if (!_data) return;
  AllianceName = _data->AllianceName;
  AllianceIcon = AllianceFlagSourceAndPaletteAssetIds{_data->FlagSourceId, _data->FlagPaletteId};
}

void AllianceRequestToJoinViewModel::SendRequestClicked() {
  // OnShow activates the button only if there is data, which is why _data isn't tested again
  // before it is dereferenced.
  if (!SendRequestButtonActive) return;
  SendRequestButtonActive = false;
  // Both callbacks hold the lock, so it outlasts this method until they are released.
  const SharedGuard lock = UIManagerUtils::Lock(true);
  The<AllianceFacade>()->RequestInviteToAlliance(
      _data->AllianceId, RequestMessage, Engine::Bind(this, [this, lock] { ShowSuccess(); }),
      Engine::Bind(this, [this, lock] { End(&AllianceRequestToJoinContext::CancelSendRequest); }));
}

void AllianceRequestToJoinViewModel::ShowSuccess() {
  // Captures the context instead of this view model, so the confirmation doesn't depend on what
  // _data holds later.
  const auto confirm = [request = _data] { request->ConfirmSendRequest(); };
  UIManagerUtils::MessageBox({.Title = "alliance_request_popup_success_title",
                              .Message = "alliance_request_sent_success",
                              .OnOkButtonClick = confirm,
                              .OnCloseButtonClick = confirm,
                              .HasCloseButton = true});
}

void AllianceRequestToJoinViewModel::End(Engine::Callback<void()> AllianceRequestToJoinContext::* choice) {
  static constexpr int32_t layer = 1;
  // The copy keeps the context alive while the layer closes, whatever that does to _data.
  const auto request = _data;
  Morvent::UIManager::Instance().DisableLayer(layer);
  if (request) ((*request).*choice)();
}

}  // namespace Quib
