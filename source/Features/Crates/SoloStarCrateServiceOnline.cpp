#include "engine/core/Text.h"
#include "protocol/endpoints/economy.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "protocol/solo_crates.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Features/Crates/ISoloStarCrateService.h"
#include "source/Features/Crates/SoloStarCrateInfo.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/LostAnswers.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<ISoloStarCrateService, SoloStarCrateServiceOnline> _entry(33);

// ---- The status

void SoloStarCrateServiceOnline::RequestInfo(const std::string& claimedTier) {
  ++_requestsUnderWay;
  OnGetSoloStarCrateInfoStart.Raise();
  const auto end = [this, claimedTier] {
    --_requestsUnderWay;
    _claimedTiers.erase(claimedTier);
  };
  Call<Client::GetSoloCrateInfo>({},
                                 Engine::Bind(this,
                                              [this, end](const Client::TGetSoloCrateStatusResponse& answer) {
                                                end();
                                                TakeInfo(answer);
                                              }),
                                 Engine::Bind(this, [this, end](const Client::ErrorResponse& error) {
                                   end();
                                   Report(error);
                                 }));
}

void SoloStarCrateServiceOnline::TakeInfo(const Client::TGetSoloCrateStatusResponse& answer) {
  _info = std::make_shared<SoloStarCrateInfo>(answer);
  if (_info->AllTiersClaimed()) _claimedTiers.clear();
  OnGetSoloStarCrateInfoRequestSucess.Raise();
}

// ---- Claims

void SoloStarCrateServiceOnline::ClaimClaimSoloStarCrate(const std::string& tierId, Claimed claimed, Failed failed) {
  if (!_claimedTiers.insert(tierId).second) return failed("");
  Client::TClaimSoloCrateTierRequest request;
  request.TierId = tierId;
  Call<Client::ClaimSoloCrate>(
      request, {.Priority = RequestQueue::High, .Pays = true},
      Engine::Bind(this,
                   [this, tierId, claimed](const Client::TClaimSoloCrateTierResponse& answer) {
                     RequestInfo(tierId);
                     claimed(GIItemDropEntity::ConvertListFromTItemDrop(answer.DroppedItems));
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
  const auto brought = _parent.Get<LostAnswers>()->Brought(error);
  brought.empty() ? failed(Report(error)) : claimed(brought);
}

// Returns the key of the text for a failure that the caller has to show. All other failures are shown here.
std::string SoloStarCrateServiceOnline::Report(const Client::ErrorResponse& error) {
  if (error.IsRefusal()) {
    using enum Client::TECustomErrorType;
    const Client::TECustomErrorType type = error.customError->Type;
    const bool isHis = type >= ERROR_SOLO_CRATE_INTERNAL && type <= ERROR_SOLO_CRATE_MISSING_FEATURE;
    if (isHis) return Engine::ToLower(Engine::EnumName(type)) + "_message";
  }
  if (!error.PlayerKnows) {
    NotifyCriticalError(
        *ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::SoloStarCrate, &error, nullptr));
  }
  return "";
}

}  // namespace Quib
