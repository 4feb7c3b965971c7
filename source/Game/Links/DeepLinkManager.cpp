#include "source/Game/Links/DeepLinkManager.h"

#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "sdk/core/CorePackage.h"
#include "sdk/notification/NotificationPackage.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

static const QuibSceneManager::ResetStep _reset(10, [] { DeepLinkManager::Instance().Reset(); });

std::map<std::string, DeepLinkCommand (*)(const DeepLinkUrl&)>& DeepLinkManager::Processors() {
  static std::map<std::string, DeepLinkCommand (*)(const DeepLinkUrl&)> processors;
  return processors;
}

// ---- From the device

DeepLinkManager::DeepLinkManager() {
  if (auto device = Kestrix::CorePackage::CoreApi) {
    device->OnDeepLinkRequested().Add(Engine::Bind<&DeepLinkManager::OnDeepLinkRequested>(this));
    device->SetReadyForDeepLinks();
  }
  if (auto notifications = Kestrix::Notification::NotificationPackage::NotificationApi) {
    notifications->OnNotificationOpen().Add(Engine::Bind<&DeepLinkManager::OnNotificationOpen>(this));
    notifications->SetReadyForNotificationCallbacks();
  } else {
    QuibDebug::LogError(
        "NotificationPackage.NotificationApi is null!\n"
        "Make sure Kestrix's Notification Package is initialized at this point!");
  }
}

// The attribution service sends an address that has the link at its end.
void DeepLinkManager::OnDeepLinkRequested(const std::string& address) {
  static constexpr std::string_view mark = "deeplink=";
  if (!TutorialStatus::IsCompleted()) return;
  const size_t place = address.find(mark);
  OpenInternalLink(place == std::string::npos ? address : address.substr(place + mark.size()));
}

// A notification that arrives while the player plays leads nowhere until it is tapped.
void DeepLinkManager::OnNotificationOpen(bool, const Engine::ValueMap& payload) {
  const auto link = payload.find("DeepLink");
  if (link == payload.end()) return;
  if (const auto* text = link->second.As<std::string>()) OpenUri(*text);
}

// ---- Opening

void DeepLinkManager::OpenUri(const std::string& uri) {
  if (IsInternalLink(uri)) {
    OpenInternalLink(uri);
  } else {
    OpenExternalLink(uri);
  }
}

void DeepLinkManager::OpenExternalLink(const std::string& url) { Engine::OpenAddress(url); }

static std::string Trimmed(const std::string& text) {
  static constexpr const char* blanks = " \t\r\n\v\f";
  const size_t first = text.find_first_not_of(blanks);
  return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

// A link that arrives while the game loads. Its command is determined only when it runs, because the facades that it
// needs don't exist before.
struct FollowLinkCommand : BaseDeepLinkCommand {
  using Process = DeepLinkCommand (*)(const DeepLinkUrl&);
  FollowLinkCommand(Process process, DeepLinkUrl url) : ProcessLink(process), Url(std::move(url)) {}
  void Run() override {
    if (const DeepLinkCommand command = ProcessLink(Url)) command->Execute();
  }
  Process ProcessLink;
  DeepLinkUrl Url;
};

void DeepLinkManager::OpenInternalLink(const std::string& uri, bool ignoreTutorialCheck) {
  const DeepLinkUrl url = DeepLinkUrl::Parse(Trimmed(uri));
  const auto processor = Processors().find(Engine::ToLower(url.Host));
  if (processor == Processors().end()) return;
  const bool isLoading = _invoker.State() == EDeepLinkInvokerState::Initializing;
  DeepLinkCommand command =
      isLoading ? std::make_shared<FollowLinkCommand>(processor->second, url) : processor->second(url);
  if (command) _invoker.ExecuteDeepLinkCommand(std::move(command), ignoreTutorialCheck);
}

// ---- When links may open

void DeepLinkManager::Initialize() {
  if (_invoker.State() == EDeepLinkInvokerState::Initializing) _invoker.SetState(EDeepLinkInvokerState::Ready);
}
void DeepLinkManager::Block() {
  if (_invoker.State() != EDeepLinkInvokerState::Initializing) _invoker.SetState(EDeepLinkInvokerState::Blocked);
}
void DeepLinkManager::UnBlock() {
  if (_invoker.State() != EDeepLinkInvokerState::Initializing) _invoker.SetState(EDeepLinkInvokerState::Ready);
}

}  // namespace Quib
