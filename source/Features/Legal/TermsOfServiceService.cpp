#include "source/Features/Legal/TermsOfServiceService.h"

#include <cstdlib>

#include "protocol/endpoints/player.h"
#include "protocol/player_accounts.h"
#include "protocol/profile_requests.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const ClientServices::Entry<TermsOfServiceService> _entry(-1);
static const InitializeInventoryFacade::Step _sendConsent(22, [] {  // this step runs after the login
  const Engine::Ref<TermsOfServiceService> terms = ServiceLookup();
  terms->CheckAndSaveAcceptedInfo();
});

using enum EPersistentDataKey;

void TermsOfServiceService::Evaluate(Engine::Callback<void(const std::string&)> success,
                                     Engine::Callback<void()> failure) {
  Call<Client::GetTermsOfService>(
      {.Group = EServiceErrorGroup::TermsOfService},
      [success](const Client::TTermsOfServiceResponse& response) { success(response.TOfSVersion); }, failure);
}

void TermsOfServiceService::AcceptTerms(const std::string& version, int64_t timestamp) {
  PlayerPrefsPersistenceService::SetString(TermsOfServiceAcceptedVersion, version);
  PlayerPrefsPersistenceService::SetString(TermsofServiceAcceptedTimestamp, std::to_string(timestamp));
  PlayerPrefsPersistenceService::SetBool(TermsofServiceSavedToServer, false);
}

bool TermsOfServiceService::HasAcceptedVersion() const {
  return PlayerPrefsPersistenceService::HasSavedData(TermsOfServiceAcceptedVersion);
}
std::string TermsOfServiceService::GetAcceptedVersion() const {
  return PlayerPrefsPersistenceService::GetString(TermsOfServiceAcceptedVersion);
}
bool TermsOfServiceService::HasAcceptedTimestamp() const {
  return PlayerPrefsPersistenceService::HasSavedData(TermsofServiceAcceptedTimestamp);
}
int64_t TermsOfServiceService::GetAcceptedTimestamp() const {
  const std::string text = PlayerPrefsPersistenceService::GetString(TermsofServiceAcceptedTimestamp);
  char* end = nullptr;
  const int64_t timestamp = std::strtoll(text.c_str(), &end, 10);
  return *end == '\0' ? timestamp : 0;
}

bool TermsOfServiceService::IsPendingSaveToServer() const {
  return HasAcceptedTimestamp() && HasAcceptedVersion() &&
         !PlayerPrefsPersistenceService::GetBool(TermsofServiceSavedToServer);
}
void TermsOfServiceService::SavedToServer() {
  PlayerPrefsPersistenceService::SetBool(TermsofServiceSavedToServer, true);
}

void TermsOfServiceService::CheckAndSaveAcceptedInfo() {
  if (!IsPendingSaveToServer()) return;
  Client::TSetTermsOfServiceAcceptedInfoRequest accepted;
  accepted.TOSVersion = GetAcceptedVersion();
  accepted.TOSAcceptedAt = std::to_string(GetAcceptedTimestamp());
  Call<Client::SetPlayerTermsOfServiceAcceptedInfo>(accepted, {},
                                                    Engine::Bind<&TermsOfServiceService::SavedToServer>(this));
}

}  // namespace Quib
