#include "engine/core/Text.h"
#include "protocol/endpoints/economy.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "protocol/solo_crates.h"
#include "source/Features/Crates/ISoloStarCrateService.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<ISoloStarCrateService, SoloStarCrateServiceOnline> _entry(33);

// ---- The status

void SoloStarCrateServiceOnline::RequestInfo(const std::string& claimedTier) {
  ++_pendingRequests;
  OnGetSoloStarCrateInfoStart.Raise();
  const auto endRequest = [this, claimedTier] {
    --_pendingRequests;
    _claimedTiers.erase(claimedTier);
  };
  Call<Client::GetSoloCrateInfo>({},
                                 Engine::Bind(this,
                                              [this, endRequest](const Client::TGetSoloCrateStatusResponse& response) {
                                                endRequest();
                                                ApplyInfo(response);
                                              }),
                                 Engine::Bind(this, [this, endRequest](const Client::ErrorResponse& error) {
                                   endRequest();
                                   Report(error);
                                 }));
}

void SoloStarCrateServiceOnline::ApplyInfo(const Client::TGetSoloCrateStatusResponse& response) {
  _info = std::make_shared<SoloStarCrateInfo>(response);
  if (_info->AllTiersClaimed()) _claimedTiers.clear();
  OnGetSoloStarCrateInfoRequestSucess.Raise();
}

// ---- Claims

void SoloStarCrateServiceOnline::ClaimClaimSoloStarCrate(const std::string& tierId, Claimed claimed, Failed failed) {
  if (!_claimedTiers.insert(tierId).second) return failed("");
  Client::TClaimSoloCrateTierRequest request;
  request.TierId = tierId;
  Call<Client::ClaimSoloCrate>(
      request, {.Priority = RequestQueue::High, .AfterLostResponse = CallRules::ReloadThenFail},
      Engine::Bind(this,
                   [this, tierId, claimed](const Client::TClaimSoloCrateTierResponse& response) {
                     RequestInfo(tierId);
                     claimed(GIItemDropEntity::ConvertListFromTItemDrop(response.DroppedItems));
                   }),
      Engine::Bind(this, [this, tierId, claimed, failed = std::move(failed)](const Client::ErrorResponse& error) {
        FailClaim(tierId, error, claimed, failed);
      }));
}

// A refused tier can be claimed again at once. Without a response, only the server knows whether the player has
// received it.
void SoloStarCrateServiceOnline::FailClaim(const std::string& tierId, const Client::ErrorResponse& error,
                                           const Claimed& claimed, const Failed& failed) {
  if (error.IsRefusal()) {
    _claimedTiers.erase(tierId);
    RequestInfo("");
  } else {
    RequestInfo(tierId);
  }
  const auto gains = _parent.Get<LostResponses>()->GainsSince(error);
  gains.empty() ? failed(Report(error)) : claimed(gains);
}

// Returns the key of the text for a failure that the caller has to show. All other failures are shown here.
std::string SoloStarCrateServiceOnline::Report(const Client::ErrorResponse& error) {
  if (error.IsRefusal()) {
    using enum Client::TECustomErrorType;
    const Client::TECustomErrorType type = error.customError->Type;
    const bool isCrateError = type >= ERROR_SOLO_CRATE_INTERNAL && type <= ERROR_SOLO_CRATE_MISSING_FEATURE;
    if (isCrateError) return Engine::ToLower(Engine::EnumName(type)) + "_message";
  }
  NotifyFailure(EServiceErrorGroup::SoloStarCrate, error);
  return "";
}

}  // namespace Quib
