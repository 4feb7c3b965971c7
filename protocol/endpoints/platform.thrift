// The catalogue, the player's items, content versions, segments and the server's clock.
namespace * quib.protocol.endpoints.platform

include "account.thrift"
include "content_versions.thrift"
include "feature_switches.thrift"
include "game_models.thrift"
include "geolocation.thrift"
include "player_models.thrift"
include "reverse_lookup.thrift"
include "values.thrift"

service Platform {
  player_models.TListPlayerModelsResponse ApplyPlayerInventorySnapshot(1: player_models.TApplyPlayerInventorySnapshotRequest request)
    (path = "/snapshot/applyPlayerInventorySnapshot", method = "POST", forms = "R3")
  void RegisterHalvorDeviceToken(1: account.TRegisterHalvorTokenRequest request)
    (path = "/halvortoken/registerToken", method = "POST", forms = "R")
  player_models.TCleanupResponse Clean()
    (path = "/cleanup/v1/cleanup", method = "POST", forms = "N")
  feature_switches.TListPlayerFeaturesResponse ListPlayerFeatures()
    (path = "/feature/list", method = "POST", twice = "true", request = "any", forms = "R")

  geolocation.TGeolocationIsFromEUResponse Geolocation(1: geolocation.TGeolocationRequest request)
    (path = "/geolocation/isFromEU", method = "POST", twice = "true", token = "false", forms = "R")
  geolocation.TGetIdfaResponse GetIdfa()
    (path = "/geolocation/getRequestIdfaPermission", method = "GET", twice = "true", token = "false", request = "any", forms = "R")

  values.TString GetBackendDmVersion()
    (path = "/model/getBackendModelVersion", method = "POST", twice = "true", request = "any", forms = "R")
  game_models.TListFixedCampaignModelsResponse ListFixedCampaignModels()
    (path = "/model/listFixedCampaignModels", method = "POST", twice = "true", forms = "N")
  // Without a version or a segment, it is sent as a GET of "/model/listFixedCampaignModels".
  game_models.TListFixedCampaignModelsResponse ListFixedCampaignModelsV2()
    (path = "/model/listFixedCampaignModelsV2/{dmVersion}/{segmentKey}", method = "GET", twice = "true", forms = "own")
  // With a version, it is sent as a GET of "/model/listModels/{dmVersion}". In any path, a version's ";" is replaced by
  // "/".
  game_models.TListModelsResponse ListModels()
    (path = "/model/listModels", method = "POST", twice = "true", request = "any", forms = "own")
  game_models.TListModelsResponse ListModelsByIds(1: game_models.TListModelsByIdsRequest request)
    (path = "/model/listModelsByIds", method = "POST", twice = "true", forms = "R")

  game_models.TListModelsResponse UnauthenticatedListModels()
    (path = "/unauthenticatedModel/list", method = "POST", twice = "true", token = "false", forms = "N")
  game_models.TListModelsResponse UnauthenticatedListModelsById(1: game_models.TListModelsByIdsRequest request)
    (path = "/unauthenticatedModel/listById", method = "POST", twice = "true", token = "false", forms = "R")
  game_models.TListModelsResponse ListFilteredModels(1: game_models.TListModelsRequest request)
    (path = "/unauthenticatedModel/list", method = "POST", twice = "true", token = "false", forms = "R3")
  game_models.TListModelsResponse ListFilteredModelsById(1: game_models.TListModelsByIdsRequest request)
    (path = "/unauthenticatedModel/listById", method = "POST", twice = "true", token = "false", forms = "R3")

  game_models.TListSharedModelsResponse ListSharedModels()
    (path = "/sharedmodel/listSharedModels", method = "POST", twice = "true", request = "any", body = "game_models.TListSharedModelsResponse", forms = "R")

  player_models.TListPlayerModelsResponse ListPlayerModels(1: player_models.TListPlayerModelsRequest request)
    (path = "/playermodel/listPlayerModels", method = "POST", twice = "true", forms = "R")
  player_models.TListPlayerModelsResponse ListPlayerModelsByIds(1: player_models.TListPlayerModelsByIdsRequest request)
    (path = "/playermodel/listPlayerModelsByIds", method = "POST", twice = "true", forms = "R")
  player_models.TListPlayerModelsResponse ListPlayerModelsByModelIds(1: player_models.TListPlayerModelsByModelIdsRequest request)
    (path = "/playermodel/listPlayerModelsByModelIds", method = "POST", twice = "true", forms = "R")
  values.TBoolean UpdatePlayerModelClientData(1: player_models.TUpdatePlayerItemClientDataRequest request)
    (path = "/playermodel/updatePlayerItemClientData", method = "POST", forms = "R")

  reverse_lookup.TReverseLookupSearchResponse GetReverseLookupTargets(1: reverse_lookup.TGetReverseLookupTargetsRequest request)
    (path = "/reverselookup/get", method = "POST", twice = "true", forms = "R")

  content_versions.TGetSegmentationVersionResponse GetCampaignSegmentationVersion()
    (path = "/playerSegmentation/getCampaignSegmentationVersion", method = "POST", twice = "true", forms = "N")
  content_versions.TGetSegmentationVersionResponse GetCampaignSegmentationVersionV2()
    (path = "/playerSegmentation/getCampaignSegmentationVersionV2", method = "POST", twice = "true", forms = "N")

  content_versions.TListPlayerVariablesResponse GetDefaultPlayerVariables(1: content_versions.TGetPlayerVariablesRequest request)
    (path = "/segmentation/getDefaultPlayerVariables", method = "POST", twice = "true", token = "false", forms = "R")
  values.TLong GetServerTime()
    (path = "/servertime/getServerTime", method = "POST", twice = "true", forms = "N")
  content_versions.TGetGameContentVersionConfigResponse GetGameContentVersionConfig(1: content_versions.TGetGameContentVersionConfigRequest request)
    (path = "/content/getGameContentVersionConfig", method = "POST", twice = "true", token = "false", forms = "R")
}
