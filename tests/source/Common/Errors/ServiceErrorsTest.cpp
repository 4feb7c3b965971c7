// The messages that the player gets for each failure.
#include <gtest/gtest.h>

#include "client/ServiceResponse.h"
#include "engine/Application.h"
#include "engine/files/Preferences.h"
#include "framework/Framework.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/DebugErrorHandling.h"
#include "source/Common/Errors/ErrorHandlerMapping.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Common/Errors/ServiceErrorLauncher.h"
#include "source/Common/Errors/ServiceErrorNotifier.h"

namespace Quib {
namespace {

using enum Client::TECustomErrorType;
using Group = EServiceErrorGroup;

// Turns a failure into one line of text. Report passes it through ServiceErrorFactory and the
// notifier, and the listener added in the constructor appends what arrives to Reported. Report
// returns right after the call, so the notification must arrive during it, and an empty result
// means that none was raised.
struct ServiceErrorsTest : testing::Test {
  Engine::Application App;
  // Optional because members are built before the constructor's body runs, and the notifier is to
  // be made only after App.Start().
  std::optional<ServiceErrorNotifier> Notifier;
  std::string Reported;  // "Error CriticalError 299: message"

  ServiceErrorsTest() {
    Morvent::AddFramework();
    App.Start();
    Notifier.emplace();
    // Appends instead of assigning, so a second notification for the same failure would lengthen
    // the text and fail the comparison.
    Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([this](const ErrorNotificationMessage& message) {
      // The colon is left out along with an empty message, so status 408 in the Gacha group reads
      // "Error AmendableError 2".
      Reported += Engine::EnumName(message.Severity) + " " + Engine::EnumName(message.Behaviour) + " " +
                  std::to_string(message.Code) + (message.Message.empty() ? "" : ": " + message.Message);
    });
  }

