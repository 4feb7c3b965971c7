#pragma once

#include "source/Game/Catalogue/PersistentDataCache.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGetSegmentationVersionResponse;
struct TListFixedCampaignModelsResponse;
}  // namespace Client

// The campaigns that are always there, as the server has them for the player's segment. The catalogue says for which
// version of its own, and takes them.
class FixedCampaignModelsService : public IClientSubService {
 public:
  using Answer = std::shared_ptr<const Client::TListFixedCampaignModelsResponse>;

  explicit FixedCampaignModelsService(ClientServices& parent);
  void Initialize() override {}
  void InitializeRequests(const std::string& dmVersion);  // nothing while they are on their way, or there already
  void DeleteCache();                                     // the models of that version are of no more use
  static void DeleteListFixedCampaignModelsCache();

  Engine::Event<const Answer&> OnSegmentationUpdate;

 private:
  void InitializeCampaignModels(const std::string& segmentationKey);
  void RequestCampaignModels();
  void TakeCampaignModels(const Answer& answer);

  std::string _remoteDmVersion, _remoteSegmentationKey;
  bool _isAsking = false, _isCurrent = false;
  PersistentDataCache _cache;
};

}  // namespace Quib
