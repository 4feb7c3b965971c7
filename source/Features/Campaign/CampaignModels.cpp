#include "source/Features/Campaign/CampaignModels.h"

#include "protocol/campaign_lists.h"
#include "protocol/game_models.h"
#include "source/Game/Catalogue/ModelList.h"

namespace Quib {

using namespace Client;
using Campaigns = TListFixedCampaignModelsResponse;

static const ModelList::Entry _lists[] = {
    ModelList::From<&Campaigns::ListCampaignsResponse, &TListCampaignV2Response::CampaignV2List, GICampaign>(),
    ModelList::From<&Campaigns::ListChaptersResponse, &TListChapterResponse::ChapterList, GIChapter>(),
    ModelList::From<&Campaigns::ListActsResponse, &TListActResponse::ActList, GIAct>(),
    ModelList::From<&Campaigns::ListStagesResponse, &TListStageResponse::StageList, GIStage>(),
    // Those that come and go:
    ModelList::From<&TListCampaignModelsResponse::CampaignV2List, GICampaign>(),
    ModelList::From<&TListCampaignModelsResponse::ChapterList, GIChapter>(),
    ModelList::From<&TListCampaignModelsResponse::ActList, GIAct>(),
    ModelList::From<&TListCampaignModelsResponse::StageList, GIStage>(),
};

void GIStage::Prepare() {
  const TStage& record = Data();
  _defenders = decltype(_defenders)(record.Defenders.begin(), record.Defenders.end());
  _predefinedAttackers =
      decltype(_predefinedAttackers)(record.PredefinedAttackers.begin(), record.PredefinedAttackers.end());
  _predefinedStats =
      record.PredefinedStats.IsSet() ? std::make_shared<Quib::PredefinedStats>(*record.PredefinedStats) : nullptr;
  _restrictions = record.CharacterRestrictionList.empty() ? nullptr : std::make_shared<StageRestrictions>(record);
}

}  // namespace Quib
