#pragma once

#include "source/Common/Storage/GDPRDataProvider.h"
#include "source/Features/Legal/GDPRService.h"

namespace Quib {

enum class EAdvertisementState : int32_t;

// The player's consent to the use of personal data.
class GDPRFacade : public Engine::Object {
 public:
  explicit GDPRFacade(Engine::Ref<GDPRService> gdprService);

  bool IsGeolocationSuccessful = false;
  void GeolocationRequestEvaluate(GDPRService::RequiredHandler success, Engine::Callback<void()> failure) {
    _gdprService->GeolocationRequestEvaluate(std::move(success), std::move(failure));
  }
  bool IsGDPRRequired() const { return _gdprRequired; }
  void SetGDPRRequired(bool isRequired) { _gdprRequired = isRequired; }

  bool IsGDPRConsentDefined() const { return _gdprDataProvider.IsGDPRConsentDefined(); }
  bool GetGDPRConsent() const { return _gdprDataProvider.GetGDPRConsent(); }
  void SetConsent(bool isGranted) { _gdprDataProvider.SetGDPRConsent(isGranted); }

  bool WasAdsApiInformed() const { return _gdprDataProvider.WasAdsApiInformed(); }
  bool AdsApiInformedValue() const { return _gdprDataProvider.GetAdsApiInformedValue(); }
  // Tells the ads whether the player has consented, unless they know it already. If the ads haven't started yet, they
  // are told once they have.
  void InformConsentToAdsApi();

 private:
  void HandleVideos(EAdvertisementState state);

  bool _gdprRequired = false;
  Engine::Ref<GDPRService> _gdprService;
  GDPRDataProvider _gdprDataProvider;
};

}  // namespace Quib
