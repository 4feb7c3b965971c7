#pragma once

#include "sdk/core/BrisomiPlayerPrefs.h"
#include "sdk/core/Consent.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix {

// The player's consent for one kind of data. It is kept across restarts.
class ConsentProvider : public Engine::Object {
 public:
  explicit ConsentProvider(PlayerConsentData data, PlayerConsentStatus otherwise = PlayerConsentStatus::Unknown,
                           IBrisomiPlayerPrefs& prefs = KestrixServiceFactory::GetService<IBrisomiPlayerPrefs>());
  PlayerConsentStatus Status() const { return _status; }
  const std::string& ConsentString() const { return _consentString; }  // set by a consent-management platform

  // Returns false if the value is already known. The first value after a start is always stored and reported.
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
