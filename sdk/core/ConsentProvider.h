#pragma once

#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/Consent.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix {

// What the player has consented to, for one kind of data. Kept from one start to the next.
class ConsentProvider : public Engine::Object {
 public:
  explicit ConsentProvider(PlayerConsentData data, PlayerConsentStatus otherwise = PlayerConsentStatus::Unknown,
                           IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>());
  PlayerConsentStatus Status() const { return _status; }
  const std::string& ConsentString() const { return _consentString; }  // from a consent-management platform

  // False: that is known already. The first word after a start is always stored and told.
  bool Apply(bool isGranted) { return Apply(isGranted, _consentString); }
  virtual bool Apply(bool isGranted, const std::string& consentString);
  Engine::Event<const Consent&> OnConsentStatusChanged;

 private:
  const PlayerConsentData _data;
  const std::string _key;
  IBrisomiPlayerPrefs& _prefs;
  PlayerConsentStatus _status;
  std::string _consentString;
  bool _isInitialValue = true;
};

}  // namespace Kestrix
