// The text of an error, and where its button leads.
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Features/Start/Loading/LoadingManager.h"
#include "source/Features/Start/Unused/ImportAccountPopupViewModel.h"
#include "source/Game/Account/AccountSystem.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct ErrorPopupTest : StartedGame {
  int32_t Closed = 0;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
  }
  void Fail(ECloseOperation way, ErrorPopupType kind = ErrorPopupType::Message) {
    auto error = std::make_shared<ErrorConfigData>();
    error->CloseOperation = way;
    error->PopupType = kind;
    error->Title = "bt_agree";
    ErrorNotificationMessage message;
    message.Message = "title_lark";
    message.Code = 7;
    message.ErrorConfigData = error;
    message.OnCloseCallback = [this] { ++Closed; };
    Morvent::MessageRouter::RaiseMessage(message);
    App->Frames(10);
  }
};

TEST_F(ErrorPopupTest, TheButtonLeadsToTheScreenOfTheFailure) {
  for (auto [route, state] : {std::pair(ECloseOperation::ReturnToArenaTournamentHub, "ARENA_TOURNAMENT_HUB"),
                              {ECloseOperation::ReturnToCrateAwardPopup, "HOME"},
                              {ECloseOperation::ReturnToAllianceHub, "ALLIANCES_CONTENT"},
                              {ECloseOperation::ReturnToArenaSetAttackers, "HOME"}}) {  // no team is being selected
    Fail(route);
    EXPECT_TRUE(CanRead("Agree (7)"));
    EXPECT_TRUE(CanRead("Lark"));
    Tap("OK");
    App->Frames(60);
    EXPECT_TRUE(App->FramesUntil([&] { return Shows(state); })) << Engine::EnumName(route);
    EXPECT_FALSE(Shows("ERROR"));
  }
  EXPECT_EQ(Closed, 4);
}

// The server may refuse a feature permanently. The player continues without it.
TEST_F(ErrorPopupTest, ARestartThatDidNotHelpIsNotRepeated) {
  const auto fail = [this] {
    Morvent::MessageRouter::RaiseMessage(ErrorNotificationMessage{.Severity = EErrorSeverity::Error,
                                                                  .Behaviour = EErrorBehaviour::CriticalError,
                                                                  .Service = EServiceErrorGroup::CrateInjection,
                                                                  .Code = 7});
    App->Frames(10);
  };
  fail();
  EXPECT_TRUE(CanRead("The game needs to restart.")) << Texts();
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return !IsHome(); }));
  ASSERT_TRUE(GoHome());
  fail();
  EXPECT_TRUE(CanRead("Something isn't working right now. You can keep playing, and try again later.")) << Texts();
  Tap("OK");
  App->Frames(100);
  EXPECT_TRUE(IsHome());

  fail();  // because the home screen repeats the request as soon as the popup is closed
  EXPECT_FALSE(Shows("ERROR"));
  Tap("Heroes");
  App->Frames(10);
  fail();
  EXPECT_TRUE(Shows("ERROR"));
}

// The home screen may open before the last step has finished.
TEST_F(ErrorPopupTest, AFailureAtHomeDoesNotEndTheRestOfTheLoading) {
  struct Step : BaseLoadingStep {
    Engine::Routine StartStep() override {
      co_await Engine::Until([this] { return IsOver; });
    }
    bool IsOver = false;
  };
  auto owned = Engine::MakeOwned<Step>();
  Step& step = *owned;
  const auto loading = Engine::MakeOwned<LoadingManager>(std::move(owned));
  int32_t finished = 0, reportCount = 0;
  loading->OnLoadingFinished.Add([&finished] { ++finished; });
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([&reportCount](const auto&) { ++reportCount; });
  loading->Start();
  Fail(ECloseOperation::Nothing);
  EXPECT_TRUE(Shows("ERROR") && !Shows("LOADING_ERROR"));
  Tap("OK");
  step.IsOver = true;
  App->Frames(10);
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(reportCount, 1);
}

TEST_F(ErrorPopupTest, AnAccountChangeShowsAPopupUntilThePlayerIsLoaded) {
  auto& popup = Engine::SceneObject::Create("import").Add<ImportAccountPopupViewModel>();
  popup.SetupPopup(EAccountState::AlphaExternalLogin);
  EXPECT_EQ(popup.ImportScreenStatus, 0);
  popup.SetupPopup(EAccountState::AlphaAccountMigration);
  EXPECT_EQ(popup.ImportScreenStatus, 1);
  popup.SetupPopup(EAccountState::Login);  // doesn't change the popup
  EXPECT_EQ(std::string(popup.PopupTitle), "alpha_tech_account_import_ongoing_popup_title");
  Morvent::UIManager::Instance().ChangeState("GDPR_EUROPE_POPUP");  // opens on the same layer
  popup.OnShow();
  EXPECT_FALSE(Shows("GDPR_EUROPE_POPUP"));
}

TEST_F(ErrorPopupTest, TheNewestErrorReplacesOthersAndSomeAreNotShown) {
  Fail(ECloseOperation::RetryInBackground);
  Fail(ECloseOperation::Nothing, ErrorPopupType::CallCustomerService);
  EXPECT_FALSE(Shows("ERROR"));
  Fail(ECloseOperation::ReturnToArenaTournamentHub);
  Fail(ECloseOperation::Retry);
  Tap("Retry");
  App->Frames(10);
  EXPECT_EQ(Closed, 1);
  EXPECT_TRUE(IsHome());
}

}  // namespace
}  // namespace Quib
