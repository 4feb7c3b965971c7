#pragma once

#include "engine/core/Callback.h"

namespace Kestrix::Ads {

// The player's consents in the form that ad networks need.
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