  // With SUCCESS the refusal stays null and the response carries nothing but a status, as for 408
  // or -3. Other types add a TCustomError, which the cases below combine with status 299.
  static Client::ErrorResponse Failure(int32_t status, Client::TECustomErrorType type = SUCCESS) {
    std::shared_ptr<Client::TCustomError> refusal;
    if (type != SUCCESS) {
      refusal = std::make_shared<Client::TCustomError>();
      refusal->Type = type;
      // A recognizable text for the cases that show the server's own info: ERROR_INVALID_BATTLE
      // expects "RaidInvalidBattleDetected 11500: info".
      refusal->Info = "info";
    }
    return {status, refusal, {}};
  }
  std::string Report(Group group, const Client::ErrorResponse& failure) {
    // One fixture serves the whole table of cases, so the text of the previous case must go first.
    Reported.clear();
    // The result is dereferenced at once, so the factory has to return an error object even for
    // failures that the notifier then keeps silent.
    Notifier->NotifyServiceError(*ServiceErrorFactory::GetServiceErrorByContext(group, &failure, nullptr));
    return Reported;
  }
};

// The same failure can read differently by group: ERROR_INVALID_ITEM_ID is an amendable error for
// Gacha, a critical one for ZaphEvent and silent for Inbox. The number in the text is not always
// the status either: 408 becomes 2, and ERROR_RECIPE_INGREDIENT_MISSING turns 299 into 1811.
TEST_F(ServiceErrorsTest, EachFailureHasItsText) {
  struct {
    Group Feature;
    int32_t Status;
    Client::TECustomErrorType Type;
    std::string Reported;
  } cases[] = {
      // For all features
      {Group::Gacha, 408, SUCCESS, "Error AmendableError 2"},
      {Group::Gacha, 299, ERROR_CLIENT_MAINTENANCE_MODE, "Error MaintenanceMode 299"},
      {Group::Gacha, 299, ERROR_AUTHENTICATION_DEVICE_BANNED,
       "Warning PlayerOrDeviceBanned 1209: Player or device banned"},
      {Group::Gacha, 299, ERROR_CLIENT_MUST_FORCE_UPDATE, "Info ForceUpdate 299: amendable_error_message"},
      {Group::Content, 299, ERROR_CLIENT_MUST_FORCE_UPDATE, "Info ForceUpdate 299: amendable_error_message"},
      {Group::MatchMaking, 299, ERROR_CLIENT_MUST_FORCE_UPDATE, "Info ForceUpdate 299: amendable_error_message"},
      {Group::Gacha, 299, ERROR_INVALID_ITEM_ID, "Info AmendableError 299: amendable_error_message"},
      {Group::Gacha, 299, ERROR_RECIPE_INGREDIENT_MISSING, "Info AmendableError 1811: store_error_not_enough_items"},
      {Group::BattleModes, 299, ERROR_CORE_CAMPAIGN_CONTROLLER_NOT_ENOUGH_GEMS,
       "Info AmendableError 4007: store_error_not_enough_items"},
      {Group::Crate, 299, ERROR_INVALID_BATTLE, "Error RaidInvalidBattleDetected 11500: info"},
      {Group::ArenaTournaments, 299, ERROR_PERSISTENCE_EXCEPTION, "Info AmendableError 26: network_error_message"},
      {Group::Content, 404, SUCCESS, "Error BundleError -1: Bundle error"},
      // By feature
      {Group::MatchMaking, 299, ERROR_RAID_NO_BATTLE_ENERGY, "Info NotEnoughEnergy 299: amendable_error_message"},
      {Group::MatchMaking, 299, ERROR_PERSISTENCE_EXCEPTION, "Info AmendableError 299: amendable_error_message"},
      {Group::Leaderboard, 299, ERROR_LEADERBOARDS_PROMOTION_REWARDS_ALREADY_CLAIMED, ""},
      {Group::CharacterTask, 299, ERROR_INVALID_ITEM_ID, ""},
      {Group::Tutorial, -3, SUCCESS, ""},
      {Group::Tutorial, 408, SUCCESS, "Error CriticalError 2"},
      {Group::Inbox, 299, ERROR_INBOX_MESSAGE_CONTROLLER_UPDATE_MESSAGE, "Info InboxMessageAlreadyExpired 299"},
      {Group::Inbox, 299, ERROR_INVALID_ITEM_ID, ""},
      {Group::ZaphEvent, 299, ERROR_ZAPH_BATTLE_EVENT_MISSING_FEATURE, "Error ZAPHCritical 299: ZAPH Event Error"},
      {Group::ZaphEvent, 299, ERROR_INVALID_ITEM_ID, "Error CriticalError 299: ZAPH Event Error"},
      {Group::ZaphEvent, 408, SUCCESS, ""},
      {Group::ArenaTournaments, 299, ERROR_INVALID_ITEM_ID, "Info AmendableError 299: critical_error_message"},
      {Group::AllianceWars, 299, ERROR_INVALID_ITEM_ID, "Error Message 299: ERROR_INVALID_ITEM_ID"},
      {Group::AllianceWars, 299, ERROR_NOT_ENOUGHT_ITEM_EXCEPTION, "Info ErrorNotEnoughWarEnergy 299"},
      {Group::AllianceWars, 299, ERROR_ALLIANCE_WAR_PLAYER_NOT_PARTICIPATING, ""},
      {Group::AllianceWars, 299, ERROR_ALLIANCE_WAR_MIN_PLAYER_EXCEPTION,
       "Error Message 299: error_alliance_war_enlist_unavailable_description"},
      {Group::EnduranceTower, 299, ERROR_ENDURANCE_TOWER_EVENT_INVALID,
       "Info AmendableError 12703: endurance_tower_closed_message"},
      {Group::RetryBattle, 299, ERROR_RETRY_BATTLE_CANNOT_RESUME,
       "Error RetryBattleError 299: retry_battle_popup_error_text"},
      {Group::RetryBattle, 299, ERROR_BATTLE_INVALID_PLAYER_STATE,
       "Error RetryBattleError 299: ERROR_BATTLE_INVALID_PLAYER_STATE"},
      {Group::BattleModes, 299, ERROR_BATTLE_INVALID_PLAYER_STATE, "Info BattleInvalidPlayerState 299"},
      {Group::Gacha, 299, ERROR_DUPLICATE_END_BATTLE_REQUEST, ""},
  };
  // EXPECT_EQ lets the loop go on after a mismatch, and the streamed group, status and type tell
  // which row failed.
  for (const auto& c : cases) {
    EXPECT_EQ(Report(c.Feature, Failure(c.Status, c.Type)), c.Reported)
        << Engine::EnumName(c.Feature) << " " << c.Status << " " << Engine::EnumName(c.Type);
  }
}

TEST_F(ServiceErrorsTest, AConfigurationsListenersAreNotifiedOfEachPopup) {
  // 26 is the code that the table above expects for ERROR_PERSISTENCE_EXCEPTION, so this is the
  // configuration of the popup that Report causes below.
  auto first = ErrorHandlerMapping::Instance()->GetConfigDataForError(26, DefaultErrorType::NONE);
  int32_t closed = 0;
  first->OnCloseOperationDone.Add([&closed] { ++closed; });
  // Keeps the popup's configuration alive after the message handler has returned. It stays null
  // until the notification arrives, so Report has to come before Raise.
  std::shared_ptr<const ErrorConfigData> shown;
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>(
      [&shown](const ErrorNotificationMessage& message) { shown = message.ErrorConfigData; });
  Report(Group::Gacha, Failure(299, ERROR_PERSISTENCE_EXCEPTION));
  // The test raises the event itself, in place of a popup that closes. The listener was added to
  // `first`, so it must be reached through the configuration in the message, and exactly once.
  shown->OnCloseOperationDone.Raise();
  EXPECT_EQ(closed, 1);
}

// While paused, the launcher holds back both the errors and their callbacks. Resuming replays them
// in order, each callback right after its own error.
TEST_F(ServiceErrorsTest, DelayedFailuresAreReportedInOrder) {
  std::string received;
  ServiceErrorLauncher launcher(Group::MatchMaking, [&received](const BaseServiceError& error) {
    received += std::to_string(error.ErrorCode) + " ";
  });
  auto called = [&received] { received += "called "; };
  launcher.PauseErrorNotifications();
  launcher.NotifyError(Failure(299, ERROR_INVALID_ITEM_ID), called);
  // Has no callback, so its "0" is not followed by a "called" of its own.
  launcher.NotifyError(Failure(0));
  Client::ErrorResponse known = Failure(408);
  // An error that the player has already seen skips the handler, but its callback still runs. That
  // is the last "called" in the expected text, with no code for the 408 before it.
  known.IsShownToPlayer = true;
  launcher.NotifyError(known, called);
  EXPECT_EQ(received, "");
  launcher.ResumeErrorNotifications();
  EXPECT_EQ(received, "299 called 0 called ");
  // The first resume has emptied the queue, so a second one must not deliver anything again.
  launcher.ResumeErrorNotifications();
  EXPECT_EQ(received, "299 called 0 called ");
}

TEST_F(ServiceErrorsTest, SimulatedErrorsAreRemembered) {
  EXPECT_FALSE(DebugErrorHandling::GetActiveError("/a"));
  // Two entries share the path "/a". The first one wins, so the lookup gives 26 and not 27.
  DebugErrorHandling::SaveActiveErrors({{{"/a", 1.5f, 26, "x"}, {"/a", 0, 27, "y"}}});
  EXPECT_EQ(DebugErrorHandling::GetActiveError("/a")->Code, 26);
  EXPECT_FALSE(DebugErrorHandling::GetActiveError("/b"));
  // An incomplete JSON text. Loading it must report failure instead of throwing, and the errors
  // saved before must no longer be active.
  Engine::Preferences::Plain().SetText("DebugActiveErrors", "{");
  EXPECT_FALSE(DebugErrorHandling::LoadActiveErrors());
  EXPECT_FALSE(DebugErrorHandling::GetActiveError("/a"));
}

}  // namespace
}  // namespace Quib
