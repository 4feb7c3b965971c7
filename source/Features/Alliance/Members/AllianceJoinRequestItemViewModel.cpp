/*
 * Shows one join request and sends the player's decision on it. Accepting waits for the server
 * before the row changes, whereas declining marks the request at once and corrects it if the
 * server refuses. Both end in Manage, which writes the outcome into the shared request, redraws
 * the row if it still shows that request, and notifies the alliance's listeners. The callbacks
 * therefore carry the request itself and don't rely on _data.
 */
#include "source/Features/Alliance/Members/AllianceJoinRequestItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Features/Alliance/AllianceStates.h"
#include "source/Features/Alliance/Members/AllianceJoinRequestListViewModel.h"
#include "source/Features/Alliance/Profile/ShowPlayerProfile.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Item = AllianceJoinRequestItemViewModel;

DESCRIBE(AllianceJoinRequestItemViewModel, InitializableViewModel, Name, Title, Time, Message, Status, Level, Trophies,
         PlayerHasTitle, RequestManaged, AcceptRequest, DeclineRequest, OnPlayerRequestClicked);

void Item::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  // Negative for a request from the past: one sent 90,000 ms ago gives -90. FormatAge gets the
  // value with that sign.
  const int64_t seconds = (_data->TimeInMilliseconds - The<GlobalTimeFacade>()->ServerTime()) / 1000;
  Name = _data->Name;
  PlayerHasTitle = !_data->TitleId.empty();
  Title = The<PlayerProfileFacade>()->GetTitleById(_data->TitleId);
  Level = _data->Level;
  Trophies = _data->Trophies;
  Message = _data->Message.empty() ? Localized("alliance_request_sent_default_message") : _data->Message;
  Time =
      Localized("alliance_requests_receive_time", TimeFormat::FormatAge(int32_t(seconds), *The<LocalizationService>()));
  // The decision is read from the request, not kept in the row, so it reappears when another row
  // shows the same request.
  Status = _data->Status;
  RequestManaged = _data->RequestManaged;
}
void Item::OnPlayerRequestClicked() {
  if (_data) ShowPlayerProfile(_data->Id);
}

// ---- Accepting and declining. When the server's response arrives, the row may already show another request

void Item::AcceptRequest() {
  if (!_data) return;
  // A player who was kicked earlier is accepted only after a confirmation. The dialog keeps the
  // request of this tap, as the row may show another one when it is confirmed.
  if (!The<AllianceFacade>()->IsPlayerKickedFromAlliance(_data->Id)) return Accept(_data);
  const std::string key = "alliance_disco_player_removed_previously_popup_";
  ActionDialogHelper::ShowDialog(Engine::Bind(this, [this, request = _data] { Accept(request); }),
                                 EActionDialogueType::ConfirmOrCancel, key + "title", key + "desc",
                                 "alliance_disco_automatic_alliance_invite_accepted_feedback", "bt_cancel", true, {},
                                 UILayerConstants::ALLIANCE_REQUEST_TO_JOIN_ERROR_POPUP);
}

// Gives the key of the final status after a refusal, or an empty string if the request can be
// tried again.
static std::string ReasonOf(EAllianceRequestError error, bool wasAccepted) {
  switch (error) {
    case EAllianceRequestError::ErrorAllianceRequestAlreadyProcessed:
      // The request was settled elsewhere first, so the text names the outcome that contradicts
      // this attempt: declined for an accept, already in the alliance for a decline.
      return wasAccepted ? "alliance_requests_invite_already_declined" : "alliance_requests_player_already_on_alliance";
    case EAllianceRequestError::ErrorAlliancePlayerInOtherAlliance:
      return "alliance_requests_player_on_another_alliance";
    case EAllianceRequestError::ErrorPlayerBelowMinLevel:
      return "alliance_send_request_popup_error_alliance_player_below_min_level";
    case EAllianceRequestError::ErrorPlayerBelowMinTrophy:
      return "alliance_send_request_popup_error_alliance_player_below_min_trophy_count";
    case EAllianceRequestError::Default:
      break;
  }
  return "";  // it is unknown whether the server has acted, so the request stays open
}

void Item::Accept(const Request& request) {
  // The lock is captured by both callbacks, so no second tap gets in while the answer is pending.
  const SharedGuard lock = UIManagerUtils::Lock(true);
  const auto accepted = [this, request, lock](int32_t memberCount) {
    Manage(request, "alliance_requests_request_accepted");
    // The new member count comes from the response; the list above uses it to hide its requests
    // once the alliance is full.
    if (const auto list = Owner().FindAbove<AllianceJoinRequestListViewModel>()) list->OnMemberAccepted(memberCount);
  };
  const auto failed = [this, request, lock](EAllianceRequestError error) {
    const std::string reason = ReasonOf(error, true);
    // With an empty reason this reopens the request, while the popup below falls back to the text
    // for a connection error.
    Manage(request, reason);
    Morvent::UIManager::Instance().ChangeState(
        AllianceStates::ALLIANCE_POPUP_REQUEST_CONFIRMATION,
        ActionDialogContext{
            .DialogueType = EActionDialogueType::Confirm,
            .DialogueTitleLocKey = "alliance_request_popup_error_title",
            .DialogueMessageLocKey = reason.empty() ? "alliance_requests_conection_error" : reason,
            .CloseOnBackgroundClick = true,
        });
  };
  The<AllianceFacade>()->AcceptJoinRequest(request->Id, Engine::Bind(this, accepted), Engine::Bind(this, failed));
}

void Item::DeclineRequest() {
  if (!_data) return;
  // Marked before the server answers, so the row reacts at once. On failure, Manage runs again and
  // replaces this status with the reason, or reopens the request.
  Manage(_data, "alliance_requests_request_declined");
  const auto failed = [this, request = _data](EAllianceRequestError error) { Manage(request, ReasonOf(error, false)); };
  The<AllianceFacade>()->DeclineJoinRequest(_data->Id, {}, Engine::Bind(this, failed));
}

void Item::Manage(const Request& request, const std::string& statusLocKey) {
  request->RequestManaged = !statusLocKey.empty();
  request->Status = Localized(statusLocKey);
  // Without this check, a late response would overwrite a row that has moved on to another
  // request.
  if (_data == request) SetData(request);
  // Makes AllianceInfoViewModel, among the listeners, work out its marker for pending requests
  // again.
  The<AllianceFacade>()->OnAllianceDataRefreshed.Raise();
}

}  // namespace Quib
