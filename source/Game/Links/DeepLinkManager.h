#pragma once

#include <map>

#include "framework/Locator/Singleton.h"
#include "source/Game/Links/DeepLinkInvoker.h"
#include "source/Game/Links/DeepLinkUrl.h"

namespace Quib {

// Leads the player to places of the game by links: those of the device, of notifications, and those in the game's own
// texts and messages.
class DeepLinkManager : public Engine::Object, public Morvent::Singleton<DeepLinkManager> {
 public:
  // What the host of a link does; null: nothing. Each feature adds its own:
  //   static const DeepLinkManager::Processor _bank(
  //       "bank", [](const DeepLinkUrl&) { return ToState("BANK_MANAGER_POPUP"); });
  struct Processor {
    Processor(const char* host, DeepLinkCommand (*processLink)(const DeepLinkUrl&)) {
      Processors().emplace(host, processLink);
    }
  };
  static DeepLinkCommand ToState(std::string state, Engine::Any context = {}, DeepLinkCommand parent = {}) {
    return std::make_shared<SetUiStatesCommand>(std::move(state), std::move(context), std::move(parent));
  }

  static bool IsInternalLink(std::string_view url) { return url.starts_with(DeepLinkUrl::BaseAppUri); }
  void OpenUri(const std::string& uri);  // within the game, or in the browser
  static void OpenExternalLink(const std::string& url);
  void OpenInternalLink(const std::string& uri, bool ignoreTutorialCheck = false);

  void Initialize();  // called at home for the first time: opens the link that has come since the start
  void Block();       // from now on links are dropped
  void UnBlock();
  void Reset() { _invoker.Reset(); }

 private:
  friend Morvent::Singleton<DeepLinkManager>;
  DeepLinkManager();
  static std::map<std::string, DeepLinkCommand (*)(const DeepLinkUrl&)>& Processors();  // by host in small letters
  void OnDeepLinkRequested(const std::string& address);
  void OnNotificationOpen(bool isRemote, const Engine::ValueMap& payload);

  DeepLinkInvoker _invoker;
};

}  // namespace Quib
