#pragma once

#include "source/Common/Storage/IDataProvider.h"

namespace Quib {

// The player's decisions about their data, and what advertisers were told of them.
class GDPRDataProvider : public IDataProvider {
 public:
  bool IsGDPRConsentDefined() const;  // the player has been asked
  bool GetGDPRConsent() const;
  void SetGDPRConsent(bool consent);
  bool WasAdsApiInformed() const;
  bool GetAdsApiInformedValue() const;
  void SetAdsApiInformedValue(bool granted);
  void Save() override;
  void DeleteAll() override;
};

}  // namespace Quib
