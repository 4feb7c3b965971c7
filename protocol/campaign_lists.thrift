// Campaigns requested by id, and the store offers shown on campaign screens.
namespace * quib.protocol.campaign_lists

include "campaign_stages.thrift"
include "campaigns.thrift"

struct TOfferCardsByPriority {
  1: optional map<i32, string> offerCardsByPriority  // store offer events; lower first
}

struct TOfferCardsCampaign {
  1: optional string campaignId
  2: optional TOfferCardsByPriority campaignOfferCards
  3: optional map<string, TOfferCardsByPriority> actsOfferCards  // by act
}

struct TListCampaignModelsRequest {
  1: optional list<string> campaignIds
}

struct TListCampaignModelsResponse {
  1: optional list<campaigns.TCampaignV2> campaignV2List
  2: optional list<campaigns.TChapter> chapterList
  3: optional list<campaigns.TAct> actList
  4: optional list<campaign_stages.TStage> stageList
  5: optional list<TOfferCardsCampaign> offerCardsCampaignList
  // If set, it replaces all others.
  7: optional list<campaign_stages.TRefreshScalingCostConfig> refreshScalingCostConfigList
}
