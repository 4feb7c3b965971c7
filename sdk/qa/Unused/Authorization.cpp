#include "sdk/qa/Unused/Authorization.h"

#include "sdk/qa/AutomationConfigProvider.h"
#include "sdk/qa/PandrelSettings.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "sdk/qa/Unused/TresselOktaOAuth2.h"

namespace Kestrix::Pandrel {

DESCRIBE(AuthorizationHandler, Engine::Component);

using Tester = AuthFacade<TresselOktaOAuth2>;

bool AuthorizationHandler::IsLoggedIn() { return Tester::IsLoggedIn(); }
void AuthorizationHandler::LogOut() { Tester::LogOut(); }
void AuthorizationHandler::HandleFrame() { Tester::Update(); }

Engine::Routine AuthorizationHandler::LogIn() {
  if (IsLoggedIn()) co_return;
  co_await Tester::LogIn();
  const auto hasToken = [] { return Tester::IsLoggedInSuccessful() && Tester::IsLoggedIn(); };
  co_await WaitUntilWithTimeout(hasToken, TimeOutTime / 1000.0f).AsWait();
  if (!hasToken()) throw HttpRequestError(CannotLogInTimeoutReachedString);
}

std::string AuthorizationHandler::GetAccessToken() {
  if (AutomationConfigProvider::IsAwsDeviceFarmEnvironment()) {
    return PandrelSettings::Instance()->_awsDeviceFarmAuthToken;
  }
  const std::string token = Tester::GetAccessToken();
  if (token.empty()) throw HttpRequestError(YourSessionHasExpiredString);
  return token;
}

}  // namespace Kestrix::Pandrel
