#include "source/Features/Campaign/CampaignModelsRequester.h"

#include "protocol/campaign_lists.h"
#include "protocol/campaign_progress.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Campaign/CampaignModels.h"
#include "source/Game/Catalogue/GameItemService.h"

namespace Quib {

using namespace Client;

bool CampaignModelsRequester::IsWhole(const TCampaignInfo& campaign) const {
  auto has = [this]<class T>(const std::string& id, T*) { return _gameItemService->GetGameItemById<T>(id) != nullptr; };
  return has(campaign.CampaignId, (GICampaign*)nullptr) &&
         std::ranges::all_of(campaign.ChaptersInfo, [&](const TChapterInfo& chapter) {
           return has(chapter.ChapterId, (GIChapter*)nullptr) &&
                  std::ranges::all_of(chapter.ActStatus, [&](const TActInfo& act) {
                    return has(act.ActId, (GIAct*)nullptr) &&
                           std::ranges::all_of(act.StageStatus, [&](const TStageInfo& stage) {
                             return has(stage.StageId, (GIStage*)nullptr);
                           });
                  });
         });
}

std::vector<std::string> CampaignModelsRequester::InvalidOf(const List& campaigns) const {
  std::vector<std::string> ids;
  for (const TCampaignInfo& campaign : campaigns) {
    if (!IsWhole(campaign)) ids.push_back(campaign.CampaignId);
  }
  return ids;
}

Engine::Routine CampaignModelsRequester::RequestCampaignModels(List campaigns) {
  std::vector<std::string> missing = InvalidOf(campaigns);
  for (int32_t tries = 2; tries > 0 && !missing.empty(); --tries) {  // without them the player has fewer campaigns
    Engine::Operation<bool> asked;
    _gameItemService->RequestUpdateCampaignModels(
        missing, [asked](const TListCampaignModelsResponse&) mutable { asked.Finish(true); },
        [asked](const ErrorResponse&) mutable { asked.Finish(false); });
    co_await asked;
    missing = InvalidOf(campaigns);
  }
  if (missing.empty()) co_return;
  std::string unknown;
  for (const std::string& id : missing) unknown += "\n" + id;
  QuibDebug::LogError("Failed to get Models for campaign info references: " + unknown);
}

}  // namespace Quib
