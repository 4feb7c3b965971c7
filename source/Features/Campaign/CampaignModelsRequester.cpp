/*
 * Looks up the ids of each campaign, its chapters, acts and stages in the catalogue, and asks the
 * item service for the campaigns with a gap. The same check picks what to request, whether to ask
 * again and what to log, so the catalogue decides on success, not the response.
 */
#include "source/Features/Campaign/CampaignModelsRequester.h"

#include "protocol/campaign_lists.h"
#include "protocol/campaign_progress.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Campaign/CampaignModels.h"
#include "source/Game/Catalogue/GameItemService.h"

namespace Quib {

using namespace Client;

template <class T>
bool CampaignModelsRequester::Has(const std::string& id) const {
  return _gameItemService->GetGameItemById<T>(id) != nullptr;
}

bool CampaignModelsRequester::IsComplete(const TCampaignInfo& campaign) const {
  // An empty list passes all_of, so a campaign without chapters is complete as soon as its own
  // model is there.
  return Has<GICampaign>(campaign.CampaignId) &&
         std::ranges::all_of(campaign.ChaptersInfo, [this](const TChapterInfo& chapter) {
           return Has<GIChapter>(chapter.ChapterId) &&
                  std::ranges::all_of(chapter.ActStatus, [this](const TActInfo& act) {
                    return Has<GIAct>(act.ActId) &&
                           std::ranges::all_of(act.StageStatus,
                                               [this](const TStageInfo& stage) { return Has<GIStage>(stage.StageId); });
                  });
         });
}

std::vector<std::string> CampaignModelsRequester::InvalidOf(const List& campaigns) const {
  std::vector<std::string> ids;
  for (const TCampaignInfo& campaign : campaigns) {
    if (!IsComplete(campaign)) ids.push_back(campaign.CampaignId);
  }
  return ids;
}

// The list is taken by value because the coroutine reads it again after each wait, when the
// caller's list may be gone.
Engine::Routine CampaignModelsRequester::RequestCampaignModels(List campaigns, RequestQueue priority) {
  std::vector<std::string> missing = InvalidOf(campaigns);
  for (int32_t tries = 2; tries > 0 && !missing.empty(); --tries) {  // after that, the service retries
    Engine::Operation<bool> request;
    _gameItemService->RequestUpdateCampaignModels(
        missing, priority, [request](const TListCampaignModelsResponse&) mutable { request.Finish(true); },
        [request](const ErrorResponse&) mutable { request.Finish(false); });
    // The result is ignored: an error and a response both lead to the same new check.
    co_await request;
    // If A and B were missing and A has arrived, the second try asks for B alone.
    missing = InvalidOf(campaigns);
  }
  if (missing.empty()) co_return;
  std::string unknown;
  for (const std::string& id : missing) unknown += "\n" + id;
  QuibDebug::LogError("Failed to get Models for campaign info references: " + unknown);
}

}  // namespace Quib
