#include "sdk/ads/networks/ProviderManager.h"

namespace Kestrix::Ads {

ProviderManager::ProviderManager(MediatorAdapter& adapter) : Adapter(adapter) {
  MediatorEventsListener& listener = adapter.Listeners().Mediator;
  listener.InitializationSucceeded.Add(Engine::Bind<&ProviderManager::SetInitialized>(this));
  listener.InitializationFailure.Add(Engine::Bind(this, [this](const std::string&) { SetInitializationSkipped(); }));
}

void ProviderManager::Init() {
  if (IsProviderEnabled()) {
    Adapter.Init();
  } else {
    SetInitializationSkipped();
  }
}

void ProviderManager::SetInitialized() {
  _isInitialized = true;
  OnInitializationFinished.Raise(true);
}

void ProviderManager::SetInitializationSkipped() {
  _isSkipped = true;
  OnInitializationFinished.Raise(false);
}

}  // namespace Kestrix::Ads
