#include "sdk/analytics/ConsentReporter.h"

#include "engine/core/Json.h"
#include "sdk/core/ConsentApi.h"
#include "sdk/core/Providers.h"

namespace Kestrix::Analytics {

static ConsentApi& Consents() { return KestrixServiceFactory::GetService<ConsentApi>(); }

ConsentReporter::ConsentReporter(AnalyticsEventInternalApi& events, BatchBuilderService& batchBuilder)
    : _events(events), _batchBuilder(batchBuilder) {
  ObservableValue<std::string>& userId = KestrixServiceFactory::GetService<UserIdProvider>().UserId;
  _lastUserId = userId.Get();
  userId.Changed().Add(Engine::Bind<&ConsentReporter::HandleUserId>(this));
  Consents().OnConsentStatusChanged().Add(Engine::Bind<&ConsentReporter::HandleConsent>(this));
  KestrixServiceFactory::GetService<IDataSharingConsentProvider>().OnConsentGrantedChangedLocally().Add(
      Engine::Bind<&ConsentReporter::HandleDataSharing>(this));
}

static PlayerConsentStatus StatusOf(bool isGranted) {
  return isGranted ? PlayerConsentStatus::Granted : PlayerConsentStatus::Revoked;
}

// Consent to data sharing has a separate listener, which receives only the player's own decisions, not values restored
// by the publisher's service.
void ConsentReporter::HandleConsent(const Consent& consent) {
  if (consent.Data != PlayerConsentData::DataSharing) TrackConsent(consent.Data, StatusOf(consent.IsGranted));
}
void ConsentReporter::HandleDataSharing(bool isGranted) {
  TrackConsent(PlayerConsentData::DataSharing, StatusOf(isGranted));
  _batchBuilder.Flush();
}

void ConsentReporter::HandleUserId(const std::string& userId) {
  if (std::exchange(_lastUserId, userId) == userId) return;
  for (PlayerConsentData data : {PlayerConsentData::Coppa, PlayerConsentData::Gdpr}) {
    TrackConsent(data, Consents().GetStatus(data));
  }
}

void ConsentReporter::TrackConsent(PlayerConsentData data, PlayerConsentStatus status) {
  Parameters parameters{{"consent", ConsentName(data)}, {"status", Engine::ToLower(Engine::EnumName(status))}};
  std::string details = Consents().ConsentString(data);
  if (!details.empty()) parameters["context"] = Engine::Json::Write(Engine::ValueMap{{"consent_details", details}});
  _events.TrackCustomEvent("core.player_consent", parameters);
}

}  // namespace Kestrix::Analytics
