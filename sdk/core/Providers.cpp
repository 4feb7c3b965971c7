#include "sdk/core/Providers.h"

namespace Kestrix {

void GameLocaleProvider::GameLocaleChanged(const std::string& locale) {
  auto isWord = [](char c) { return std::isalnum(uint8_t(c)) || c == '_'; };
  if (locale.size() == 5 && locale[2] == '_' && std::ranges::all_of(locale, isWord)) GameLocale.Set(locale);
}

std::string NetworkReachabilityProvider::GetNetworkState(Engine::Reachability reachability) {
  switch (reachability) {
    case Engine::Reachability::None:
      return "none";
    case Engine::Reachability::Carrier:
      return "cell";
    case Engine::Reachability::LocalNetwork:
      return "wifi";
  }
  return "undefined";
}

}  // namespace Kestrix
