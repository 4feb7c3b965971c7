#pragma once

#include <set>

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TClaimSoloCrateTierResponse;
struct TGetSoloCrateStatusResponse;
}  // namespace Client
class GIItemDropEntity;
struct SoloStarCrateInfo;

// The crates that open for a number of stars.
class ISoloStarCrateService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Claimed = Engine::Callback<void(const Drops&)>;
  // Gets the key of an error's text. Empty: the error was already shown, or needs no message.
  using Failed = Engine::Callback<void(const std::string&)>;

  Engine::Event<> OnGetSoloStarCrateInfoStart, OnGetSoloStarCrateInfoRequestSucess;
  virtual std::shared_ptr<SoloStarCrateInfo> CurrentSoloStarCrateInfo() const = 0;  // null if not known yet
  virtual bool IsRunningGetSoloStarCrateInfo() const = 0;
  virtual void GetSoloStarCrateInfo() = 0;
  virtual void ClaimClaimSoloStarCrate(const std::string& tierId, Claimed claimed, Failed failed) = 0;
};

class SoloStarCrateServiceOnline : public ISoloStarCrateService {
 public:
  using ISoloStarCrateService::ISoloStarCrateService;
  void Initialize() override { Status = EStatus::Ready; }

  std::shared_ptr<SoloStarCrateInfo> CurrentSoloStarCrateInfo() const override { return _info; }
  bool IsRunningGetSoloStarCrateInfo() const override { return _pendingRequests > 0; }
  void GetSoloStarCrateInfo() override { RequestInfo(""); }
  void ClaimClaimSoloStarCrate(const std::string& tierId, Claimed claimed, Failed failed) override;

 private:
  void RequestInfo(const std::string& claimedTier);
  void ApplyInfo(const Client::TGetSoloCrateStatusResponse& response);
  void FailClaim(const std::string& tierId, const Client::ErrorResponse& error, const Claimed& claimed,
                 const Failed& failed);
  std::string Report(const Client::ErrorResponse& error);

  std::shared_ptr<SoloStarCrateInfo> _info;
  int32_t _pendingRequests = 0;
  std::set<std::string> _claimedTiers;  // claimed here, while the server's status may still call them open
};

}  // namespace Quib
