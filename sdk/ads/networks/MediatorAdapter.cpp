#include "sdk/ads/networks/MediatorAdapter.h"

#include "engine/device/Bridge.h"
#include "sdk/ads/funnels/Funnel.h"

namespace Kestrix::Ads {

void MediatorAdapter::SetEventListeners(const std::string& mediatorClass,
                                        std::initializer_list<std::pair<const char*, AdListener*>> listeners) const {
  const AdListener* refused = nullptr;
  Engine::FrameClock::Guard(mediatorClass + " failed to add the listeners", [&] {
    for (auto [kind, listener] : listeners) {
      refused = listener;
      Engine::JavaObject::Class(mediatorClass)
          .Call<void>("set" + std::string(kind) + "EventsListener", Engine::Any(*listener));
      Engine::Bridge::Listen(mediatorClass, listener);
      refused = nullptr;
    }
  });
  // A network that can't report its start counts as failed: otherwise all ads would wait for it.
  MediatorEventsListener& start = Listeners().Mediator;
  if (refused == &start) start.OnInitializationFailure("");
}

void MediatorAdapter::ReportMissingLibrary(AdType type, const std::string& library, bool isLoad) const {
  const AdEventsListener& listener = Listeners().Of(type);
  const FailureInfo failure{AdFailureReason::MEDIATOR_NOT_INITIALIZED, "Kestrix " + library + " SDK not present"};
  listener.RaiseOnMainThread(isLoad ? listener.LoadFailed : listener.ShowFailed, failure.ToJsonString());
}

std::string MediatorAdapter::NameOf(AdType type) {
  switch (type) {
    case AdType::BANNER:
      return "Banner";
    case AdType::INTERSTITIAL:
      return "Interstitial";
    case AdType::REWARDED:
      return "Rewarded";
    default:
      return "OfferWall";
  }
}

// Consists of the version, whether the player was informed, and whether the player has opted out of the sale of
// personal data.
std::string MediatorAdapter::PrivacyText(bool isSharingGranted) { return isSharingGranted ? "1YN-" : "1YY-"; }

}  // namespace Kestrix::Ads
