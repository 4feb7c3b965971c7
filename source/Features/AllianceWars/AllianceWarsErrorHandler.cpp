#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum Client::TECustomErrorType;

struct AllianceWarsErrorHandler : ErrorHandlerOf<ServerError, EServiceErrorGroup::AllianceWars> {
  void Handle(const ServerError& error) override {
    switch (error.ServerErrorType) {
      case ERROR_NOT_ENOUGHT_ITEM_EXCEPTION:
        return ShowMissingEnergy(error);
      case ERROR_ALLIANCE_WAR_PLAYER_NOT_PARTICIPATING:
        return;
      case ERROR_ALLIANCE_WAR_MIN_PLAYER_EXCEPTION:
        ShowError(error, "error_alliance_war_enlist_unavailable_title",
                  "error_alliance_war_enlist_unavailable_description");
        if (auto alliance = The<AllianceFacade>()) alliance->RequestRefreshedAlliance();
        return;
      case ERROR_ALLIANCE_WAR_FAIL_TO_SET_ATTACKER_ON_NODE:
      case ERROR_ALLIANCE_WAR_ATTACKS_LIMITS_EXCEEDED:
        // Leaves the selection of a team: another attempt would end in the same error.
        if (UIManagerUtils::IsAtUIState(TeamsStates::SET_ATTACKERS)) The<BackButtonFacade>()->GoBack();
        [[fallthrough]];
      case ERROR_ALLIANCE_WAR_NODE_ALREADY_DEFENDED:
      case ERROR_ALLIANCE_WAR_ATTACK_BUFF_ALREADY_FULL:
      case ERROR_ALLIANCE_WAR_ALLIANCE_ALREADY_ENLISTTED:
        // Another member was faster, which is no fault, so the message shows no error code. Going back may load the
        // map, which then closes the popups on layer 2, so the message uses layer 3.
        return UIManagerUtils::MessageBox({.Title = _title, .Message = Engine::EnumName(error.ServerErrorType)},
                                          UILayerConstants::LAYER_THREE);
      default:
        ShowError(error, _title, Engine::EnumName(error.ServerErrorType));
    }
  }

 private:
  static constexpr const char* _title = "AW - CRITICAL ERROR";  // servers have the text under this key

  static void ShowMissingEnergy(const ServerError& error) {
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::ErrorNotEnoughWarEnergy);
    message.Severity = EErrorSeverity::Info;
    SendErrorMessage(message);
  }
  static void ShowError(const ServerError& error, const std::string& title, const std::string& text) {
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::Message, text);
    message.Title = title;
    SendErrorMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<AllianceWarsErrorHandler> _entry(20);

}  // namespace Quib
