#pragma once

#include "engine/core/Callback.h"

namespace Kestrix::Ads {

// What the player has consented to, as the networks ask for it.
class AdsPrivacyFlagsService : public Engine::Object {
 public:
  AdsPrivacyFlagsService();
  bool GetGdprConsentStatus() const;
  bool IsGdprConsentStatusSet() const;
  bool GetDataSharingConsentStatus() const;
  bool IsAgeRestricted() const;
  bool IsAgeRestrictedSet() const;

  Engine::Event<bool> OnGdprConsentStatusChanged, OnDataSharingConsentStatusChanged, OnAgeRestrictedStatusChanged;
};

}  // namespace Kestrix::Ads
