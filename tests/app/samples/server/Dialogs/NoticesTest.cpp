// Errors that only need to be shown, and errors for which the game offers customer service.
#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Errors/ErrorHandlerMapping.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Game/Dialogs/NonCriticalErrorViewModel.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/ServiceCallGame.h"

namespace Quib {
namespace {

using NoticesTest = ServiceCallGame;

TEST_F(NoticesTest, AFailureShowsItsOwnTextOrTheDefaultOne) {
  for (const auto& [context, text] : {std::pair(Engine::Any(), "That didn't work. Please try again later."),
                                      {NonCriticalErrorContext{"player_titles_title", "title_owl"}, "Owl"}}) {
    Morvent::UIManager::Instance().ChangeState("NON_CRITICAL_ERROR", context);
    Wait(1);
    EXPECT_TRUE(CanRead(text)) << Texts();
    Tap("OK");
    Wait();
    EXPECT_TRUE(IsHome());
  }
}

TEST_F(NoticesTest, EachServerErrorHasAText) {
  const auto mapping = ErrorHandlerMapping::Instance();
  int32_t reportCount = 0;
  for (int32_t code = 0; code < 20'000; ++code) {
    const auto error = mapping->GetConfigDataForError(code, DefaultErrorType::NONE);
    if (!error) continue;
    ++reportCount;
    for (const std::string& key : {error->Title, error->Message}) {
      if (!key.empty()) EXPECT_NE(The<LocalizationService>()->Localize(key), key) << code;
    }
  }
  EXPECT_GE(reportCount, 5);
}

TEST_F(NoticesTest, ErrorsForCustomerServiceOfferHelp) {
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
  EXPECT_TRUE(CanRead(Engine::Device().UniqueId) && !Shows("ERROR")) << Texts();
  Tap("Get help");
  PressBackKey();
  Wait();
  EXPECT_TRUE(IsHome()) << Texts();
}

TEST_F(NoticesTest, TheBackKeyClosesTheMessageOfAFailedPurchase) {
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
