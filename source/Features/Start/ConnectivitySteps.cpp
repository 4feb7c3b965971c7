#include "source/Features/Start/ConnectivitySteps.h"

#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "source/Game/Requests/EngineRequestExecutor.h"

namespace Quib {

Engine::Routine WaitOnline(std::function<bool()> condition) {
  while (!condition()) {
    if (!ConnectionStatus::HasConnection()) co_await ShowNoInternetPopupCR();
    co_await Engine::NextFrame();
  }
}

Engine::Routine CheckInternetConnection::StartStep() { co_await WaitOnline(&ConnectionStatus::HasConnection); }

// The version is part of each analytics event, so its length is limited.
static constexpr size_t _maxVersionLength = 100;
static std::string FirstLetters(const std::string& text, size_t count) {
  // No character takes more than 4 bytes.
  const std::u16string letters = Engine::ToUtf16(std::string_view(text).substr(0, count * 4));
  return Engine::FromUtf16(std::u16string_view(letters).substr(0, count));
}

Engine::Routine GetBackendVersion::StartStep() {
  auto& configuration = QuibServiceConfiguration::Instance();
  Engine::WebRequest request("GET", configuration.APIEndpoint + "/version");
  request.TimeoutSeconds = std::min(10, EngineRequestExecutor::TransferTimeoutSeconds);  // the whole start waits for it
  const Engine::WebReply reply = co_await request.Send();
  if (reply.Result == Engine::WebResult::Success) {
    configuration.BackendVersion = FirstLetters(reply.Text(), _maxVersionLength);
  } else {
    QuibDebug::LogError(
        DebugLogHelper::FormatWithCallerInfo("Fail to get backend version. " + request.Url + ": " + reply.Error));
  }
}

}  // namespace Quib
