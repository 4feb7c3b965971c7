#include "source/Features/Campaign/CampaignModels.h"

#include "protocol/campaign_lists.h"
#include "protocol/game_models.h"
#include "source/Features/Campaign/CampaignRequirements.h"
#include "source/Game/Catalogue/ModelList.h"

namespace Quib {

using namespace Client;
using Campaigns = TListFixedCampaignModelsResponse;

static const ModelList::Entry _lists[] = {
    ModelList::From<&Campaigns::ListCampaignsResponse, &TListCampaignV2Response::CampaignV2List, GICampaign>(),
    ModelList::From<&Campaigns::ListChaptersResponse, &TListChapterResponse::ChapterList, GIChapter>(),
    ModelList::From<&Campaigns::ListActsResponse, &TListActResponse::ActList, GIAct>(),
    ModelList::From<&Campaigns::ListStagesResponse, &TListStageResponse::StageList, GIStage>(),
    // Models of campaigns that come and go:
    ModelList::From<&TListCampaignModelsResponse::CampaignV2List, GICampaign>(),
    ModelList::From<&TListCampaignModelsResponse::ChapterList, GIChapter>(),
    ModelList::From<&TListCampaignModelsResponse::ActList, GIAct>(),
    ModelList::From<&TListCampaignModelsResponse::StageList, GIStage>(),
    ModelList::From<&TListModelsResponse::BattleModesListResponse, &TListBattleModesResponse::BattleModesList,
                    GIBattleMode>(),
};

// ---- Requirements

GIBaseCampaignItem::Requirement GIBaseCampaignItem::GetFirstUnlockRequirement(
    const std::vector<ELockReason>& reasons) const {
  auto found = std::ranges::find_if(_requirements, [&](const Requirement& requirement) {
    return std::ranges::find(reasons, requirement->GetLockType()) != reasons.end();
  });
  return found == _requirements.end() ? nullptr : *found;
}

using Requirements = std::vector<GIBaseCampaignItem::Requirement>;
template <class Record>
static void AddLevels(const Record& record, Requirements& requirements) {
  if (!record.LevelRequirement.IsSet()) return;
  requirements.push_back(std::make_shared<BelowLevelRequirement>(record.LevelRequirement->MinLevel));
  requirements.push_back(std::make_shared<AboveLevelRequirement>(record.LevelRequirement->MaxLevel));
}
template <class Record>
static void AddCharacters(const Record& record, Requirements& requirements) {
  if (!record.CharacterRequirement.IsSet()) return;
  requirements.push_back(std::make_shared<CharacterRequirement>(*record.CharacterRequirement, record.Name));
}

void GICampaign::Prepare() {
  _requirements.clear();
  AddLevels(Data(), _requirements);
  AddCharacters(Data(), _requirements);
}

void GIChapter::Prepare() {
  const TChapter& record = Data();
  _requirements.clear();
  if (IsDailyChallenge()) _requirements.push_back(std::make_shared<WeekDayRequirement>(record.DaysAvailable));
  AddLevels(record, _requirements);
  if (!record.RequiredLeague.empty()) {
    _requirements.push_back(std::make_shared<LeagueRequirement>(record.RequiredLeague));
  }
  if (record.RequiresPreviousCompletion) _requirements.push_back(std::make_shared<MissingPreviousRequirement>());
  AddCharacters(record, _requirements);
}

void GIAct::Prepare() {
  _requirements.clear();
  AddLevels(Data(), _requirements);
  if (Data().RequiresPreviousCompletion) _requirements.push_back(std::make_shared<MissingPreviousRequirement>());
}

// ---- A stage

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
