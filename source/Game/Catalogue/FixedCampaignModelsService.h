#pragma once

#include "source/Game/Catalogue/PersistentDataCache.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TListFixedCampaignModelsResponse;
}  // namespace Client

// The campaigns that are always available, in the server's version for the player's segment. The catalogue requests
// them for its own version, and adds them to its models.
class FixedCampaignModelsService : public IClientSubService {
 public:
  using Response = std::shared_ptr<const Client::TListFixedCampaignModelsResponse>;

  explicit FixedCampaignModelsService(ClientServices& parent);
  void Initialize() override {}
  // Does nothing if they are up to date, or are being requested already.
  void InitializeRequests(const std::string& dmVersion);
  void DeleteCache();  // also on the device; the next request loads them again
  static void DeleteListFixedCampaignModelsCache();

  Engine::Event<const Response&> OnSegmentationUpdate;

 private:
  void InitializeCampaignModels(const std::string& segmentationKey);
  void RequestCampaignModels();
  void StoreCampaignModels(const Response& response);

  std::string _remoteDmVersion, _remoteSegmentationKey;
  bool _isRequesting = false, _isCurrent = false;
  PersistentDataCache _cache;
};

}  // namespace Quib
