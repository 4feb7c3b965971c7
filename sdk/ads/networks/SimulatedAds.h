#pragma once

#include <set>

#include "engine/core/Routine.h"
#include "sdk/ads/networks/AdListeners.h"

namespace Kestrix::Ads {

// Plays a network where there is none: loads take a while and succeed by chance, shows end by themselves.
class SimulatedAds : public Engine::Object {
 public:
  // What the network says in each case.
  struct Texts {
    std::string LoadInfo, Impression, FailureInfo;
  };
  SimulatedAds(NetworkListeners& listeners, Texts texts) : _listeners(listeners), _texts(std::move(texts)) {}

  bool IsAvailable(AdType type) const { return _available.contains(type); }
  void Load(AdType type);  // a full-screen ad
  void Show(AdType type);

  void LoadBanner(bool showAutomatically);
  void ShowBanner();  // a new one follows every ten seconds
  void HideBanner();

 private:
  NetworkListeners& _listeners;
  const Texts _texts;
  std::set<AdType> _available;
};

}  // namespace Kestrix::Ads
