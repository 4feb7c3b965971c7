// Failures that the player only has to know of, or for which the game offers customer service.
#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Game/Dialogs/NonCriticalErrorViewModel.h"
#include "tests/support/AskingGame.h"

namespace Quib {
namespace {

using NoticesTest = AskingGame;

TEST_F(NoticesTest, AFailureIsToldInItsOwnWordsOrInTheUsualOnes) {
  for (const auto& [context, text] : {std::pair(Engine::Any(), "That didn't work. Please try again later."),
                                      {NonCriticalErrorContext{"player_titles_title", "title_owl"}, "Owl"}}) {
    Morvent::UIManager::Instance().ChangeState("NON_CRITICAL_ERROR", context);
    Wait(1);
    EXPECT_TRUE(Reads(text)) << Texts();
    Tap("OK");
    Wait();
    EXPECT_TRUE(IsHome());
  }
}

TEST_F(NoticesTest, CustomerServiceIsCalledForWhatAsksForIt) {
  const auto fail = [](ErrorPopupType type) {
    auto configuration = std::make_shared<ErrorConfigData>();
    configuration->PopupType = type;
    ErrorNotificationMessage message;
    message.ErrorConfigData = configuration;
    Morvent::MessageRouter::RaiseMessage(message);
    Wait(1);
  };
  fail(ErrorPopupType::None);
  EXPECT_TRUE(IsHome());
  fail(ErrorPopupType::CallCustomerService);
  EXPECT_TRUE(Reads(Engine::Device().UniqueId) && !Shows("ERROR")) << Texts();
  Tap("Get help");
  PressBackKey();
  Wait();
  EXPECT_TRUE(IsHome()) << Texts();
}

TEST_F(NoticesTest, TheBackKeyClosesWhatAFailedPurchaseSays) {
  ErrorNotificationMessage message;
  message.Behaviour = EErrorBehaviour::StoreError;
  Morvent::MessageRouter::RaiseMessage(message);
  Wait(1);
  EXPECT_TRUE(Shows("ERROR")) << Texts();
  PressBackKey();
  Wait();
  EXPECT_TRUE(IsHome()) << Texts();
}

}  // namespace
}  // namespace Quib
